/*
 * Drives the banner queue on fake timers through a real message hub, so that a broadcast takes the
 * whole way from IM message to `flying`. Banners are told apart by their `link`. Storage is new
 * for each test, since the list of locked accounts lives there.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { LocalStore, setStorage } from '../core/LocalStore'
import { provideUserStore } from '../core/UserStore'
import { isAppSeen } from '../core/upToDate'
import { ImMessageHub } from '../im/ImMessageHub'
import { ElementType, ImMessage } from '../models/im'
import { writeJson } from '../models/json'
import { MemoryBox } from '../platform/KeyValueBox'
import { FlyBannerQueue } from './FlyBannerQueue'

let hub: ImMessageHub
let queue: FlyBannerQueue

beforeEach(() => {
  vi.useFakeTimers()
  setStorage(new MemoryBox())
  provideUserStore()
  hub = new ImMessageHub()
  queue = new FlyBannerQueue(hub)
})
afterEach(() => {
  queue.dispose()
  vi.useRealTimers()
})

const broadcast = (data: unknown, cmd = 'common_float_screen_message') =>
  hub.dispatchMessage(ImMessage.of({ elementType: ElementType.custom, data: writeJson({ cmd, data }) }))

const flying = () => queue.flying.value?.banner.link ?? null

/** What flies, one after another, each for `ms`. */
function watch(count: number, ms = 6100) {
  // The default of 6100 ms is one whole flight: 1200 arriving, 4000 staying, 800 leaving and 100
  // of gap. The link is read before the clock moves, so the first entry is what flies already.
  return Array.from({ length: count }, () => {
    const link = flying()
    vi.advanceTimersByTime(ms)
    return link
  })
}

// `first` has the lowest priority and still finishes. Then `b` with 9 overtakes `a` and `c`, which
// share 2 and keep their order.
test('what flies is not pushed aside; the others follow by priority, then by arrival', () => {
  broadcast({ link: 'first', priority: 1 })
  broadcast({ link: 'a', priority: 2 })
  broadcast({ link: 'b', priority: 9 })
  broadcast({ link: 'c', priority: 2 })
  expect(watch(5)).toEqual(['first', 'b', 'a', 'c', null])
  broadcast({ link: 'later' })
  expect(flying()).toBe('later')
})

test.each([
  [{ display_time: 10_000 }, 10_000],
  [{ display_time: 0 }, 4000],
  [{}, 4000],
])('%j stays for %i ms', (banner, stayMs) => {
  broadcast({ ...banner, link: 'one' })
  broadcast({ link: 'next' })
  // Stops 1 ms before the gap of 100 ms ends: after 12,099 ms for a stay of 10,000, after 6099 for
  // the default.
  vi.advanceTimersByTime(1200 + stayMs + 800 + 99)
  expect(flying()).toBe('one')
  vi.advanceTimersByTime(1)
  expect(flying()).toBe('next')
})

test('the same banner sent twice flies twice', () => {
  broadcast({ link: 'same' })
  broadcast({ link: 'same' })
  const first = queue.flying.value
  vi.advanceTimersByTime(6100)
  // The links are equal, so the flights are compared as objects. Each has its own `id`, by which
  // `FlyBannerLayer` builds a new view and the animation starts afresh.
  expect(queue.flying.value).not.toBe(first)
  expect(watch(2)).toEqual(['same', null])
})

test('what cannot be read leaves the queue as it was', () => {
  broadcast({ link: 'one' })
  broadcast('no banner')
  broadcast({ avatars: 5 })
  broadcast({ link: 'another command' }, 'system_notice')
  expect(watch(2)).toEqual(['one', null])
})

test('what was told to one login does not fly over the next, which hears its own at once', () => {
  broadcast({ link: 'to the first' })
  broadcast({ link: 'to the first as well' })
  // Clearing must stop the running timer too. It was due at 6100 ms; the second login's banner
  // starts at 3000 and still has to fly at 9000.
  queue.clear()
  vi.advanceTimersByTime(3000)
  expect(flying()).toBeNull()
  broadcast({ link: 'to the second' })
  vi.advanceTimersByTime(6000)
  expect(flying()).toBe('to the second')
})

test('what came while nobody looked does not fly later; what waited before does', () => {
  broadcast({ link: 'seen' })
  broadcast({ link: 'waiting' })
  // This flag is shared by the whole app, so it is set back even when an expectation fails.
  onTestFinished(() => void (isAppSeen.value = true))
  isAppSeen.value = false
  broadcast({ link: 'in the night' })
  isAppSeen.value = true
  expect(watch(3)).toEqual(['seen', 'waiting', null])
})

// The lock comes while `before` flies, which may finish. At the next turn `flyNext` takes an empty
// list in place of the waiting one, so the banners that waited are dropped for good, not held
// until the lock opens.
test('nothing flies over the lock that keeps a child out, and what waited is not told later', () => {
  broadcast({ link: 'before' })
  broadcast({ link: 'waiting' })
  LocalStore.put('teen_mode_accounts', [0])
  broadcast({ link: 'behind the lock' })
  expect(watch(2)).toEqual(['before', null])
  broadcast({ link: 'behind the lock' })
  expect(flying()).toBeNull()
  LocalStore.put('teen_mode_accounts', [])
  broadcast({ link: 'after' })
  expect(watch(2)).toEqual(['after', null])
})
