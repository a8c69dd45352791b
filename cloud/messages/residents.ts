import { ElementType, type ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import { keepPlaceForGuest } from '../games/tables'
import { isBlockBetween } from '../people/relations'
import { type DeedTable, later } from '../residents/later'
import { isResident } from '../residents/residents'
import { liveRoom } from '../rooms/live'
import { trForAll } from '../texts'
import type { World } from '../World'
import { changeConversation, markRead } from './conversations'
import { hasList, messageFor } from './lists'
import { setPresence } from './presence'
import { messageOf } from './say'
import { sendChatMessage } from './sendChatMessage'
import { answerTo, HELP } from './words'

// How residents and customer service read and answer messages.

declare module '../residents/later' {
  interface Deeds {
    readMessages: { by: number; from: number }
    answerMessage: { by: number; to: number; id: string }
  }
}

type Sent = Pick<ImMessage, 'id' | 'sender' | 'receiver'>

const between = (least: number, most: number) => least + (most - least) * Math.random()

/** Call for each message that a person has sent: a resident, or customer service, reads it soon and answers. */
export function letResidentAnswer(world: World, { id, sender: from, receiver: by }: Sent) {
  if (by !== ServiceAccount.customerService && !isResident(world, by)) return
  const readMs = between(1000, 3000)
  later(world, readMs, 'readMessages', { by, from })
  later(world, readMs + between(2000, 6000), 'answerMessage', { by, to: from, id })
}

/** For an invitation to a game in one's own room: no resident takes the place while it waits for an answer. */
export function keepInvitedPlace(world: World, message: ImMessage) {
  const roomId = roomToPlayIn(message)
  if (roomId && roomId === world.ownRooms.get(message.sender))
    keepPlaceForGuest(world, liveRoom(world, roomId), 'asked')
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

  answerMessage(world, { by, to, id }) {
    const message = messageFor(world, to, id)
    const last = messageFor(world, to, world.conversations.get([to, by])?.last ?? '')
    // Three quick messages get one answer.
    if (!message || message.revoker || last?.sender !== to || isBlockBetween(world, by, to)) return
    const data = by === ServiceAccount.customerService ? trForAll(HELP) : answerTo(wordsOf(message), id)
    sendChatMessage(world, messageOf(world, by, to, { data }))
    const roomId = isResident(world, by) && roomToPlayIn(message)
    if (roomId) later(world, 1000, 'comeToPlay', { userId: by, roomId })
  },
}

const payloadOf = ({ elementType, data }: ImMessage): any => (elementType === ElementType.custom ? readJson(data) : {})

/** The room of an invitation to a game; 0 for other messages. */
function roomToPlayIn(message: ImMessage): number {
  const { cmd, data: invite } = payloadOf(message)
  return cmd === 'game_room_invite' ? invite.room_id : 0
}

/** What residents read in messages without a text. */
const WORDS: Readonly<Record<string, string>> = { give_gift: '礼物', game_room_invite: '游戏' }

/** The text of a message. The first one to a stranger is a greeting card with a text in it. */
function wordsOf(message: ImMessage): string {
  if (message.elementType === ElementType.text) return message.data
  const { cmd, data: about } = payloadOf(message)
  return WORDS[cmd] ?? String(about?.text ?? '')
}
