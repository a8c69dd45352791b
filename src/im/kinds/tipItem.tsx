import { find } from '../../core/services'
import type { SystemTip, TipSegment } from '../../models/chatKinds'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { customItem } from './MessageItemBuilder'

/** A line between messages. Parts of it may lead somewhere. */
export const tipItem = customItem('system_tip', {
  isAlone: true,
  Look: ({ data, isOwn }) => (
    <p class="mx-auto w-fit max-w-[80%] py-12 text-center text-12 leading-normal text-white/60 wrap-anywhere">
      {wordsFor(data, isOwn).map(drawSegment)}
    </p>
  ),
})

/** Both may read words of their own. */
function wordsFor({ sender, receiver, richText }: SystemTip, isOwn: boolean): readonly TipSegment[] {
  const own = isOwn ? sender : receiver
  return own.length > 0 ? own : richText
}

const drawSegment = ({ text, url, color }: TipSegment) => (
  <span class={url ? 'text-accent' : ''} style={{ color: parseHexColor(color ?? '') }}>
    {url ? <AppButton onTap={() => find('JumpManager').handleLink(url)}>{text}</AppButton> : text}
  </span>
)
