/*
 * Checks the arithmetic of the float window's place with plain numbers, without a DOM. The cases
 * cover coming to rest at a side, reading and writing the stored text, staying in sight, and
 * making way for a field.
 */
import { expect, test } from 'vitest'
import { placeAtNearerSide, placeBesideField, readPlace, visiblePlace, writePlace } from './floatPlace'

/**
 * On this phone the top may lie between 20 + 14 = 34 and 812 - 92 - 64 - 14 = 642.
 */
const phone = { width: 375, height: 812, topInset: 20, bottomInset: 0 }

test.each([
  [
    { x: 100, y: 300 },
    { x: 14, y: 300 },
  ],
  [
    { x: 141.5, y: 300 },
    { x: 273, y: 300 },
  ], // just as far from both sides
  [
    { x: 300, y: 2 },
    { x: 273, y: 34 },
  ],
  [
    { x: 300, y: 790 },
    { x: 273, y: 642 },
  ],
])('let go at %o, the window comes to rest at %o', (from, to) => expect(placeAtNearerSide(from, phone)).toEqual(to))

// Unless both halves are numbers, the default counts: x = 375 - 92 - 14 = 269, y = min(360, 420) =
// 360.
test.each([
  [null, { x: 269, y: 360 }],
  ['12.5,300', { x: 12.5, y: 300 }],
  ['12.5', { x: 269, y: 360 }],
  ['left,300', { x: 269, y: 360 }],
])('%s brings it back to %o', (text, place) => expect(readPlace(text, phone)).toEqual(place))

// Here the buttons decide: min(238, 568 - 300 - 92) = 176.
test('on a short phone it starts above the buttons of the home tab', () =>
  expect(readPlace(null, { ...phone, width: 320, height: 568 })).toEqual({ x: 214, y: 176 }))

test('its place is kept as a text', () => expect(writePlace({ x: 14, y: 301.5 })).toBe('14.0,301.5'))

test('it keeps off the row to write in, and in sight on a smaller screen', () => {
  expect(visiblePlace({ x: 269, y: 360 }, { ...phone, height: 500 })).toEqual({ x: 269, y: 330 })
  expect(visiblePlace({ x: 900, y: 360 }, phone)).toEqual({ x: 283, y: 360 })
})

// Below means 238 + 8 = 246. At a height of 300 the top may reach only 130, so 190 - 8 - 92 = 90
// is taken.
test.each([
  ['below', { top: 190, bottom: 238 }, 568, 246],
  ['above, where a keyboard stands', { top: 190, bottom: 238 }, 300, 90],
  ['nowhere else, without free space', { top: 40, bottom: 280 }, 300, 176],
  ['nowhere else, where it covers nothing', { top: 300, bottom: 340 }, 568, 176],
])('it makes way for a field that one writes in: %s', (_, field, height, y) =>
  expect(placeBesideField({ x: 214, y: 176 }, field, { ...phone, width: 320, height })).toEqual({ x: 214, y }),
)
