/*
 * Gives `averageColor` flat lists of four numbers per pixel and checks which pixels count and how
 * far the result is darkened.
 */
import { expect, test } from 'vitest'
import { averageColor } from './coverColors'

const RED = [255, 0, 0, 255]
const GREY = [120, 125, 130, 255]
/**
 * Just past the limits: 14 is below 15, and 241 above 240.
 */
const [BLACK, WHITE] = [
  [3, 9, 14, 255],
  [250, 241, 255, 255],
]

test.each([
  [RED, 'rgb(51 0 0)'],
  [[...RED, ...GREY, ...WHITE, ...BLACK], 'rgb(51 0 0)'],
  [[...RED, 0, 0, 255, 255], 'rgb(51 0 51)'],
  [[...GREY, ...WHITE, ...BLACK], null],
  [[], null],
])('%j has the colour %s', (pixels, color) => expect(averageColor(pixels)).toBe(color))
