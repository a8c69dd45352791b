/*
 * Checks `dashesIn` for no width, one dash, two whole dashes, and a row with cut ends.
 */
import { expect, test } from 'vitest'
import { dashesIn } from './DashedLine'

test.each([
  [0, []],
  [4, [[0, 4]]],
  [
    10,
    [
      [0, 4],
      [6, 10],
    ],
  ],
  [
    20,
    [
      [0, 3],
      [5, 9],
      [11, 15],
      [17, 20],
    ],
  ],
])('a line of %i', (width, dashes) => {
  expect(dashesIn(width)).toEqual(dashes)
})
