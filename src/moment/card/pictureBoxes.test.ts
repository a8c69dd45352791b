/*
 * Checks the boxes that pictures get alone and in a row, including pictures with a side of zero.
 */
import { expect, test } from 'vitest'
import { MomentImageModel } from '../../models/moment'
import { rowPictureBox, singlePictureBox } from './pictureBoxes'

test.each([
  [4000, 1000, 320, 100],
  [1000, 4000, 100, 320],
  [1200, 800, 320, 213],
  [600, 800, 240, 320],
  [0, 500, 100, 100],
])('alone, a picture of %i × %i stands in %i × %i', (width, height, ...box) => {
  const shown = singlePictureBox(MomentImageModel.of({ width, height }))
  expect([shown.width, shown.height].map(Math.round)).toEqual(box)
})

// 1200 × 1000 has a ratio of 1.2, so 160 × 1.2 = 192. A single zero still gives a ratio, 0 or
// Infinity, hence the narrowest or widest box; only 0 × 0 becomes a square.
test.each([
  [3000, 2000, 220],
  [800, 2000, 72],
  [1200, 1000, 192],
  [0, 500, 72],
  [500, 0, 220],
  [0, 0, 160],
])('in a row, a picture of %i × %i is %i wide', (width, height, shown) => {
  expect(rowPictureBox(MomentImageModel.of({ width, height })).width).toBe(shown)
})
