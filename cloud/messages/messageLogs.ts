import { ImMessage } from '../../src/models/im'
import { FIRST_PERSON_ID } from '../people/people'
import type { Table } from '../store/Table'
import type { World } from '../World'

// Each person has a numbered list of all that happened to them. Devices ask for what follows the number they know.

/** A message, a conversation, or messages that were deleted. */
type ListEntry =
  { message: string } | { conversation: number } | { removed: number; ids?: readonly string[]; upTo?: number }

/** Where a message stands in somebody's list: `number` since it came, `revision` since its last change. */
interface Standing {
  peer: number
  number: number
  revision: number
}

declare module '../World' {
  interface World {
    /** All messages, as JSON: each is stored once for everybody who has it. */
    messages: Table<ReturnType<ImMessage['toJson']>, string>
    /** Where a message stands in somebody's list. */
    standings: Table<Standing, [id: string, reader: number]>
    /** The messages that somebody has with another, by their number. */
    histories: Table<string, [reader: number, peer: number, number: number]>
    /** All that happened to a person. Each message or conversation is in it once, at its last change. */
    messageLogs: Table<ListEntry, [reader: number, revision: number]>
  }
  interface Facts {
    /** Differs in each new world: by it devices know that what they have kept is worthless. */
    listName: string
  }
}

/** The app's own accounts have none: nobody reads there. */
export const hasList = (reader: number) => reader >= FIRST_PERSON_ID

/** The highest number in somebody's list. */
export const lastOf = ({ messageLogs }: World, reader: number): number =>
  messageLogs.keys({ under: [reader], isReversed: true, limit: 1 })[0]?.[1] ?? 0

/** Adds an entry to a person's list and tells their devices. `earlier`: the number of the entry that it replaces. */
export function addToList(world: World, reader: number, entry: ListEntry, earlier = 0): number {
  const revision = lastOf(world, reader) + 1
  world.messageLogs.put([reader, revision], entry)
  if (earlier) world.messageLogs.remove([reader, earlier])
  world.afterwards(() => world.connections?.deliver(reader))
  return revision
}

/** A message with its numbers in this person's list; null: they don't have it, or no longer. */
export function messageFor(world: World, reader: number, id: string): ImMessage | null {
  const standing = world.standings.get([id, reader])
  if (!standing) return null
  return ImMessage.fromJson(world.messages.get(id)).with({ number: standing.number, revision: standing.revision })
}
