import { ImMessage } from '../../src/models/im'
import { FIRST_PERSON_ID } from '../people/people'
import type { Table } from '../store/Table'
import type { World } from '../World'

/** What a list tells of: a message, a conversation, or messages that are gone. */
type Mention =
  { message: string } | { conversation: number } | { removed: number; ids?: readonly string[]; upTo?: number }

export interface Standing {
  peer: number
  number: number
  revision: number
}

declare module '../World' {
  interface World {
    /** What was written, as JSON: once for all who have it. */
    messages: Table<ReturnType<ImMessage['toJson']>, string>
    /** Where a message stands in somebody's list. */
    standings: Table<Standing, [id: string, reader: number]>
    /** What somebody has of their messages with another, by place. */
    histories: Table<string, [reader: number, peer: number, number: number]>
    /** All that happened to a person, numbered: each record once, at the place of its last change. */
    lists: Table<Mention, [reader: number, revision: number]>
  }
  interface Facts {
    /** Lists of another world have another name: what devices kept of them is worthless. */
    listName: string
  }
}

/** The accounts that speak for the app read nothing. */
export const hasList = (reader: number) => reader >= FIRST_PERSON_ID

export const lastOf = ({ lists }: World, reader: number): number =>
  lists.keys({ under: [reader], isReversed: true, limit: 1 })[0]?.[1] ?? 0

/** Writes a change at the end of a person's list, and tells their devices. Its earlier mention goes. */
export function mention(world: World, reader: number, what: Mention, earlier = 0): number {
  const revision = lastOf(world, reader) + 1
  world.lists.put([reader, revision], what)
  if (earlier) world.lists.remove([reader, earlier])
  world.afterwards(() => world.lines?.deliver(reader))
  return revision
}

/** A message as one of those who have it sees it. */
export function messageFor(world: World, reader: number, id: string): ImMessage | null {
  const standing = world.standings.get([id, reader])
  if (!standing) return null
  return ImMessage.fromJson(world.messages.get(id)).with({ number: standing.number, revision: standing.revision })
}
