import type { Seat } from '../Rules'
import { type Aim, type EightBall, isFreeSpot, strengthFor, targetsOf, WHITE } from './balls'
import { pockets, type Spot } from './roll'

/** The shot of a resident: at the easiest ball, and not quite exact. */
export function aimBadly(state: EightBall, seat: Seat, random: () => number): Aim {
  const white = state.balls[WHITE]!
  const targets = targetsOf(state, seat)
  const tremble = (random() + random() - 1) * TREMBLE
  const [best] = chances(state, targets).sort((one, other) => other.ease - one.ease)
  if (state.shot && best) {
    const { x, y } = minus(best.to, best.from)
    const from = state.isFree ? best.from : null
    return { angle: Math.atan2(y, x) + tremble, strength: strengthFor(Math.min(25 + best.distance / 2, 85)), from }
  }
  const seen = targets.filter((ball) => isOpen(state.balls, white, state.balls[ball]!, [WHITE, ball]))
  const near = (seen.length > 0 ? seen : targets).map((ball) => minus(state.balls[ball]!, white))
  const { x, y } = near.reduce((best, ball) => (length(ball) < length(best) ? ball : best))
  return { angle: Math.atan2(y, x) + tremble, strength: state.shot ? 0.35 : 0.95, from: null }
}

/** How far the hand trembles, in radians. */
const TREMBLE = 0.09

interface Chance {
  from: Spot
  /** Where white has to be when it touches the ball. */
  to: Spot
  /** The fuller the ball is hit and the shorter the distances, the better. */
  ease: number
  distance: number
}

const minus = (one: Spot, other: Spot): Spot => ({ x: one.x - other.x, y: one.y - other.y })
const length = ({ x, y }: Spot) => Math.hypot(x, y)
const towards = (from: Spot, to: Spot, distance: number): Spot => {
  const line = minus(to, from)
  const part = distance / length(line)
  return { x: from.x + line.x * part, y: from.y + line.y * part }
}

/** Whether a ball can roll straight from one spot to another, past all but these. */
function isOpen(balls: EightBall['balls'], from: Spot, to: Spot, except: readonly number[]): boolean {
  const line = minus(to, from)
  const distance = length(line)
  return balls.every((ball, at) => {
    if (!ball || except.includes(at)) return true
    const off = minus(ball, from)
    const along = Math.max(0, Math.min((off.x * line.x + off.y * line.y) / distance, distance))
    return length(minus(off, { x: (line.x / distance) * along, y: (line.y / distance) * along })) >= 2
  })
}

/** Each ball that might go straight into a pocket. */
function chances({ balls, isFree }: EightBall, targets: readonly number[]): Chance[] {
  return targets.flatMap((target) =>
    pockets.flatMap((pocket) => {
      const ball = balls[target]!
      const to = towards(ball, pocket, -2)
      const behind = towards(ball, pocket, -9)
      const from = isFree && isFreeSpot(balls, behind) ? behind : balls[WHITE]!
      const [line, wanted] = [minus(to, from), minus(pocket, ball)]
      const fullness = (line.x * wanted.x + line.y * wanted.y) / length(line) / length(wanted)
      const isPossible =
        fullness > 0.3 && isOpen(balls, from, to, [WHITE, target]) && isOpen(balls, ball, pocket, [WHITE, target])
      const distance = length(line) + length(wanted) / fullness
      return isPossible ? [{ from, to, ease: fullness / distance, distance }] : []
    }),
  )
}
