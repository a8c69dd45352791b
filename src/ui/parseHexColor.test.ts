/*
 * Pins down that alpha moves from the front to the back and that malformed text gives null.
 */
import { expect, test } from 'vitest'
import { parseHexColor } from './parseHexColor'

test.each([
  ['#FF7300', '#FF7300ff'],
  ['80FF7300', '#FF730080'],
  ['#80ff7300', '#ff730080'],
  ['#F730', null],
  ['FF73G0', null],
  ['##FF7300', null],
  ['', null],
])('%j is the colour %s', (text, color) => {
  expect(parseHexColor(text)).toBe(color)
})
