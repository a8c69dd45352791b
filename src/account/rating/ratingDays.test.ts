/*
 * Checks the daily and weekly limits by walking a faked clock through lists of days. Each test
 * starts with empty storage, so no count carries over from the one before.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setStorage } from '../../core/LocalStore'
import { MemoryBox } from '../../platform/KeyValueBox'
import { canShowRatingPrompt, recordRatingPromptShown } from './ratingDays'

beforeEach(() => {
  setStorage(new MemoryBox())
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/** The days on which someone who gives cause every evening is asked. 2 March 2026 is a Monday. */
function daysAsked(days: readonly string[]): string[] {
  return days.filter((day) => {
    // Without a zone the text is read as local time, so the result does not hang on where the test
    // runs.
    vi.setSystemTime(new Date(`${day}T21:00:00`))
    const isAsked = canShowRatingPrompt()
    if (isAsked) recordRatingPromptShown()
    return isAsked
  })
}

// In the last case three prompts fall on 26 to 28 February. Sunday 1 March is still in that week
// and gets none; Monday the 2nd starts a new count.
test.each([
  ['once a day', ['2026-03-02', '2026-03-02'], ['2026-03-02']],
  [
    'three times a week, and again from Monday',
    ['2026-03-02', '2026-03-04', '2026-03-06', '2026-03-07', '2026-03-08', '2026-03-09'],
    ['2026-03-02', '2026-03-04', '2026-03-06', '2026-03-09'],
  ],
  [
    'a Sunday belongs to the week before it, also over the end of a month',
    ['2026-02-26', '2026-02-27', '2026-02-28', '2026-03-01', '2026-03-02'],
    ['2026-02-26', '2026-02-27', '2026-02-28', '2026-03-02'],
  ],
])('%s', (_, days, asked) => {
  expect(daysAsked(days)).toEqual(asked)
})
