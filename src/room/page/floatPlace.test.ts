import { expect, test } from 'vitest'
import { rested, restored, stored } from './floatPlace'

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
])('let go at %o, the window comes to rest at %o', (from, to) => expect(rested(from, phone)).toEqual(to))

test.each([
  [null, { x: 269, y: 360 }],
  ['12.5,300', { x: 12.5, y: 300 }],
  ['12.5', { x: 269, y: 360 }],
  ['left,300', { x: 269, y: 360 }],
  ['900.0,300.0', { x: 283, y: 300 }], // kept on a wider screen
])('%s brings it back to %o', (text, place) => expect(restored(text, phone)).toEqual(place))

test('its place is kept as a text', () => expect(stored({ x: 14, y: 301.5 })).toBe('14.0,301.5'))
