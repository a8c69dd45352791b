import { onTestFinished } from 'vitest'

/** Gives a function that says whether so much time has passed since. On a busy machine it passes as slowly as for the app. */
export function startLimit(ms: number): () => boolean {
  let isOver = false
  const timer = setTimeout(() => (isOver = true), ms)
  onTestFinished(() => clearTimeout(timer))
  return () => isOver
}
