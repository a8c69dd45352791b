/*
 * Tries the rules on small tables set by hand, then in whole games and single rolls. The listed
 * cases share one fixed shot along the diagonal into a corner, so only the balls and the state
 * before it decide what comes out. The later tests hold separate calculations against each other:
 * whereAt against the places that a shot leaves, and firstContact against what white touches in
 * roll.
 */
import { expect, test } from 'vitest'
import { seededRandom } from '../../seededRandom'
import { type EightBall, isFreeSpot, WHITE } from './balls'
import { firstContact } from './firstContact'
import { roll, type Spot, whereAt } from './roll'
import { eightBall as rules } from './rules'

const corner = { x: 2.5, y: 2.5 }
const behindCorner = { x: 8, y: 8 }
const farCorner = { x: 41.5, y: 2.5 }
/**
 * As y grows downwards, this points left and up, from (8, 8) at the pocket beyond (0, 0). The
 * strength makes a speed of 5 + 195 * 0.3 ** 1.5, about 37.
 */
const intoCorner = { angle: (-3 * Math.PI) / 4, strength: 0.3, from: null }

/** Seat 0 plays the full balls, unless told otherwise; white can pot what lies in the corner. */
function tableWith(balls: Record<number, Spot>, about: Partial<EightBall> = {}): EightBall {
  const begun = rules.begin(0, '')
  // A shot that is already there keeps the next one from counting as the first of the game; cases
  // about the first shot set it back to null.
  const shot = { by: 1 as const, count: 1, legs: [], fell: [], seconds: 0, foul: null }
  // Balls that a case doesn't name are in a pocket.
  const all = begun.balls.map((_, ball) => balls[ball] ?? (ball === WHITE ? behindCorner : null))
  return { ...begun, shot, full: 0, balls: all, ...about }
}

test.each<[string, EightBall, Partial<EightBall> & { foul?: string }]>([
  ['one’s own falls: goes on', tableWith({ 1: corner, 2: farCorner }), { turn: 0, isFree: false, winner: null }],
  [
    'the other’s falls after one’s own was hit',
    tableWith({ 1: { x: 5, y: 5 }, 9: corner, 2: farCorner }),
    { turn: 1, isFree: false },
  ],
  ['the other’s is hit first', tableWith({ 9: corner, 1: farCorner }), { turn: 1, isFree: true, foul: 'wrong' }],
  [
    'the eight is hit while others are left',
    tableWith({ 8: { x: 5, y: 5 }, 1: farCorner }),
    { turn: 1, isFree: true, foul: 'wrong' },
  ],
  ['white falls', tableWith({ 1: farCorner }), { turn: 1, isFree: true, foul: 'white' }],
  ['nothing is hit', tableWith({ [WHITE]: { x: 8, y: 13 }, 1: farCorner }), { turn: 1, isFree: true, foul: 'nothing' }],
  ['the eight, as the last', tableWith({ 8: corner, 9: farCorner }), { winner: 0 }],
  ['the eight too early', tableWith({ 8: corner, 1: farCorner }), { winner: 1 }],
  ['the eight together with one’s last ball', tableWith({ 1: { x: 5, y: 5 }, 8: corner }), { winner: 1 }],
  [
    'nobody has a kind yet: the first that falls decides',
    tableWith({ 9: corner, 1: farCorner }, { full: null }),
    { turn: 0, full: 1 },
  ],
  [
    'the first shot decides nothing',
    tableWith({ 9: corner, 1: farCorner }, { full: null, shot: null }),
    { turn: 0, full: null },
  ],
  [
    'the eight falls with the first shot: it comes back',
    tableWith({ 8: corner, 1: farCorner }, { full: null, shot: null }),
    { turn: 1, winner: null },
  ],
])('%s', (_, before, { foul = null, ...expected }) => {
  const after = rules.play(before, 0, intoCorner)!
  expect(after).toMatchObject(expected)
  // When the game is over, white may stay in its pocket, and a foul needn't be named by the case:
  // the eight too early is also a 'wrong' one.
  if (after.winner === null) {
    expect(after.shot!.foul).toBe(foul)
    expect([after.balls[WHITE], before.balls[8] && after.balls[8]]).not.toContain(undefined)
    expect(isFreeSpot(after.balls, after.balls[WHITE]!)).toBe(true)
  }
})

test('white is moved after a foul only, and only to a free spot', () => {
  const lying = { 1: corner, 2: farCorner }
  const from = { x: 20, y: 10 }
  expect(rules.play(tableWith(lying), 0, { ...intoCorner, from })).toBeNull()
  const free = tableWith(lying, { isFree: true })
  // A stretch begins with its time, so these two are the x and y where white starts.
  expect(rules.play(free, 0, { ...intoCorner, from })!.shot!.legs[WHITE]![0]!.slice(1, 3)).toEqual([20, 10])
  // One is taken by a ball, one is nearer than 1 to the edge, and NaN fails every comparison.
  for (const wrong of [corner, { x: 0, y: 10 }, { x: Number.NaN, y: 10 }])
    expect(rules.play(free, 0, { ...intoCorner, from: wrong })).toBeNull()
  for (const wrong of [{ strength: 1.1 }, { strength: Number.NaN }, { angle: Infinity }])
    expect(rules.play(free, 0, { ...intoCorner, ...wrong })).toBeNull()
})

test('residents play whole games, which a page can show as they were', () => {
  const random = seededRandom('cue')
  for (const seed of ['a', 'b', 'c', 'd']) {
    let state = rules.begin(0, seed)
    let fouls = 0
    for (let [seat] = rules.awaits(state); seat !== undefined; [seat] = rules.awaits(state)) {
      state = rules.play(state, seat, rules.pickMove(state, seat, random))!
      const { legs, seconds, count, foul } = state.shot!
      if (foul) fouls++
      // Also ends the test if a game would go on for ever.
      expect(count).toBeLessThan(150)
      for (const [ball, spot] of state.balls.entries()) {
        // White and the eight may have been put back after they fell, so their stretches end
        // elsewhere. A ball without stretches has not moved, and whereAt needs at least one.
        if (!spot || legs[ball]!.length === 0 || state.shot!.fell.includes(ball)) continue
        const { x, y } = whereAt(legs[ball]!, seconds)
        expect(Math.hypot(x - spot.x, y - spot.y)).toBeLessThan(0.1)
      }
    }
    expect(fouls).toBeLessThan(state.shot!.count / 2)
  }
})

test('white touches first what the line of the cue shows', () => {
  const { balls } = rules.begin(0, 'line')
  const white = { x: 15, y: 5 }
  for (let angle = 0; angle < 6.28; angle += 0.05) {
    const { ball, at } = firstContact(balls, white, angle)
    const run = roll([white, ...balls.slice(1)], 60 * Math.cos(angle), 60 * Math.sin(angle))
    // The line knows no pockets, so it can't be compared with a roll that ends in one.
    if (run.fell.includes(WHITE)) continue
    if (ball !== null) expect([angle, run.firstHit]).toEqual([angle, ball])
    // The first stretch begins at the start, the second at the first push, which is where white
    // met something.
    const [, x, y] = run.legs[WHITE]![1]!
    expect(Math.hypot(x - at.x, y - at.y)).toBeLessThan(0.6)
  }
})
