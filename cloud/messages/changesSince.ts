import { ImChanges, ImRemoval } from '../../src/models/im'
import type { World } from '../World'
import { conversationFor, unreadOf } from './conversations'
import { messageFor } from './messageLogs'

/** A device that missed more starts anew and asks for pages. */
const MOST_MISSED = 1000

/** What is new in a person's list after the number `since`; null: too much to send at once. */
export function changesSince(world: World, reader: number, since: number): ImChanges | null {
  const found = world.messageLogs.entries({ under: [reader], from: [reader, since + 1], limit: MOST_MISSED + 1 })
  if (found.length > MOST_MISSED) return null
  const news = found.map(([, entry]) => entry)
  return ImChanges.whole({
    list: world.facts.get('listName'),
    since,
    last: found.at(-1)?.[0][1] ?? since,
    messages: news.flatMap((one) => ('message' in one ? (messageFor(world, reader, one.message) ?? []) : [])),
    conversations: news.flatMap((one) =>
      'conversation' in one ? (conversationFor(world, reader, one.conversation) ?? []) : [],
    ),
    removals: news.flatMap((one) =>
      'removed' in one ? ImRemoval.whole({ peer: one.removed, ids: one.ids, upTo: one.upTo }) : [],
    ),
    unread: unreadOf(world, reader),
  })
}
