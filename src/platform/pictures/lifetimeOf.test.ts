/*
 * Checks which rule wins: `no-store`, `no-cache` or a failed status gives 0 even beside a
 * `max-age`, and a missing header gives a week.
 */
import { expect, test } from 'vitest'
import { lifetimeOf } from './lifetimeOf'

const DAY_MS = 24 * 3600 * 1000

test.each([
  ['public, max-age=86400, immutable', 200, DAY_MS],
  [undefined, 200, 7 * DAY_MS],
  ['private, no-store', 200, 0],
  ['no-cache, max-age=86400', 200, 0],
  ['max-age=86400', 404, 0],
])('an answer with "%s" and status %i is kept for %i ms', (control, status, kept) => {
  const headers: HeadersInit = control ? { 'Cache-Control': control } : {}
  expect(lifetimeOf(new Response('', { status, headers }))).toBe(kept)
})
