/*
 * Checks that database work cut off by a page leaving or a lost connection is run again, and that
 * waiting for a locked database ends. A plain event target plays the page, and the tests send it
 * `pagehide` and `pageshow` to freeze and wake it.
 */
import 'fake-indexeddb/auto'
import { forceCloseDatabase } from 'fake-indexeddb'
import { createStore, get, set } from 'idb-keyval'
import { expect, onTestFinished, test, vi } from 'vitest'

const page = new EventTarget()
vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
/**
 * Loaded only now because the module adds its `pagehide` listener as it loads, and would skip that
 * if the global `addEventListener` were still absent.
 */
const { BrowserDatabase, LOCKED_MS, openKeyValues, waitWhileUnlocked } = await import('./BrowserDatabase')

const ended = (transaction: IDBTransaction) =>
  new Promise((done, failed) => {
    transaction.oncomplete = done
    transaction.onabort = failed
  })

test('a page that is left locks nothing, and finishes what it was writing once somebody comes back', async () => {
  const [left, next] = [openKeyValues('left', 'values'), createStore('left', 'values')]
  await set('name', 'old', left)
  let tries = 0
  const written = left('readwrite', (store) => {
    // Each answer asks for the next, so the first transaction never runs out of requests and does
    // not end until it is aborted.
    const readOn = () => void (store.get('name').onsuccess = readOn)
    if (++tries === 1) readOn()
    store.put('new', 'name')
    return ended(store.transaction)
  })
  await expect.poll(() => tries).toBe(1)
  page.dispatchEvent(Object.assign(new Event('pagehide'), { persisted: true }))
  expect(await get('name', next)).toBe('old')
  page.dispatchEvent(new Event('pageshow'))
  await written
  expect(await get('name', next)).toBe('new')
})

test('a transaction that is about to end by itself keeps no other from being cut off', async () => {
  const [one, other] = [openKeyValues('one', 'values'), openKeyValues('other', 'values')]
  await Promise.all([set('name', 'old', one), set('name', 'old', other)])
  // This transaction comes first in `running`, and aborting one that has been committed throws.
  // Without the catch inside the loop the other would go on and write `new`.
  const ending = one('readwrite', ({ transaction }) => {
    transaction.commit()
    return ended(transaction)
  })
  let tries = 0
  const written = other('readwrite', (store) => {
    store.put('new', 'name')
    if (++tries === 1) page.dispatchEvent(Object.assign(new Event('pagehide'), { persisted: true }))
    return ended(store.transaction)
  })
  await ending
  expect(await get('name', createStore('other', 'values'))).toBe('old')
  page.dispatchEvent(new Event('pageshow'))
  await written
  expect(tries).toBe(2)
})

test('a connection that the phone has cut is made anew', async () => {
  const database = new BrowserDatabase('cut', (created) => void created.createObjectStore('values'))
  const write = () =>
    database.run(async (opened) => {
      const transaction = opened.transaction('values', 'readwrite')
      transaction.objectStore('values').put('new', 'name')
      await ended(transaction)
      return opened
    })
  const first = await write()
  forceCloseDatabase(first as never)
  expect(await write()).not.toBe(first)
})

test('a page that was busy or asleep for long does not take its database for locked', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const inTime = waitWhileUnlocked()
  // Running the pending timers uses up one of the twenty steps, while the answer comes through the
  // real `setImmediate`.
  const read = inTime(new Promise((answer) => setImmediate(answer, 'photo')), () => null)
  // All timers that are due come at once, and before the answer.
  vi.runOnlyPendingTimers()
  expect(await read).toBe('photo')

  const locked = inTime(new Promise(() => {}), () => null)
  // Twenty steps of 100 ms make 2000, and giving up is one more timer: hence the extra
  // millisecond.
  vi.advanceTimersByTime(LOCKED_MS + 1)
  expect(await locked).toBeNull()
})
