/*
 * Draws a fixed line of thanks in a bubble, with a small preview of the liked moment below it.
 * Both sides see the same words; only alignment and bubble style follow `isOwn`.
 */
import { tr } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import type { MomentModel } from '../../models/moment'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** Thanks for a like, with the moment that was liked. */
export const momentThanksItem = customItem('moment_like_reaction', {
  Look: MomentLikeThanksCard,
})

function MomentLikeThanksCard({ data: { moment }, isOwn }: MessageProps<DataOf<'moment_like_reaction'>>) {
  return (
    <div class={`flex flex-col gap-6 ${isOwn ? 'items-end' : 'items-start'}`}>
      <p class={`p-12 text-16 ${isOwn ? 'own-bubble' : 'peer-bubble'}`}>{tr('谢谢你的赞')}</p>
      <div class="size-60 rounded-12 bg-white/10 p-6">
        <Thumbnail {...moment} />
      </div>
    </div>
  )
}

/**
 * The first image wins, and the text serves only when there is none. With neither, nothing is
 * drawn, and the frame around it stays empty.
 */
function Thumbnail({ images: [image], content }: Pick<MomentModel, 'images' | 'content'>) {
  if (image) return <AppImage class="rounded-8" source={image.url} width={48} height={48} />
  if (!content) return null
  return (
    <div class="size-full rounded-8 bg-black/50 p-4 text-14 leading-[1.3] wrap-anywhere text-white/60">
      <p class="line-clamp-2">{content}</p>
    </div>
  )
}
