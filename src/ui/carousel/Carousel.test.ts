/*
 * Checks where a ring of photos comes to rest once a finger lets go, and when it turns by itself.
 * Fake timers have to be in place before a carousel is made, because its constructor already
 * starts the wait.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from '../../core/reactive'
import { Carousel } from './Carousel'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const open = (count: number, isSeen = () => true) =>
  new Carousel(reactive(Array.from({ length: count }, (_, at) => `${at}.jpg`)), { isSeen })

// Distance in widths, speed in widths a millisecond, then the index in front. Pulled 0.1 to the
// right, `at` is -0.1; the throw floors it to -1, which wraps to 2.
test.each([
  ['a short way and let go', 3, -0.3, 0, 0],
  ['a long way', 3, -0.6, 0, 1],
  ['thrown on', 3, -0.1, -0.5, 1],
  ['pulled on, but thrown back', 3, -0.6, 0.5, 0],
  ['thrown back from the first: the ring closes', 3, 0.1, 0.5, 2],
  ['on their own', 1, -0.8, -0.5, 0],
])('photos that are %s', (_, count, distance, speed, front) => {
  const photos = open(count)
  photos.hold()
  photos.move(distance)
  photos.letGo(speed)
  expect(photos.index.value).toBe(front)
  photos.dispose()
})

test('photos turn by themselves, but not under a finger, another page or whoever has them read out', () => {
  let isSeen = true
  const photos = open(2, () => isSeen)
  vi.advanceTimersByTime(5000)
  expect(photos.index.value).toBe(1)
  // Out of two, the next one comes from the right as well.
  expect([photos.offsetOf(0, 1.5), photos.offsetOf(1, 1.5)]).toEqual([0.5, -0.5])
  photos.hold()
  vi.advanceTimersByTime(20_000)
  expect(photos.index.value).toBe(1)
  photos.letGo(0)
  isSeen = false
  vi.advanceTimersByTime(20_000)
  expect(photos.index.value).toBe(1)
  isSeen = true
  photos.isRead = true
  vi.advanceTimersByTime(20_000)
  expect(photos.index.value).toBe(1)
  // The wait has renewed itself every 5 s meanwhile, so the next turn is due after exactly one
  // more rest: `at` goes from 1 to 2, which wraps to 0.
  photos.isRead = false
  vi.advanceTimersByTime(5000)
  expect(photos.index.value).toBe(0)
  photos.dispose()
})
