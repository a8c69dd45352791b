/*
 * Checks `moveItem` forwards, backwards, between neighbours and with both places the same.
 */
import { expect, test } from 'vitest'
import { moveItem } from './moveItem'

test.each([
  [0, 3, 'BCDA'],
  [3, 0, 'DABC'],
  [1, 2, 'ACBD'],
  [2, 2, 'ABCD'],
])('what stood at %i ends at %i', (from, to, order) => {
  expect(moveItem([...'ABCD'], from, to).join('')).toBe(order)
})
