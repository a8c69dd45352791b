import { HISTORY_PAGE, ImHistoryPage, ImMessage } from '../../src/models/im'
import type { World } from '../World'
import { changeConversation, countUnreadAfter, forgetConversation } from './conversations'
import { addToList, hasList, lastOf, messageFor } from './messageLogs'

/** Stores a message, and adds it to the lists of both people. */
export function storeMessage(world: World, message: ImMessage) {
  world.messages.put(message.id, message.toJson())
  for (const reader of new Set([message.sender, message.receiver])) if (hasList(reader)) addFor(world, reader, message)
}

function addFor(world: World, reader: number, { id, sender, receiver }: ImMessage) {
  const peer = sender === reader ? receiver : sender
  const number = addToList(world, reader, { message: id })
  world.standings.put([id, reader], { peer, number, revision: number })
  world.histories.put([reader, peer, number], id)
  const unread = world.conversations.get([reader, peer])?.unread ?? 0
  changeConversation(world, reader, peer, {
    last: id,
    lastNumber: number,
    unread: sender === reader ? unread : unread + 1,
  })
}

/** Changes a message for all who have it: a letter was answered, a text was taken back. */
export function changeMessage(world: World, id: string, changes: Partial<ImMessage>) {
  const message = ImMessage.fromJson(world.messages.get(id)).with(changes)
  world.messages.put(id, message.toJson())
  for (const [[, reader], standing] of world.standings.entries({ under: [id] })) {
    const revision = addToList(world, reader, { message: id }, standing.revision)
    world.standings.put([id, reader], { ...standing, revision })
    const isLast = world.conversations.get([reader, standing.peer])?.last === id
    if (isLast) changeConversation(world, reader, standing.peer, {})
  }
}

/** Takes a message back: its content is deleted for everybody. */
export const recallMessage = (world: World, id: string, revoker: number) =>
  changeMessage(world, id, { revoker, data: '', image: null, sound: null })

/** Deletes messages for this reader alone. */
export function removeMessages(world: World, reader: number, peer: number, ids: readonly string[]) {
  const gone = [...new Set(ids)].filter((id) => world.standings.get([id, reader])?.peer === peer)
  if (gone.length === 0) return
  addToList(world, reader, { removed: peer, ids: gone })
  for (const id of gone) forget(world, reader, id)
  const { readTo, unread, last } = world.conversations.get([reader, peer])!
  const left = countUnreadAfter(world, reader, peer, readTo)
  if (left === unread && !gone.includes(last)) return
  const [newest] = world.histories.entries({ under: [reader, peer], isReversed: true, limit: 1 })
  changeConversation(world, reader, peer, { unread: left, last: newest?.[1] ?? '', lastNumber: newest?.[0][2] ?? 0 })
}

export function removeConversation(world: World, reader: number, peer: number) {
  const known = world.conversations.get([reader, peer])
  if (!known) return
  addToList(world, reader, { removed: peer, upTo: lastOf(world, reader) })
  for (const id of world.histories.values({ under: [reader, peer] })) forget(world, reader, id)
  world.messageLogs.remove([reader, known.revision])
  forgetConversation(world, reader, peer)
}

function forget(world: World, reader: number, id: string) {
  const { peer, number, revision } = world.standings.get([id, reader])!
  world.messageLogs.remove([reader, revision])
  world.histories.remove([reader, peer, number])
  world.standings.remove([id, reader])
  if (world.standings.count({ under: [id] }) > 0) return
  // Its id stays taken: a device whose answer got lost may send it again.
  const { sender, receiver } = ImMessage.fromJson(world.messages.get(id))
  world.messages.put(id, ImMessage.of({ id, sender, receiver }).toJson())
}

/** A page of messages before a number of the reader's list, the newest first; before 0: the newest of all. */
export const historyPage = (world: World, reader: number, peer: number, before: number): ImHistoryPage =>
  ImHistoryPage.whole({
    at: lastOf(world, reader),
    messages: world.histories
      .values({
        under: [reader, peer],
        ...(before && { to: [reader, peer, before] }),
        isReversed: true,
        limit: HISTORY_PAGE,
      })
      .map((id) => messageFor(world, reader, id)!),
  })
