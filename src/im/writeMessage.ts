import { find } from '../core/services'
import { tr } from '../core/translations'
import type { ChatCmd, DataOf } from '../models/chatKinds'
import { ElementType, ImMessage } from '../models/im'
import { writeJson } from '../models/json'
import { drawId } from '../platform/device'

/** A Chinese character or an emoji takes two. */
export const LONGEST_TEXT = 2000

/** A new message of one's own. Its id stays with it, however often it is sent. */
export function writeMessage(receiver: number, content: Partial<ImMessage>): ImMessage {
  const { userId, mineInfo } = find('UserStore')
  const { nickname, avatar } = mineInfo.peek() ?? {}
  return ImMessage.of({ id: drawId(16), sender: userId, nickname, avatar, receiver, time: Date.now(), ...content })
}

/** What a custom message is made of. */
export const customContent = <C extends ChatCmd>(cmd: C, data?: DataOf<C>) => ({
  elementType: ElementType.custom,
  data: writeJson({ cmd, data }),
})

/** Somebody's voice was liked: they hear of it in words, and as a line in the chat. */
export const likedVoiceMessages = (userId: number) => [
  writeMessage(userId, { data: tr('你的声音真好听') }),
  writeMessage(userId, customContent('sound_card_like')),
]
