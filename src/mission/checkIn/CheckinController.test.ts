/*
 * Runs `CheckinController` against a test cloud, to see that its week catches up with a check-in
 * made elsewhere, be it while the page was hidden or before it opened.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { reactive } from '../../core/reactive'
import { openSeenWhile, shareChanges } from '../../core/upToDate'
import { checkIn, fetchCheckinInfo } from '../missionApi'
import { CheckinController } from './CheckinController'

test('who checks in elsewhere finds the week as it is when they come back, and the other tabs ask for the balance', async () => {
  const { signIn, user } = await startTestCloud()
  await signIn()
  const told: string[] = []
  // Notes what would be told to other tabs, and hears nothing from them.
  shareChanges({ tell: (kind) => void told.push(kind), listen() {} })
  const isSeen = reactive(true)
  const week = user.session!.keep(openSeenWhile(isSeen, () => new CheckinController()))
  // The week has to be loaded before it is hidden, or the later `true` could come from the first
  // load.
  await expect.poll(() => week.info.value?.todayFinished).toBe(false)

  isSeen.value = false
  expect(await user.session!.keep(new CheckinController()).checkIn()).toBeGreaterThan(0)
  isSeen.value = true
  await expect.poll(() => week.info.value?.todayFinished).toBe(true)
  // The check-in shares the balance once, and coming back into view shares nothing.
  expect(told).toEqual(['balance'])
})

test('what the dialog was handed shows only until the server has answered', async () => {
  const { signIn, user } = await startTestCloud()
  await signIn()
  const { data: known } = await fetchCheckinInfo()
  await checkIn() // in the mission centre, before the dialog had its turn
  const week = user.session!.keep(new CheckinController(known))
  // Looked at before anything is awaited, so the old week handed over is still there.
  expect(week.info.value?.todayFinished).toBe(false)
  await expect.poll(() => week.info.value?.todayFinished).toBe(true)
})
