/*
 * Makes birthdays at midnight in one time zone and reads them in another, by switching `TZ`
 * between the two steps.
 */
import { expect, test, vi } from 'vitest'
import { birthDateOf } from './birthDateOf'
import { calculateAge } from './calculateAge'
import { constellationOf } from './constellation'

test.each([
  ['Asia/Shanghai', 'Asia/Shanghai'],
  ['Asia/Shanghai', 'Europe/London'],
  ['Asia/Tokyo', 'America/Los_Angeles'],
  ['America/Los_Angeles', 'Asia/Tokyo'],
  ['Pacific/Pago_Pago', 'Asia/Shanghai'],
  ['Pacific/Majuro', 'Asia/Shanghai'], // 12 hours ahead
  ['Pacific/Tongatapu', 'Pacific/Tongatapu'], // 13 hours ahead
])('who was born on 21 May in %s was born on that day for somebody in %s', (home, reader) => {
  vi.stubEnv('TZ', home)
  const [may, newYear] = [new Date(1998, 4, 21).getTime(), new Date(1998, 0, 1).getTime()]
  vi.stubEnv('TZ', reader)
  const date = birthDateOf(may)!
  expect([date.getFullYear(), date.getMonth() + 1, date.getDate()]).toEqual([1998, 5, 21])
  // Both dates sit on an edge: one day earlier, 21 May would fall under the sign before, and 1
  // January 1998 would be in 1997 and add a year to the age.
  expect([constellationOf(may)?.name, calculateAge(newYear)]).toEqual(['双子座', new Date().getFullYear() - 1998])
  vi.unstubAllEnvs()
})
