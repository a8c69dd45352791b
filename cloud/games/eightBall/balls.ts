import type { Seat } from '../Rules'
import { isOnTable, type Run, type Spot } from './roll'

// The balls, the shots and the state of a game: what its rules, its page and the residents share.

export const WHITE = 0
export const EIGHT = 8

/** The full balls are 1 to 7, the half ones 9 to 15. */
export type Group = 'full' | 'half'

/** How many seconds the cue swings before a shot, and a ball takes to fall. */
export const [SWING, FALL] = [0.25, 0.3]

const [SLOWEST, FASTEST] = [5, 200]
/** How fast white leaves the cue. Weak shots are told apart finer than strong ones. */
export const speedOf = (strength: number) => SLOWEST + (FASTEST - SLOWEST) * strength ** 1.5
export const strengthFor = (speed: number) => ((speed - SLOWEST) / (FASTEST - SLOWEST)) ** (1 / 1.5)

/** White fell, nothing was hit, or first a ball that one may not hit yet. */
export type Foul = 'white' | 'nothing' | 'wrong'

export interface Shot extends Pick<Run, 'legs' | 'fell' | 'seconds'> {
  by: Seat
  /** Counts the shots of a game. */
  count: number
  foul: Foul | null
}

export interface EightBall {
  /** By their numbers, white is 0. Null: in a pocket. */
  balls: readonly (Spot | null)[]
  turn: Seat
  /** Who plays the full balls. Null: nobody has potted one yet, except with the first shot. */
  full: Seat | null
  /** White may be put elsewhere before the shot. */
  isFree: boolean
  /** The last shot; null: the balls wait for the first one. */
  shot: Shot | null
  winner: Seat | null
}

export interface Aim {
  /** In radians, to the right and then down. */
  angle: number
  /** From 0 to 1. */
  strength: number
  /** Where white is put first. */
  from: Spot | null
}

export const groupOf = (ball: number): Group | null =>
  ball === WHITE || ball === EIGHT ? null : ball < EIGHT ? 'full' : 'half'

export const groupOfSeat = ({ full }: EightBall, seat: Seat): Group | null =>
  full === null ? null : full === seat ? 'full' : 'half'

/** The balls that somebody may hit first now. */
export function targetsOf(state: EightBall, seat: Seat): readonly number[] {
  const mine = groupOfSeat(state, seat)
  const left = state.balls.flatMap((spot, ball) => (spot && groupOf(ball) ? [ball] : []))
  const targets = mine ? left.filter((ball) => groupOf(ball) === mine) : left
  return targets.length > 0 ? targets : [EIGHT]
}

/** Whether a ball can lie there without touching another. */
export const isFreeSpot = (balls: EightBall['balls'], spot: Spot, except = WHITE) =>
  isOnTable(spot, 1) &&
  balls.every((ball, at) => !ball || at === except || Math.hypot(ball.x - spot.x, ball.y - spot.y) >= 2)
