import { find } from '../core/services'
import { tr } from '../core/translations'
import type { ChatCmd, DataOf } from '../models/chatKinds'
import { ElementType, ImMessage } from '../models/im'
import { writeJson } from '../models/json'
import { randomId } from '../platform/device'
import { serverNow } from '../platform/serverClock'

/** Longest text of a message. A Chinese character or an emoji counts as two. */
export const MAX_MESSAGE_LENGTH = 2000

/** Creates a message from the person, without sending it. It keeps its id when it is sent again: so it arrives once. */
export function writeMessage(receiver: number, content: Partial<ImMessage>): ImMessage {
  const { userId, mineInfo } = find('UserStore')
  const { nickname, avatar } = mineInfo.peek() ?? {}
  return ImMessage.of({ id: randomId(16), sender: userId, nickname, avatar, receiver, time: serverNow(), ...content })
}

/** The content of a custom message, for `writeMessage`. */
export const customContent = <C extends ChatCmd>(cmd: C, data?: DataOf<C>) => ({
  elementType: ElementType.custom,
  data: writeJson({ cmd, data }),
})

/** The two messages that tell somebody that their voice was liked: a text, and a notice in the chat. */
export const likedVoiceMessages = (userId: number) => [
  writeMessage(userId, { data: tr('你的声音真好听') }),
  writeMessage(userId, customContent('sound_card_like')),
]
