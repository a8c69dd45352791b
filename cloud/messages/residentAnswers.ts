import { isOpenCmd } from '../../src/models/chatKinds'
import { ElementType, type ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import { promisePlace } from '../games/promisedPlaces'
import { isBlockBetween } from '../people/followAndBlock'
import { type DeedTable, later } from '../residents/later'
import { isResident } from '../residents/residents'
import { sayNew } from '../residents/sayNew'
import { noteWorry, sayWorry } from '../residents/worry'
import { liveRoom } from '../rooms/liveRoom'
import { seededRandom } from '../seededRandom'
import { inChinese, MARK, type Spoken, spoken } from '../spoken'
import { askedLanguage } from '../texts'
import type { World } from '../World'
import { answersTo, inLanguageOf } from './answersTo'
import { changeConversation, markRead } from './conversations'
import { hasList, messageFor } from './messageLogs'
import { setPresence } from './presence'
import { messageOf } from './say'
import { sendChatMessage } from './sendChatMessage'

// How residents and customer service read and answer messages.

declare module '../residents/later' {
  interface Deeds {
    readMessages: { by: number; from: number }
    answerMessage: { by: number; to: number; id: string; language?: string }
  }
}

const HELP = spoken(
  '你好，这里是官方客服。你的问题已经记下了，我们会尽快处理。方便的话，发一张截图会更快找到原因。',
  'Hi, this is Support. Thanks, we’ve got your question and will look into it soon. A screenshot helps us find the cause faster.',
  'こんにちは、カスタマーサポートです。ご質問を承りました。できるだけ早く対応します。スクリーンショットをいただけると、原因が早くわかります。',
)

type Sent = Pick<ImMessage, 'id' | 'sender' | 'receiver'>

const between = (least: number, most: number) => least + (most - least) * Math.random()

/**
 * Call for each message that a person has sent: a resident, or customer service, reads it soon and answers.
 * `language` is the one that the person reads.
 */
export function letResidentAnswer(
  world: World,
  { id, sender: from, receiver: by }: Sent,
  language: string = askedLanguage(),
) {
  if (by !== ServiceAccount.customerService && !isResident(world, by)) return
  noteWorry(world, from, by, textOf(messageFor(world, from, id)!))
  const readMs = between(1000, 3000)
  later(world, readMs, 'readMessages', { by, from })
  later(world, readMs + between(2000, 6000), 'answerMessage', { by, to: from, id, language })
}

/** Call for each letter to a resident. True: it speaks of wanting to die, and is answered in their chat instead. */
export function answerWorryingLetter(world: World, letter: Sent, text: string): boolean {
  const isWorrying = noteWorry(world, letter.sender, letter.receiver, text)
  if (isWorrying) letResidentAnswer(world, letter)
  return isWorrying
}

/** Call for each message that a person has sent: whoever is invited into a room finds a place at its game. */
export function keepInvitedPlace(world: World, message: ImMessage) {
  const [roomId, guest] = [roomInvitedTo(world, message), message.receiver]
  if (roomId) promisePlace(world, liveRoom(world, roomId), guest, isResident(world, guest) ? 'coming' : 'asked')
}

/** Call for each message that its sender takes back: nobody waits any longer for whoever it has invited. */
export function freeInvitedPlace(world: World, message: ImMessage) {
  const roomId = roomInvitedTo(world, message)
  if (roomId) liveRoom(world, roomId).promisedUntil.delete(message.receiver)
}

export const messageDeeds: Partial<DeedTable> = {
  readMessages(world, { by, from }) {
    if (hasList(by)) {
      setPresence(world, by, true) // who reads is here
      return markRead(world, by, from)
    }
    const known = world.conversations.get([from, by])
    if (known) changeConversation(world, from, by, { peerReadTo: known.lastNumber })
  },

  answerMessage(world, { by, to, id, language = 'zh' }) {
    const message = messageFor(world, to, id)
    const [unanswered, before] = unansweredBy(world, by, to)
    if (!message || message.revoker || isBlockBetween(world, by, to)) return
    const said = unanswered.map(textOf).join('\n')
    const say = (answer: Spoken) =>
      sendChatMessage(world, messageOf(world, by, to, { data: inLanguageOf(said, answer, language) }))
    if (sayWorry(world, to, by, say)) return
    // Three quick messages get one answer.
    if (unanswered.length === 0) return
    if (by === ServiceAccount.customerService) return say(HELP)
    say(answerOf(world, by, unanswered, before))
    const roomId = unanswered.map((one) => roomInvitedTo(world, one)).find(Boolean)
    if (roomId) later(world, 1000, 'comeToPlay', { userId: by, roomId })
  },
}

/** So many quick messages are answered as one. */
const MOST_READ = 10

/** What somebody has written since a resident's last message, and that one. */
function unansweredBy(world: World, by: number, to: number): [unanswered: ImMessage[], before?: ImMessage] {
  const ids = world.histories.values({ under: [to, by], isReversed: true, limit: MOST_READ })
  // Cards that the cloud sends in a resident's name, as for a new level, answer nothing.
  // Nor has anybody written what a new world lets them say, or that they are closer now.
  const isSaid = (one: ImMessage) =>
    !one.revoker && (one.sender === to ? !textOf(one).startsWith(MARK) && !isNotice(one) : isWritten(one))
  const newest = ids.map((id) => messageFor(world, to, id)!).filter(isSaid)
  const answered = newest.findIndex(({ sender }) => sender === by)
  return answered < 0 ? [newest.reverse()] : [newest.slice(0, answered).reverse(), newest[answered]]
}

function answerOf(world: World, by: number, unanswered: readonly ImMessage[], before?: ImMessage): Spoken {
  const words = unanswered.map((message) => WORDS[payloadOf(message).cmd] ?? textOf(message)).join('\n')
  const fitting = answersTo(words, world.people.get(by)!, inChinese(before ? textOf(before) : ''))
  return sayNew(world, unanswered[0]!.sender, seededRandom(unanswered[0]!.id), ...fitting)
}

const payloadOf = ({ elementType, data }: ImMessage): any => (elementType === ElementType.custom ? readJson(data) : {})

const isNotice = (message: ImMessage) => ['system_tip', 'intimacy_level_upgrade'].includes(payloadOf(message).cmd)

const isWritten = (message: ImMessage) =>
  message.elementType !== ElementType.custom || isOpenCmd(payloadOf(message).cmd)

/** The room that a message invites to: the sender's own, or the one that they are in. 0 for other messages. */
function roomInvitedTo(world: World, message: ImMessage): number {
  const { cmd, data: invite } = payloadOf(message)
  const roomId = cmd === 'game_room_invite' ? invite.room_id : cmd === 'room_invite' ? invite.room.room_id : 0
  return [world.ownRooms, world.whereabouts].some((rooms) => rooms.get(message.sender) === roomId) ? roomId : 0
}

/** What residents read in messages without a text. */
const WORDS: Readonly<Record<string, string>> = { give_gift: '礼物', game_room_invite: '游戏' }

/** The text of a message. The first one to a stranger is a greeting card with a text in it. */
const textOf = (message: ImMessage): string =>
  message.elementType === ElementType.text ? message.data : String(payloadOf(message).data?.text ?? '')
