/*
 * Checks under fake time how lifecycle states pair up into `app_start` and `app_end`.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { trackedEvents } from '../core/tracking'
import { currentLifecycleState, trackAppStartAndEnd } from './lifecycle'

test('each stay in the app is told once, with its length; another window ends none', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  onTestFinished(trackAppStartAndEnd())
  const told = () => trackedEvents.value.map(({ name, properties }) => [name, properties.duration]).toReversed()
  // Resumed at 0 s, inactive at 2, paused at 6: one stay of 6. `detached` then finds no stay open.
  for (const state of ['resumed', 'inactive', 'resumed', 'paused', 'detached', 'resumed'] as const) {
    currentLifecycleState.value = state
    vi.advanceTimersByTime(2000)
  }
  expect(told()).toEqual([
    ['app_start', undefined],
    ['app_end', 6],
    ['app_start', undefined],
  ])
})
