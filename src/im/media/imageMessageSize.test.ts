import { expect, test } from 'vitest'
import { imageMessageSize } from './imageMessageSize'

test.each([
  [1000, 500, 160, 80],
  [500, 1000, 80, 160],
  [120, 90, 120, 90],
  [100, 1000, 40, 400],
  [3000, 100, 1200, 40],
  [20, 20, 40, 40],
])('a photo of %i × %i is shown in %i × %i', (width, height, shownWidth, shownHeight) => {
  expect(imageMessageSize({ width, height })).toEqual({ width: shownWidth, height: shownHeight })
})
