import { blankPerson } from './people/people'
import { newRoom } from './rooms/records'
import type { RecordOf, TableName, World } from './World'

/**
 * What records get that lack a field: an older version has written them. A field that everybody relies on does not compile
 * until it stands here (`olderWorld.test.ts`).
 */
export const recordDefaults = {
  people: blankPerson,
  rooms: newRoom,
} satisfies { readonly [Name in TableName]?: Partial<RecordOf<Name>> }

/** Completes the records of an older world. */
export function completeRecords(world: World) {
  for (const [name, defaults] of Object.entries(recordDefaults)) {
    const table = world[name as TableName]
    for (const [key, record] of table.entries()) {
      if (Object.keys(defaults).some((field) => !(field in (record as object)))) {
        table.put(key as never, { ...defaults, ...(record as object) } as never)
      }
    }
  }
}
