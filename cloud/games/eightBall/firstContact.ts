/*
 * Looks along a straight line from white and finds where it would first touch a cushion or another
 * ball. The distance to the nearest cushion comes first, and each ball that is met sooner shortens
 * it. Pockets and the gaps in the cushions play no part.
 */
import { type EightBall, WHITE } from './balls'
import { HEIGHT, type Spot, WIDTH } from './roll'

export interface Contact {
  /** Where white is then. */
  at: Spot
  /** Null: a cushion. */
  ball: number | null
}

/** What the white ball meets first when it rolls in a direction. */
export function firstContact(balls: EightBall['balls'], from: Spot, angle: number): Contact {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)]
  const distanceTo = (at: number, speed: number, end: number) =>
    speed === 0 ? Infinity : (speed > 0 ? end - 1 - at : 1 - at) / speed
  let distance = Math.min(distanceTo(from.x, dx, WIDTH), distanceTo(from.y, dy, HEIGHT))
  let met: number | null = null
  for (const [number, ball] of balls.entries()) {
    if (!ball || number === WHITE) continue
    const [x, y] = [ball.x - from.x, ball.y - from.y]
    const along = x * dx + y * dy
    const beside = x * dy - y * dx
    if (along <= 0 || Math.abs(beside) >= 2) continue
    // The middles are 2 apart when balls touch: one lying 10 straight ahead is met after 8.
    const touches = along - Math.sqrt(4 - beside * beside)
    if (touches >= distance) continue
    distance = touches
    met = number
  }
  return { at: { x: from.x + dx * distance, y: from.y + dy * distance }, ball: met }
}
