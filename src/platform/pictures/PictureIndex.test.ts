import startSqlite from '@sqlite.org/sqlite-wasm'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PictureIndex } from './PictureIndex'

const sqlite = await startSqlite()
const MINUTE = 60_000
let index: PictureIndex

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000_000 })
  index = new PictureIndex(new sqlite.oo1.DB(':memory:'), { bytes: 100, unusedMs: 60 * MINUTE })
})
afterEach(() => vi.useRealTimers())

const add = (name: string, size: number, lastsMs = 600 * MINUTE) =>
  index.add(`https://cdn.example/${name}`, { file: name, kind: 'image/png', size }, lastsMs)
const use = (name: string) => index.use(`https://cdn.example/${name}`)?.file
const left = () => {
  index.cleanUp()
  return index.files().toSorted()
}

test('beyond the size, the picture that was looked at longest ago goes first', () => {
  for (const name of ['a', 'b', 'c']) {
    add(name, 40)
    vi.advanceTimersByTime(MINUTE)
  }
  expect(use('a')).toBe('a')
  expect(left()).toEqual(['a', 'c'])
})

test('a picture goes when it expires, or when nobody looked at it for long', () => {
  add('short', 1, 5 * MINUTE)
  add('forgotten', 1)
  add('loved', 1)
  vi.advanceTimersByTime(5 * MINUTE)
  expect(use('short')).toBeUndefined()
  expect(use('loved')).toBe('loved')
  vi.advanceTimersByTime(55 * MINUTE)
  expect(left()).toEqual(['loved'])
})
