import { cubicBezier } from './cubicBezier'

// How the flame of a balloon burns while that rises and sinks.

/** The easing of a balloon on its way up, or down. */
export const FLOAT_EASING = [0.455, 0.03, 0.515, 0.955] as const

const STEPS = 40
const drift = cubicBezier(...FLOAT_EASING)
const catching = cubicBezier(0.215, 0.61, 0.355, 1)
const calming = cubicBezier(0, 0, 0.58, 1)

/** The brightness of a flame that has just been lit: it trembles on its way from `before` to `goal`. */
function flicker(progress: number, goal: number, before: number): number {
  if (goal <= 0 && before <= 0) return 0
  const tremble = 0.28 * calming(1 - progress)
  const base = before + (goal - before) * catching(progress)
  const value = base * (1 + Math.sin(5 * Math.PI * progress) * tremble)
  return Math.min(Math.max(value, Math.min(before, goal) * (1 - tremble)), Math.max(before, goal))
}

/** It burns for the first half of each rise, and is lit again shortly before. `progress` goes from 0 to 1. */
function flameAt(progress: number, isRising: boolean, before: number): number {
  if (isRising) {
    if (progress <= 0.15) return flicker(progress / 0.15, 1, before)
    return progress <= 0.5 ? 1 : 2 * (1 - progress)
  }
  const lit = Math.max(0, (progress - 0.8) / 0.2)
  return lit <= 0.15 ? flicker(lit / 0.15, lit, before) : lit
}

/** The opacity of the flame on the way up and down, or down and up, in even steps. */
function burn(risesFirst: boolean): readonly number[] {
  const flames: number[] = []
  for (const isRising of [risesFirst, !risesFirst]) {
    for (let step = 0; step < STEPS; step++) flames.push(flameAt(drift(step / STEPS), isRising, flames.at(-1) ?? 0))
  }
  return [...flames, flames[0]!]
}

const flames = { up: burn(true), down: burn(false) }

/** The flame of a balloon that sets out in this direction, in degrees, 0 being straight up. */
export const flameOf = (angle: number) => (Math.cos((angle * Math.PI) / 180) >= 0 ? flames.up : flames.down)
