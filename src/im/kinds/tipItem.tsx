/*
 * Shows system tips as small centred lines whose segments may be coloured or lead somewhere.
 * `read` decides whether a tip appears at all: it gives null for a tip without segments and for
 * reminders other than the chosen one. The line then takes the segments meant for the reader's
 * side.
 */
import { find } from '../../core/services'
import { trKnown } from '../../core/translations'
import type { SystemTip, TipSegment } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { dataOf } from './dataOf'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'

/** A tip about what may not be said in a chat. Of several only one is shown. */
const REMINDER = 1

const readTip = (message: ImMessage) => dataOf('system_tip', message)
export const isReminder = (message: ImMessage) => readTip(message)?.type === REMINDER

/** A small text between messages. Parts of it may be links. */
export const tipItem: MessageItemBuilder<SystemTip> = {
  // Stays true for tips that `read` hides.
  isOf: (message) => readTip(message) !== null,
  read(message, { messages, place }) {
    // With reminders at positions 2, 5 and 9 of the list, a long place shows the one at 2 and any
    // other place the one at 9. A tip that is no reminder stands for itself.
    const shown = isReminder(message) ? messages.value[place.isLong ? 'find' : 'findLast'](isReminder) : message
    const tip = readTip(message)!
    const isEmpty = [tip.richText, tip.sender, tip.receiver].every((segments) => segments.length === 0)
    // Compares by identity, so a reminder must be the very object that is in `messages`.
    return shown === message && !isEmpty ? tip : null
  },
  isAlone: true,
  Look: RichTipLine,
}

function RichTipLine({ data, isOwn }: MessageProps<SystemTip>) {
  return (
    <p class="mx-auto w-fit max-w-[80%] py-12 text-center text-12 leading-normal text-white/60 wrap-anywhere">
      {segmentsFor(data, isOwn).map(drawSegment)}
    </p>
  )
}

/** Sender and receiver may get different texts. */
function segmentsFor({ sender, receiver, richText }: SystemTip, isOwn: boolean): readonly TipSegment[] {
  // An empty list for the reader's side means that there is no special text, and the common
  // `richText` is used.
  const own = isOwn ? sender : receiver
  return own.length > 0 ? own : richText
}

/**
 * The segment's own colour is an inline style and therefore wins over the accent class of a link.
 */
const drawSegment = ({ text, url, color }: TipSegment) => (
  <span class={url ? 'text-accent' : ''} style={{ color: parseHexColor(color ?? '') }}>
    {url ? <AppButton onTap={() => find('JumpManager').handleLink(url)}>{trKnown(text)}</AppButton> : trKnown(text)}
  </span>
)
