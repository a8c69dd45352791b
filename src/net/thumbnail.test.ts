/*
 * Checks which size a picture is asked for in, and how many pixels the answer may then have.
 */
import { expect, test } from 'vitest'
import { type Fit, mostPixelsAt, thumbnailUrl } from './thumbnail'

const PICTURE = 'https://cdn.example/a.jpg'

// On a screen that is 375 wide.
test.each<[number | undefined, number | undefined, Fit | undefined, string]>([
  [5, 5, undefined, '40x40'],
  [9, 10, undefined, '40x40'],
  [30, 30, undefined, '80x80'],
  [40, 40, undefined, '160x160'],
  [40, undefined, undefined, '160x'],
  [139, 140, undefined, '280x440'],
  [300, 374.5, undefined, '750x750'],
  [375, 400.2, undefined, '750x801'],
  [100, 40, 'fit-width', '280x'],
  [40, 40, 'fit-height', 'x160'],
  [Number.POSITIVE_INFINITY, 40, undefined, 'x160'],
  [undefined, undefined, undefined, 'x'],
])('a box of %s x %s (%s) asks for %s', (width, height, fit, size) => {
  // The rungs below 375 include 20, 40, 80, 140, 220 and 300. The next larger one is taken and
  // doubled: 139 gives 280, but 140 gives 440. From 375 on the size itself is doubled.
  expect(thumbnailUrl(PICTURE, width, height, fit)).toBe(`${PICTURE}?imageMogr2/thumbnail/${size}`)
})

// 160x160 times 16 is 409,600, which is raised to the least limit of 1,000,000. With a width of
// 750 alone, the height counts as 750 too: 9,000,000.
test.each([
  [thumbnailUrl(PICTURE, 40, 40), 20_000 * 20_000, false],
  [thumbnailUrl(PICTURE, 40, 40), 1000 * 1000, true],
  [thumbnailUrl(PICTURE, 300), 750 * 7500, true], // a long screenshot
  [PICTURE, 4000 * 12_000, true], // a whole photo
  [PICTURE, 20_000 * 20_000, false],
])('%s may have %s pixels: %s', (address, pixels, isDrawn) => {
  expect(pixels <= mostPixelsAt(address)).toBe(isDrawn)
})
