import {
  CONVERSATION_PAGE,
  ImConversation,
  ImConversationPage,
  ImMessage,
  ImUnread,
  ServiceAccount,
} from '../../src/models/im'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { addToList, hasList, lastOf, messageFor } from './messageLogs'

/** A chat as one of the two sees it. */
interface Conversation {
  unread: number
  isPinned: boolean
  readTo: number
  peerReadTo: number
  /** The newest message, and its number in the reader's list. */
  last: string
  lastNumber: number
  revision: number
}

declare module '../World' {
  interface World {
    /** Each chat has a record for both people. */
    conversations: Table<Conversation, [reader: number, peer: number]>
    /** How many messages somebody has not read, in all conversations together. */
    unread: Table<number>
  }
}

const fresh = { unread: 0, isPinned: false, readTo: 0, peerReadTo: 0, last: '', lastNumber: 0, revision: 0 }

export function changeConversation(world: World, reader: number, peer: number, changes: Partial<Conversation>) {
  const before = world.conversations.get([reader, peer]) ?? fresh
  const revision = addToList(world, reader, { conversation: peer }, before.revision)
  const after = { ...before, ...changes, revision }
  world.conversations.put([reader, peer], after)
  countUnread(world, reader, after.unread - before.unread)
}

export function forgetConversation(world: World, reader: number, peer: number) {
  countUnread(world, reader, -(world.conversations.get([reader, peer])?.unread ?? 0))
  world.conversations.remove([reader, peer])
}

function countUnread({ unread }: World, reader: number, more: number) {
  if (more !== 0) unread.put(reader, (unread.get(reader) ?? 0) + more)
}

/** For worlds of older versions, which did not count them. */
export function countAllUnread(world: World) {
  world.unread.removeAll()
  for (const [[reader], { unread }] of world.conversations.entries()) countUnread(world, reader, unread)
}

export function conversationFor(world: World, reader: number, peer: number): ImConversation | null {
  const known = world.conversations.get([reader, peer])
  if (!known) return null
  const { nickname = '', avatar = '' } = world.people.get(peer) ?? {}
  const last = messageFor(world, reader, known.last)
  return ImConversation.whole({ ...known, peer, nickname, avatar, last })
}

export function unreadOf({ conversations, unread }: World, reader: number): ImUnread {
  const interactions = conversations.get([reader, ServiceAccount.interactions])?.unread ?? 0
  return ImUnread.whole({ chats: (unread.get(reader) ?? 0) - interactions, interactions })
}

/** How many messages of the other person follow `readTo`. */
export function countUnreadAfter({ histories, messages }: World, reader: number, peer: number, readTo: number) {
  const unseen = histories.values({ under: [reader, peer], from: [reader, peer, readTo + 1] })
  return unseen.filter((id) => ImMessage.fromJson(messages.get(id)).sender !== reader).length
}

/** The reader has seen all messages up to a number of their list. The other person is told. */
export function markRead(world: World, reader: number, peer: number, upTo = Number.POSITIVE_INFINITY) {
  const known = world.conversations.get([reader, peer])
  if (!known) return
  const readTo = Math.max(known.readTo, Math.min(upTo, known.lastNumber))
  // Counted anew: in older worlds, messages that were removed may still count.
  const unread = countUnreadAfter(world, reader, peer, readTo)
  if (readTo === known.readTo && unread === known.unread) return
  changeConversation(world, reader, peer, { unread, readTo })
  if (peer === reader || !hasList(peer)) return
  // The newest one that the other person still has: both may have deleted messages.
  const seen = { under: [reader, peer], to: [reader, peer, readTo + 1] as [number, number, number] }
  for (const id of world.histories.values({ ...seen, isReversed: true, limit: 50 })) {
    const standing = world.standings.get([id, peer])
    if (standing) return changeConversation(world, peer, reader, { peerReadTo: standing.number })
  }
}

export function pinConversation(world: World, reader: number, peer: number, isPinned: boolean) {
  if (world.conversations.has([reader, peer])) changeConversation(world, reader, peer, { isPinned })
}

/** Pinned ones first, then the newest. */
export function conversationPage(world: World, reader: number, after: string): ImConversationPage {
  const rankOf = ({ isPinned, lastNumber }: Conversation) => (isPinned ? 1e12 : 0) + lastNumber
  const all = world.conversations
    .entries({ under: [reader] })
    .map(([[, peer], one]) => ({ peer, rank: rankOf(one) }))
    .filter(({ rank }) => rank < (Number(after) || Number.POSITIVE_INFINITY))
    .sort((one, other) => other.rank - one.rank)
  const page = all.slice(0, CONVERSATION_PAGE)
  return ImConversationPage.whole({
    at: lastOf(world, reader),
    next: all.length > page.length ? String(page.at(-1)!.rank) : '',
    conversations: page.map(({ peer }) => conversationFor(world, reader, peer)!),
  })
}
