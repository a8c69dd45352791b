import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import { type AccessoryText, SayHiKind } from '../../models/chatKinds'
import { MomentNotice, MomentNoticeTarget, momentNoticeTargetOf } from '../../models/momentNotice'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { dataOf } from './dataOf'
import type { MessageItemBuilder } from './MessageItemBuilder'
import { TextBubble } from './textItem'

/** The first words to a stranger, with a sign at their corner; or words about a moment, which stands below them. */
export const greetingItem: MessageItemBuilder<AccessoryText> = {
  isOf: (message) => isKnownType(dataOf('accessory_text', message)?.type),
  read: (message) => dataOf('accessory_text', message),
  wordsOf: ({ text }) => text,
  Look: ({ data, isOwn, page }) => (
    <div class={`relative flex flex-col gap-6 ${isOwn ? 'items-end' : 'items-start'}`}>
      <TextBubble data={data.text} isOwn={isOwn} page={page} />
      <AppImage
        source={ownPicture(isOwn ? data.rightCornerIcon : data.leftCornerIcon)}
        width={24}
        height={24}
        class={`pointer-events-none absolute! -top-8 ${isOwn ? '-left-8' : '-right-8'}`}
      />
      {data.type === SayHiKind.momentInteract && <MomentQuoteView notice={readNotice(data)} />}
    </div>
  ),
}

const isKnownType = (type?: number | null) => Object.values<unknown>(SayHiKind).includes(type)

/** People name it in what they write: any other address could tell who reads it. */
const ownPicture = (path: string) => (path.startsWith('assets/') ? path : null)

function readNotice({ accessory }: AccessoryText): MomentNotice {
  try {
    return MomentNotice.fromJson(accessory ?? {})
  } catch {
    return new MomentNotice()
  }
}

const MomentQuoteView = ({ notice }: { notice: MomentNotice }) => (
  <AppButton
    class="max-w-232 rounded-12 bg-white/8 p-6 text-start text-12 text-white/60"
    onTap={() => navigateTo('/momentDetail', { arguments: notice.momentId })}
  >
    <Quoted notice={notice} />
  </AppButton>
)

function Quoted({ notice }: { notice: MomentNotice }) {
  const { moment, comment } = notice
  if (momentNoticeTargetOf(notice) !== MomentNoticeTarget.moment) {
    return <p class="line-clamp-3 wrap-anywhere">{comment?.content}</p>
  }
  if (moment?.isDelete) return <p class="text-white">{tr('此动态已删除')}</p>
  if (moment?.photo) return <AppImage source={moment.photo} width={48} height={48} class="rounded-6" />
  return <p class="line-clamp-3 wrap-anywhere">{moment?.content}</p>
}
