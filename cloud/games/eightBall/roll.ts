import { clamp } from '../../../src/core/clamp'

// How balls roll, push each other and fall. The unit of length is the radius of a ball, that of time a second.

/** A place on the table. */
export interface Spot {
  readonly x: number
  readonly y: number
}

/** A straight stretch: when and where it begins, and the speed there. */
type Leg = readonly [at: number, x: number, y: number, dx: number, dy: number]

export interface Run {
  /** The stretches that each ball rolls, from one push to the next. None: it lies still. */
  legs: readonly (readonly Leg[])[]
  /** Where they lie in the end; null: in a pocket. */
  balls: readonly (Spot | null)[]
  /** Balls that fell into pockets, in their order. */
  fell: readonly number[]
  /** What the white ball touched first. */
  firstHit: number | null
  seconds: number
}

export const [WIDTH, HEIGHT] = [44, 22]
/** As wide as the holes are: a ball whose middle is above one falls. */
export const HOLE = 1.9

/** How far cushions end before a pocket. */
const [CORNER, SIDE] = [2.9, 2.3]
export const pockets: readonly Spot[] = [0, WIDTH / 2, WIDTH].flatMap((x) => {
  const out = x === WIDTH / 2 ? 1 : 0.5
  const at = x === 0 ? -out : x === WIDTH ? WIDTH + out : x
  return [-out, HEIGHT + out].map((y) => ({ x: at, y }))
})

/** The cushions, from one pocket to the next. Balls spring from their ends as well. */
export const cushions: readonly (readonly [from: Spot, to: Spot])[] = [
  ...[0, HEIGHT].flatMap((y) => [
    [
      { x: CORNER, y },
      { x: WIDTH / 2 - SIDE, y },
    ] as const,
    [
      { x: WIDTH / 2 + SIDE, y },
      { x: WIDTH - CORNER, y },
    ] as const,
  ]),
  ...[0, WIDTH].map(
    (x) =>
      [
        { x, y: CORNER },
        { x, y: HEIGHT - CORNER },
      ] as const,
  ),
]

/** What the cloth takes from the speed in a second. */
const DRAG = 11
const [BALL_SPRING, CUSHION_SPRING] = [0.97, 0.8]
/** How far the fastest ball moves in one step of the calculation: the less, the truer the angles. */
const STEP = 0.04
const MAX_STEP_SECONDS = 0.02

interface Rolling {
  x: number
  y: number
  dx: number
  dy: number
  isGone: boolean
  legs: Leg[]
}

const rounded = (value: number, digits = 2) => Number(value.toFixed(digits))

/** Rolls the white ball off, and everything that it touches, until all lie still. */
export function roll(spots: readonly (Spot | null)[], dx: number, dy: number): Run {
  const balls = spots.map((spot): Rolling => ({ x: 0, y: 0, ...spot, dx: 0, dy: 0, isGone: !spot, legs: [] }))
  const fell: number[] = []
  let firstHit: number | null = null
  let now = 0

  const push = (ball: Rolling, byX: number, byY: number) => {
    ball.dx += byX
    ball.dy += byY
    const leg: Leg = [rounded(now, 3), rounded(ball.x), rounded(ball.y), rounded(ball.dx), rounded(ball.dy)]
    if (ball.legs.at(-1)?.[0] === leg[0]) ball.legs.pop()
    ball.legs.push(leg)
  }
  /** Both have the same weight: they exchange what lies in the line between them. */
  const meet = (one: Rolling, other: Rolling) => {
    const [x, y] = [other.x - one.x, other.y - one.y]
    const away = x * x + y * y
    if (away >= 4 || away === 0) return false
    const towards = ((one.dx - other.dx) * x + (one.dy - other.dy) * y) / away
    if (towards <= 0) return false
    const part = (towards * (1 + BALL_SPRING)) / 2
    push(one, -part * x, -part * y)
    push(other, part * x, part * y)
    return true
  }
  const bounce = (ball: Rolling) => {
    for (const [from, to] of cushions) {
      const [x, y] = [ball.x - clamp(ball.x, from.x, to.x), ball.y - clamp(ball.y, from.y, to.y)]
      const away = x * x + y * y
      const towards = -(ball.dx * x + ball.dy * y) / away
      if (away < 1 && towards > 0) push(ball, towards * (1 + CUSHION_SPRING) * x, towards * (1 + CUSHION_SPRING) * y)
    }
  }

  push(balls[0]!, dx, dy)
  for (;;) {
    const moving = balls.filter((ball) => !ball.isGone && (ball.dx || ball.dy))
    if (moving.length === 0) break
    const fastest = Math.max(...moving.map((ball) => Math.hypot(ball.dx, ball.dy)))
    const step = Math.min(STEP / fastest, MAX_STEP_SECONDS)
    now += step
    for (const ball of moving) {
      const speed = Math.hypot(ball.dx, ball.dy)
      const kept = Math.max(0, 1 - (DRAG * step) / speed)
      ball.x += (ball.dx * step * (1 + kept)) / 2
      ball.y += (ball.dy * step * (1 + kept)) / 2
      ball.dx *= kept
      ball.dy *= kept
    }
    for (const ball of moving) {
      for (const other of balls)
        if (ball !== other && !other.isGone && meet(ball, other) && ball === balls[0]) firstHit ??= balls.indexOf(other)
      if (isOnTable(ball, 1)) continue
      bounce(ball)
      const hole = pockets.find(({ x, y }) => Math.hypot(ball.x - x, ball.y - y) < HOLE)
      if (!hole && isOnTable(ball, 0)) continue
      ball.isGone = true
      fell.push(balls.indexOf(ball))
      push(ball, -ball.dx, -ball.dy)
    }
  }
  return {
    legs: balls.map((ball) => ball.legs),
    balls: balls.map(({ isGone, x, y }) => (isGone ? null : { x: rounded(x, 3), y: rounded(y, 3) })),
    fell,
    firstHit,
    seconds: now,
  }
}

/** Whether a ball's middle is at least so far from the edges. */
export const isOnTable = ({ x, y }: Spot, away: number) =>
  x >= away && x <= WIDTH - away && y >= away && y <= HEIGHT - away

/** Where a ball is after so many seconds. */
export function whereAt(legs: readonly Leg[], seconds: number): Spot {
  const leg = legs.findLast(([at]) => at <= seconds) ?? legs[0]!
  const [at, x, y, dx, dy] = leg
  const speed = Math.hypot(dx, dy)
  const rolled = clamp(seconds - at, 0, speed / DRAG)
  const distance = rolled - (DRAG * rolled * rolled) / 2 / (speed || 1)
  return { x: x + dx * distance, y: y + dy * distance }
}
