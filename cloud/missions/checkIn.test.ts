/*
 * Runs the client's check-in calls against a test cloud to show that a full week of seven days
 * starts the ticks over without resetting the streak.
 */
import { expect, test } from 'vitest'
import { checkinDayState } from '../../src/mission/checkIn/checkinDays'
import { checkIn, fetchCheckinInfo } from '../../src/mission/missionApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { dayOf } from '../time'

test('a new week begins with empty ticks, and the days in a row go on', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  // Seven days up to yesterday keep the streak alive, and 7 % 7 = 0 makes today the first tick
  // again.
  world.step(() => world.checkIns.put(me.id, { day: dayOf() - 1, streak: 7 }))
  const shown = async () => {
    const info = (await fetchCheckinInfo()).data!
    return [info.continuousDays, ...[1, 2, 7].map((day) => checkinDayState(info, day))]
  }
  expect(await shown()).toEqual([7, 'today', 'unsigned', 'unsigned'])
  await checkIn()
  expect(await shown()).toEqual([8, 'signed', 'unsigned', 'unsigned'])
})
