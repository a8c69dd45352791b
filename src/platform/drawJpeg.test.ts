/*
 * Checks `sizeWithin` for an edge of 720: 1080 × 8000 is long, so min(720 / 1080, 7200 / 8000)
 * scales it to 720 × 5333.
 */
import { expect, test } from 'vitest'
import { sizeWithin } from './drawJpeg'

test.each([
  [4000, 3000, 720, 540],
  [300, 200, 300, 200],
  [1080, 8000, 720, 5333],
  [9000, 600, 7200, 480],
  [1, 90_000, 0, 7200],
])('a picture of %i × %i fits as one of %i × %i', (width, height, shownWidth, shownHeight) => {
  const size = sizeWithin({ width, height }, 720)
  expect([Math.round(size.width), Math.round(size.height)]).toEqual([shownWidth, shownHeight])
})
