/*
 * Turns a message into one line of text by narrowing it down: first whether it was taken back,
 * then its element type, and for custom messages the command in the payload. Commands are looked
 * up in a table whose entries are either a fixed text or a function that gets the data of the
 * message. What is not recognised or cannot be read ends in a placeholder text.
 */
import { find } from '../../core/services'
import { type AppText, tr } from '../../core/translations'
import { type AccessoryText, type ChatCmd, type DataOf, isChatCmd, SayHiKind } from '../../models/chatKinds'
import { ElementType, type ImMessage } from '../../models/im'
import { payloadOf } from '../payloadOf'
import { dataOf } from './dataOf'

/** A message in one line, for the list of chats and for notifications. */
export function summaryOf(message: ImMessage): string {
  const { elementType, revoker, data } = message
  // Comes before the element type, or the words of a text that was taken back would still be
  // shown.
  if (revoker) return tr(revoker === find('UserStore').userId ? '你撤回了一条消息' : '对方撤回了一条消息')
  if (elementType === ElementType.text) return data
  if (elementType === ElementType.image) return tr('[图片]')
  if (elementType === ElementType.sound) return tr('[语音]')
  if (elementType !== ElementType.custom) return tr('[未知消息]')
  const { cmd } = payloadOf(message)
  if (!isChatCmd(cmd)) return tr(UNKNOWN)
  // The cast is needed because the compiler cannot see that function and data belong together.
  // They do as long as `summaries` and `dataOf` are given the same `cmd`.
  const summary = summaries[cmd] as AppText | ((data: unknown) => string)
  if (typeof summary === 'string') return tr(summary)
  const read = dataOf(cmd, message)
  return read ? summary(read) : tr(UNKNOWN)
}

const UNKNOWN = '[自定义消息]'
const RELATION = '[亲密关系消息]'

/** The text for each kind of custom message. A kind that is missing here does not compile. */
const summaries: { readonly [C in ChatCmd]: AppText | ((data: DataOf<C>) => string) } = {
  accessory_text: summaryOfAccessory,
  room_invite: '[房间邀请]',
  game_room_invite: '[房间邀请]',
  sound_card_like: '[声音点赞]',
  system_tip: '[系统消息]',
  give_gift: '[礼物]',
  moment_notice: '[动态互动]',
  moment_like_reaction: UNKNOWN,
  new_user_notice: UNKNOWN,
  system_notice: UNKNOWN,
  intimacy_level_upgrade: UNKNOWN,
  intimacy_Level_upgrade: UNKNOWN,
  intimacy_relation_invite: RELATION,
  intimacy_relation_destroy: RELATION,
  intimacy_relation_invite_result: RELATION,
  intimacy_relation_destroy_result: RELATION,
  emoji_match_result: '[表情厨房消息]',
}

function summaryOfAccessory({ type, text }: AccessoryText): string {
  // Has to come before the range below, where a comparison would treat null as 0.
  if (type === null) return tr(UNKNOWN)
  if (type === SayHiKind.letterPat) return tr('[拍一拍]')
  if (type === SayHiKind.momentInteract) return tr('[动态互动]')
  // Relies on the numeric order of `SayHiKind`: every value from `balloon` to `fateGreeting`, both
  // included, counts as a greeting. Only greetings show their own text, and one with an empty text
  // gets the general wording.
  const isGreeting = type >= SayHiKind.balloon && type <= SayHiKind.fateGreeting
  return (isGreeting && text) || tr('[互动消息]')
}
