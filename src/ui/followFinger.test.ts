/*
 * Plays made-up pointer events on a bare event target and checks what `followFinger` reports.
 * `pull` turns the steps into a press, moves and an end at the last place, and returns the record
 * that the callbacks filled in.
 */
import { expect, test } from 'vitest'
import { followFinger } from './followFinger'

type Step = readonly [ms: number, x: number, y?: number]

/** Lets a finger go over an element, and tells what it has done there. */
function pull(direction: 'sideways' | 'down', steps: readonly Step[], end = 'pointerup', buttons = 1) {
  // Taking the finger captures the pointer, which a plain `EventTarget` cannot do.
  const element = Object.assign(new EventTarget(), { setPointerCapture() {} }) as unknown as HTMLElement
  const done = { way: [0, 0], speed: [0, 0], isTaken: false, isLifted: false }
  followFinger(element, {
    direction,
    onTake: () => (done.isTaken = true),
    onMove: ({ x, y }) => (done.way = [x, y]),
    onLetGo: ({ x, y }, isLifted) => Object.assign(done, { speed: [x, y], isLifted }),
  })
  const [last] = steps.slice(-1)
  const events = [
    ...steps.map((step, at) => [at ? 'pointermove' : 'pointerdown', step] as const),
    [end, last!] as const,
  ]
  for (const [name, [timeStamp, clientX, clientY = 0]] of events) {
    const about = { timeStamp, clientX, clientY, pointerId: 1, button: 0, buttons, isPrimary: true }
    const event = new Event(name)
    // `timeStamp` has only a getter on `Event`, so an own property has to hide it.
    for (const [key, value] of Object.entries(about)) Object.defineProperty(event, key, { value })
    element.dispatchEvent(event)
  }
  return done
}

const thrown: Step[] = [
  [0, 0],
  [10, -12],
  [20, -25],
]

test('what is thrown goes on, and what was held still before it was let go does not', () => {
  // The first 10 pixels are spent on telling a pull from a tap: -25 becomes a way of -15. The
  // speed counts them: -25 pixels in 20 ms is -1.25.
  expect(pull('sideways', thrown)).toMatchObject({ way: [-15, 0], speed: [-1.25, 0], isLifted: true })
  // A finger trembles while it holds.
  const held: Step[] = [...thrown, [1500, -28], [1516, -25]]
  // Measured from the last place at least 100 ms ago, -25, to -25 again: 0, where the last step
  // alone would give 0.19.
  expect(Math.abs(pull('sideways', held).speed[0]!)).toBeLessThan(0.05)
  expect(pull('sideways', thrown, 'pointercancel').isLifted).toBe(false)
})

test('a finger on another way is left to the page, and one that hardly moves still taps', () => {
  const away: Step[] = [
    [0, 0, 0],
    [10, -5, 12],
    [20, -90, 12],
  ]
  // The second step already decides: 12 down outweighs 5 sideways, so the later -90 comes too
  // late.
  expect(pull('sideways', away).isTaken).toBe(false)
  expect(pull('down', away).isTaken).toBe(true)
  expect(
    pull('sideways', [
      [0, 0],
      [10, 9],
    ]).isTaken,
  ).toBe(false)
})

test('a mouse that was let go elsewhere pulls nothing when it comes back', () => {
  // The first move without a pressed button drops the finger before its distance counts.
  expect(pull('sideways', thrown, 'pointerup', 0).isTaken).toBe(false)
})
