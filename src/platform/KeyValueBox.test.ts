/*
 * Opens several boxes over one fake `localStorage`, each playing a tab or a later page, and checks
 * what they learn from each other. An open box takes in foreign changes on `storage` or
 * `pageshow`, so the tests send these to an event target made anew for each test.
 */
import 'fake-indexeddb/auto'
import { createStore, get, set } from 'idb-keyval'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeLocalStorage } from '../../testing/fakeLocalStorage'
import { openBox } from './KeyValueBox'

let page: EventTarget
let isFull = false

/**
 * Unless a test passes its own handler, a refused write makes it fail.
 */
const open = (onTrouble: (error: unknown) => void = (error) => expect.unreachable(String(error))) =>
  openBox('box', onTrouble)

beforeEach(() => {
  page = new EventTarget()
  isFull = false
  vi.stubGlobal(
    'localStorage',
    fakeLocalStorage(() => isFull),
  )
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
})
afterEach(() => void vi.unstubAllGlobals())

test('what was put is there for the next page at once, as it was then', async () => {
  const box = await open()
  const games = [1234567890123456789n, 'ludo']
  box.put('games', games)
  games.pop()
  box.put('gone', true)
  box.delete('gone')
  expect((await open()).keys()).toEqual(['games'])
  expect((await open()).get('games')).toEqual([1234567890123456789n, 'ludo'])
})

test.each(['storage', 'pageshow'])('a page hears what another has changed: %s', async (event) => {
  const [left, next] = [await open(), await open()]
  left.put('login', 'mei')
  page.dispatchEvent(new Event(event))
  expect(next.get('login')).toBe('mei')
  const hear = vi.fn()
  left.watch('login', hear)
  next.delete('login')
  page.dispatchEvent(new Event(event))
  // The second event finds the disk as noted after the first, so it must not call the watcher
  // again.
  page.dispatchEvent(new Event(event))
  expect(left.get('login')).toBeUndefined()
  expect(hear).toHaveBeenCalledOnce()
})

test('what a full disk refuses goes with the next write, unless another page has changed it since', async () => {
  const onTrouble = vi.fn()
  const [box, other] = [await open(onTrouble), await open()]
  box.put('login', 'old')
  page.dispatchEvent(new Event('storage'))
  isFull = true
  box.put('login', 'new')
  box.put('guide', true)
  expect(onTrouble).toHaveBeenCalled()
  expect([box.get('login'), (await open()).get('login')]).toEqual(['new', 'old'])
  other.delete('login')
  // The box knew `old` on the disk and now finds nothing, so it drops its own unwritten `new`.
  // `guide` is untouched and goes out with `count`.
  page.dispatchEvent(new Event('storage'))
  isFull = false
  box.put('count', 1)
  expect((await open()).keys().sort()).toEqual(['count', 'guide'])
})

test('what an older version has kept goes on, once', async () => {
  const old = createStore('box', 'entries')
  await set('login', { user_id: 5 }, old)
  await get('login', old)
  const box = await open()
  expect(box.get('login')).toEqual({ user_id: 5 })
  // Leaves the box empty, so the next `open` looks for the old database again and must not bring
  // the login back.
  box.delete('login')
  expect((await open()).keys()).toEqual([])
})

test('a browser without databases keeps them all the same', async () => {
  // `indexedDB.open` now throws inside the promise, which becomes a rejection that `openBox` takes
  // as nothing to move.
  vi.stubGlobal('indexedDB', undefined)
  ;(await open()).put('login', 'mei')
  expect((await open()).get('login')).toBe('mei')
})
