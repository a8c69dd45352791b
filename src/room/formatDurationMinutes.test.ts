/*
 * Checks the borders at 60 and 1440 minutes, that zero parts vanish unless nothing else is left,
 * and the spaced form.
 */
import { expect, test } from 'vitest'
import { formatDurationMinutes } from './formatDurationMinutes'

test.each([
  [0, '0分钟'],
  [59, '59分钟'],
  [60, '1小时'],
  [61, '1小时1分钟'],
  [1440, '1天'],
  [1441, '1天1分钟'],
  [1500, '1天1小时'],
  [1501, '1天1小时1分钟'],
])('%d minutes read %s', (minutes, text) => expect(formatDurationMinutes(minutes)).toBe(text))

test('a blank may part numbers from units', () => expect(formatDurationMinutes(10080, true)).toBe('7 天'))
