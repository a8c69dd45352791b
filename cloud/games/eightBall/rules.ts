/*
 * Sets up a game and judges its shots. A move passes through play, which answers null to one that
 * isn't allowed, then through roll, which works out the movement, and judge, which makes the next
 * state from it. The state before is left as it was. What varies in the rack is drawn from the
 * seed.
 */
import { type FieldType, isObject, real } from '../../../src/models/fieldTypes'
import { seededRandom } from '../../seededRandom'
import { shuffled } from '../../shuffled'
import { otherSeat, type Rules, type Seat } from '../Rules'
import { aimBadly } from './aimBadly'
import {
  type Aim,
  EIGHT,
  type EightBall,
  FALL,
  type Foul,
  groupOf,
  groupOfSeat,
  isFreeSpot,
  SWING,
  speedOf,
  targetsOf,
  WHITE,
} from './balls'
import { HEIGHT, type Run, roll, type Spot, WIDTH } from './roll'

/** Where white lies before the first shot. */
const HEAD_SPOT = { x: WIDTH / 4, y: HEIGHT / 2 }
/** Where the tip of the triangle lies that the other balls form. */
const FOOT_SPOT = { x: WIDTH * 0.7, y: HEIGHT / 2 }

/** Each ball of the triangle lies up to this far from its place: so they burst apart differently in each game. */
const MAX_OFFSET = 0.1

/** The free place nearest to a spot, along the table. */
function nearestFreeSpot(balls: EightBall['balls'], { x, y }: Spot, ball: number): Spot {
  // Searches to both sides in steps of 0.25: from 30.8 it tries 31.05, then 30.55. It ends only
  // when it finds a place, so there must be a free one on this line.
  for (let distance = 0; ; distance += 0.25)
    for (const offset of [distance, -distance])
      if (isFreeSpot(balls, { x: x + offset, y }, ball)) return { x: x + offset, y }
}

const aim: FieldType<Aim> = {
  none: { angle: 0, strength: 0, from: null },
  read(json) {
    if (!isObject(json)) throw new TypeError('expected an object')
    const { angle, strength, from } = json
    const spot = isObject(from) ? { x: real.read(from.x), y: real.read(from.y) } : null
    return { angle: real.read(angle), strength: real.read(strength), from: spot }
  },
}

function rack(seed: string): Spot[] {
  const random = seededRandom(seed)
  const [full, half] = [shuffled([1, 2, 3, 4, 5, 6, 7], random), shuffled([9, 10, 11, 12, 13, 14, 15], random)]
  // The eight in the middle, and one of each kind in the corners behind.
  const inside = shuffled([...full.slice(1), ...half.slice(1)], random)
  // The rows hold 1 to 5 balls, so index 4 is the middle of the third row, and 10 and 14 are the
  // ends of the last.
  const order = [...inside.slice(0, 4), EIGHT, ...inside.slice(4, 9), full[0]!, ...inside.slice(9), half[0]!]
  const balls: Spot[] = [HEAD_SPOT]
  for (let row = 0, next = 0; row < 5; row++) {
    for (let at = 0; at <= row; at++) {
      // Each row is centred: the third has its balls at -2.12, 0 and 2.12 from the middle, before
      // the offsets.
      const [x, y] = [
        FOOT_SPOT.x + row * 1.82 + random() * MAX_OFFSET,
        FOOT_SPOT.y + (2 * at - row) * 1.06 + random() * MAX_OFFSET,
      ]
      balls[order[next++]!] = { x, y }
    }
  }
  return balls
}

export const eightBall: Rules<EightBall, Aim> = {
  move: aim,
  begin: (turn, seed) => ({ balls: rack(seed), turn, full: null, isFree: false, shot: null, winner: null }),
  awaits: ({ turn, winner }) => (winner === null ? [turn] : []),
  winner: ({ winner }) => winner,
  // In milliseconds: swing, roll and fall, so a roll of 4 seconds is shown for about 4550.
  showsFor: ({ shot }) => (shot ? Math.ceil((SWING + shot.seconds + FALL) * 1000) : 0),

  play(state, seat, { angle, strength, from }) {
    // Asked this way round, the range also refuses NaN, for which both comparisons are false.
    if (!Number.isFinite(angle) || !(strength >= 0 && strength <= 1)) return null
    if (from && !(state.isFree && isFreeSpot(state.balls, from))) return null
    const speed = speedOf(strength)
    const run = roll(
      from ? [from, ...state.balls.slice(1)] : state.balls,
      speed * Math.cos(angle),
      speed * Math.sin(angle),
    )
    return judge(state, seat, run)
  },

  pickMove: aimBadly,
}

function judge(state: EightBall, seat: Seat, { balls: left, legs, fell, firstHit, seconds }: Run): EightBall {
  const isBreak = state.shot === null
  // Taken from the state before the shot: whoever pots their last ball and the eight together has
  // potted the eight too early.
  const targets = targetsOf(state, seat)
  const mine = groupOfSeat(state, seat)
  const foul: Foul | null = fell.includes(WHITE)
    ? 'white'
    : firstHit === null
      ? 'nothing'
      : isBreak || targets.includes(firstHit)
        ? null
        : 'wrong'
  const isOver = fell.includes(EIGHT) && !isBreak
  const isWon = isOver && !foul && targets.includes(EIGHT)

  // A shot that breaks decides nothing: neither who plays what, nor the game.
  const potted = fell.filter((ball) => groupOf(ball))
  const decided = mine === null && !isBreak && !foul && potted[0] ? groupOf(potted[0]) : null
  // If seat 0 pots the 9 first, seat 1 gets the full balls, and seat 0 goes on because the 9 is
  // now of its own kind.
  const full = decided ? (decided === 'full' ? seat : otherSeat(seat)) : state.full
  const goesOn = !foul && potted.some((ball) => isBreak || groupOf(ball) === (mine ?? decided))

  const balls = [...left]
  // The eight goes back before white, so that the search for white's place sees it.
  if (fell.includes(EIGHT) && isBreak) balls[EIGHT] = nearestFreeSpot(balls, FOOT_SPOT, EIGHT)
  balls[WHITE] ??= isOver ? null : nearestFreeSpot(balls, HEAD_SPOT, WHITE)
  return {
    balls,
    turn: goesOn ? seat : otherSeat(seat),
    full,
    isFree: foul !== null,
    shot: { by: seat, count: (state.shot?.count ?? 0) + 1, legs, fell, seconds, foul },
    winner: isOver ? (isWon ? seat : otherSeat(seat)) : null,
  }
}
