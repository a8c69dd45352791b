/*
 * Closes the date sheet with birthdays on both sides of the limit: calendar years alone decide, so
 * 31 December passes and the next day yields undefined.
 */
import { expect, test } from 'vitest'
import { layers } from '../core/layers'
import { askBirthday } from './askBirthday'

const thisYear = new Date().getFullYear()

test.each([
  ['born on the last day of the year 18 years back', thisYear - 18, true],
  ['born a day later', thisYear - 17, false],
])('who was %s: %s, %s', async (_, year, isTaken) => {
  const birthday = isTaken ? new Date(year, 11, 31) : new Date(year, 0, 1)
  const asked = askBirthday(new Date(1995, 0, 1))
  layers.value.at(-1)!.close(birthday)
  expect(await asked).toEqual(isTaken ? birthday : undefined)
})
