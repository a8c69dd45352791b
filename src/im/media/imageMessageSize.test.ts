/*
 * Checks how photos are fitted: 100 × 500 first shrinks to 32 × 160, then grows to 40 × 200
 * because no side may stay below 40.
 */
import { expect, test } from 'vitest'
import { imageMessageSize } from './imageMessageSize'

test.each([
  [1000, 500, 160, 80],
  [500, 1000, 80, 160],
  [120, 90, 120, 90],
  [100, 500, 40, 200],
  [1, 90_000, 40, 240],
  [3000, 100, 240, 40],
  [20, 20, 40, 40],
])('a photo of %i × %i is shown in %i × %i', (width, height, shownWidth, shownHeight) => {
  expect(imageMessageSize({ width, height })).toEqual({ width: shownWidth, height: shownHeight })
})
