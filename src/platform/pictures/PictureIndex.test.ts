/*
 * Runs the index's real SQL in an in-memory SQLite database, new for each test, while a faked
 * clock stands in for waiting. The small limits, 100 bytes and 60 minutes, let a few entries cross
 * them.
 */
import startSqlite from '@sqlite.org/sqlite-wasm'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PictureIndex } from './PictureIndex'

const sqlite = await startSqlite()
const MINUTE = 60_000
let index: PictureIndex

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  index = new PictureIndex(new sqlite.oo1.DB(':memory:'), { bytes: 100, unusedMs: 60 * MINUTE })
})
afterEach(() => void vi.useRealTimers())

const add = (name: string, size: number, lastsMs = 600 * MINUTE) => index.add(name, size, Date.now() + lastsMs)
const lookAt = (name: string) => index.noteUses(new Map([[name, Date.now()]]))

test('beyond the size, the picture that was looked at longest ago goes first', () => {
  // Summed from the newest back, the sizes give 40, 80 and 120, so only the oldest passes 100.
  // Without the minute between them, equal times would leave the order to the address.
  for (const name of ['a', 'b', 'c']) {
    add(name, 40)
    vi.advanceTimersByTime(MINUTE)
  }
  expect(index.outdated()).toEqual(['a'])
  lookAt('a')
  expect(index.outdated()).toEqual(['b'])
  index.remove('b')
  expect(index.outdated()).toEqual([])
})

test('a picture goes when it expires, or when nobody looked at it for long', () => {
  add('short', 1, 5 * MINUTE)
  add('forgotten', 1)
  add('loved', 1)
  vi.advanceTimersByTime(5 * MINUTE)
  expect(index.outdated()).toEqual(['short'])
  lookAt('loved')
  // 5 + 55 minutes is exactly the limit, which already counts as unused. `short` is still listed
  // because `outdated` only names pictures and deletes none.
  vi.advanceTimersByTime(55 * MINUTE)
  expect(index.outdated().toSorted()).toEqual(['forgotten', 'short'])
})
