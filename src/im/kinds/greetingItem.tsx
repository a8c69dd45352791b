/*
 * Draws greetings: a text bubble, a small icon at its corner and, for one about a moment, a quote
 * that opens that moment. `dataOf` decides whether a message belongs here and also supplies what
 * is drawn. Each greeting that appears passes once through `trackReading`, which reports some of
 * those received.
 */
import { useEffect } from 'preact/hooks'
import { navigateTo } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { type AccessoryText, SayHiKind } from '../../models/chatKinds'
import { MomentNotice, MomentNoticeTarget, momentNoticeTargetOf } from '../../models/momentNotice'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { bundledAsset } from './bundledAsset'
import { dataOf } from './dataOf'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'
import { TextMessageBubble } from './textItem'

/** A first message to a stranger, with an icon at its corner; or one about a moment, which is quoted below it. */
export const greetingItem: MessageItemBuilder<AccessoryText> = {
  // Without readable data the type is undefined, and a type outside `SayHiKind` is refused as
  // well, so such messages are not claimed by this item.
  isOf: (message) => isKnownType(dataOf('accessory_text', message)?.type),
  // Asking again costs little, since `dataOf` keeps its result for each message object.
  read: (message) => dataOf('accessory_text', message),
  textToCopy: ({ text }) => text,
  Look: Greeting,
}

function Greeting(props: MessageProps<AccessoryText>) {
  const { data, isOwn, page } = props
  // The empty list runs this once when the bubble is mounted. Without it every redraw would count
  // as another view.
  useEffect(() => trackReading(props), [])
  return (
    <div class={`relative flex flex-col gap-6 ${isOwn ? 'items-end' : 'items-start'}`}>
      <TextMessageBubble data={data.text} isOwn={isOwn} page={page} />
      <AppImage
        source={bundledAsset(isOwn ? data.rightCornerIcon : data.leftCornerIcon)}
        width={24}
        height={24}
        class={`pointer-events-none absolute! -top-8 ${isOwn ? '-left-8' : '-right-8'}`}
      />
      {data.type === SayHiKind.momentInteract && <MomentQuoteView notice={readNotice(data)} />}
    </div>
  )
}

/**
 * `unknown` lets `includes` take null and undefined, which the typed values would not accept.
 */
const isKnownType = (type?: number | null) => Object.values<unknown>(SayHiKind).includes(type)

/** Counts views of greetings from balloons, and first views of those from fate matching. */
function trackReading({ message, data, isOwn, page: { conversation } }: MessageProps<AccessoryText>) {
  if (isOwn) return
  if (data.type === SayHiKind.balloon) trackEvent('hot_baloon_chat_auto_view')
  // Everything up to `readTo` has been read: with `readTo` 12, message 13 is new and message 12 is
  // not. Without a conversation the mark is 0.
  const isNew = message.number > (conversation.peek()?.readTo ?? 0)
  if (data.type === SayHiKind.fateGreeting && data.isFirstManualMsg && isNew) trackEvent('fate_message_read')
}

/**
 * A quote that can't be read must not take the greeting down with it, so a failure ends in an
 * empty notice and the text above still shows.
 */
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

/**
 * The order of the checks matters. A notice that is not about the moment itself quotes the
 * comment; after that, deletion comes before photo and text, so that a deleted moment shows
 * neither.
 */
function Quoted({ notice }: { notice: MomentNotice }) {
  const { moment, comment } = notice
  if (momentNoticeTargetOf(notice) !== MomentNoticeTarget.moment) {
    return <p class="line-clamp-3 wrap-anywhere">{comment?.content}</p>
  }
  if (moment?.isDelete) return <p class="text-white">{tr('此动态已删除')}</p>
  if (moment?.photo) return <AppImage source={moment.photo} width={48} height={48} class="rounded-6" />
  return <p class="line-clamp-3 wrap-anywhere">{moment?.content}</p>
}
