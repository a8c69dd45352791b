/*
 * Runs ImageCache against a device made of a plain map, under fake timers, so that its waits pass
 * at once. Most tests build a store, open a cache on it and then do what a view does: ask `find`,
 * and call `read` when that gives null. The resulting address tells where a picture came from: one
 * from the network comes back unchanged, a kept one is an object URL whose content can be read
 * back.
 */
import { resolveObjectURL } from 'node:buffer'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PictureStore } from '../platform/pictures/PictureStore'
import { ImageCache } from './ImageCache'
import { thumbnailUrl } from './thumbnail'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const HOUR_MS = 3600_000
const address = (name: string | number) => `https://cdn.example/${name}.jpg`

/** A device that holds these pictures from an earlier day. */
function storeWith(names: (string | number)[], changes: Partial<PictureStore> = {}) {
  const files = new Map(names.map((name) => [address(name), new Blob([`${name}`])]))
  const store: PictureStore = {
    isInMemory: () => false,
    // Each picture expires an hour after this call, not after the store was built.
    open: async () => Array.from(files.keys(), (known) => [known, Date.now() + HOUR_MS]),
    read: async (wanted) => files.get(wanted) ?? null,
    // `files.set` gives back the map, which is truthy, so the result is the expiry time. The
    // content is the whole address here, while pictures from earlier hold their name.
    keep: async (wanted) => files.set(wanted, new Blob([wanted])) && Date.now() + HOUR_MS,
    forget: (wanted) => void files.delete(wanted),
    ...changes,
  }
  return { store, files }
}

async function openCache(store: PictureStore) {
  const cache = new ImageCache(store)
  // Not awaited: opening waits for a timer that runs only in the next line. If the store never
  // answers, the cache is still returned, just not open.
  void cache.open()
  await vi.runAllTimersAsync()
  return cache
}

/** Where a view that is drawn now finds the picture in the end. */
const show = async (cache: ImageCache, name: string | number) => {
  // `read` races the store against a timer, so it may settle only once the timers below have run.
  const url = cache.find(address(name)) ?? cache.read(address(name))
  await vi.runAllTimersAsync()
  return url
}
/**
 * Undefined for a network address and for an object URL that was revoked.
 */
const contentOf = async (url: string) => resolveObjectURL(url)?.text()

test('pictures load as usual until it is open; those from before are kept then', async () => {
  const { store, files } = storeWith(['old'])
  const cache = new ImageCache(store)
  expect(cache.find(address('old'))).toBe(address('old'))
  cache.remember(address('new'))
  expect(files.has(address('new'))).toBe(false)
  await vi.runAllTimersAsync()
  expect(files.has(address('new'))).toBe(true)
  expect(await contentOf(await show(cache, 'old'))).toBe('old')
})

test('once it is cleared nothing is left on the device, and what is seen from then on is kept again', async () => {
  const { store, files } = storeWith(['photo', 'face'])
  const cache = await openCache(store)
  // This can be awaited without moving the clock only because the cache is open already.
  await cache.clear()
  expect([files.size, cache.find(address('photo'))]).toEqual([0, address('photo')])
  cache.remember(address('face'))
  await vi.runAllTimersAsync()
  expect([...files.keys()]).toEqual([address('face')])
})

test('a picture that was read is at hand for the next view, and thousands do not pile up', async () => {
  const names = Array.from({ length: 1000 }, (_, at) => at)
  const cache = await openCache(storeWith(names).store)
  const urls: string[] = []
  // Each round runs out the read limit of 1000 ms, so all of them take about 17 minutes of the
  // fake clock, well within the hour.
  for (const name of names) urls.push(await show(cache, name))
  expect(cache.find(address(999))).toBe(urls[999])
  // From the 301st picture on, each new URL releases the oldest. Numbers 700 to 999 remain, and
  // picture 0 has to be read again below.
  expect(urls.filter((url) => resolveObjectURL(url)).length).toBeLessThan(400)
  expect(await contentOf(await show(cache, 0))).toBe('0')
})

test('a picture that has expired is fetched anew', async () => {
  const cache = await openCache(storeWith(['old']).store)
  expect(cache.has(address('old'))).toBe(true)
  // A picture counts as kept only while its expiry lies after the present, so exactly an hour is
  // enough.
  vi.advanceTimersByTime(HOUR_MS)
  expect(await show(cache, 'old')).toBe(address('old'))
})

test.each<[string, Partial<PictureStore>]>([
  ['its file is gone', { read: async () => null }],
  ['the device does not answer', { read: () => new Promise(() => {}) }],
  ['another tab has it open', { open: () => new Promise(() => {}) }],
  ['the browser keeps nothing', { open: async () => null }],
])('the network shows a picture when %s', async (_, changes) => {
  const cache = await openCache(storeWith(['old'], changes).store)
  expect(await show(cache, 'old')).toBe(address('old'))
  // Where reading failed, the address is no longer among the kept ones, so the device is not asked
  // twice.
  expect(cache.find(address('old'))).toBe(address('old'))
})

test('what the network does not give before the store is open comes from there', async () => {
  const cache = new ImageCache(storeWith(['old']).store)
  expect(cache.find(address('old'))).toBe(address('old'))
  // Both calls wait for the same opening, which the first one starts.
  const [old, strange] = [cache.readLate(address('old')), cache.readLate(address('strange'))]
  await vi.runAllTimersAsync()
  expect(await contentOf((await old)!)).toBe('old')
  expect(await strange).toBeNull()
})

test('a larger one that has not come is replaced by the largest that was seen', async () => {
  // The largest is in the middle: it has to replace a smaller one and withstand a later one.
  const sizes = [20, 100, 40].map((size) => thumbnailUrl(address('face'), size, size))
  const wanted = thumbnailUrl(address('face'), 200, 200)
  const { store, files } = storeWith([])
  for (const size of sizes) files.set(size, new Blob([size]))
  const cache = await openCache(store)
  // The 100 size is known but neither opened nor seen in memory, so nothing can be drawn at once.
  expect(cache.findOtherSize(wanted)).toBeNull()
  const late = cache.readLate(wanted)
  await vi.runAllTimersAsync()
  expect(await contentOf((await late)!)).toBe(sizes[1])
  // From now on it is at hand, and stands in at once.
  expect(cache.findOtherSize(wanted)).toBe(await late)
  // A name that merely begins the same is another picture.
  expect(cache.findOtherSize(thumbnailUrl(address('faces'), 200, 200))).toBeNull()
})
