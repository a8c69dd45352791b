/*
 * Checks where a start ends for a signed-in account, by store channel, mainland flag and child
 * lock. The lock becomes known only after the main page has opened, so the redirect has to wait
 * before it decides.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { routes } from '../app/routes'
import { loadDistributionChannel } from '../core/device'
import { clearStackTo, currentRoute, installRoutes } from '../core/navigation'
import { remoteFlags } from '../core/remoteFlags'
import { MyConfigModel } from '../models/session'
import { redirectToTeenagerModeIfOn } from './signedIn'

test.each([
  ['official', false, 1, '/teenagerMode'],
  ['google', true, 1, '/teenagerMode'],
  ['google', false, 1, '/main'],
  ['official', false, 0, '/main'],
])('through %s, in China: %s, child lock %i: the start ends on %s', async (channel, isInChina, teenMode, page) => {
  const { user, signIn } = await startTestCloud()
  await signIn()
  await loadDistributionChannel({ getChannel: async () => channel } as never)
  remoteFlags.in_china_mainland.value = isInChina
  installRoutes(routes)
  void clearStackTo('/main')
  // Not awaited here: it waits for `postLogin`, which is completed only further down.
  const redirecting = redirectToTeenagerModeIfOn()
  user.myConfig.value = MyConfigModel.of({ teenMode }) // comes after the main page has opened
  // Even in the rows with lock 1 the main page still stands, because the redirect waits for
  // `postLogin` and not for the settings.
  expect(currentRoute()).toBe('/main')
  user.session!.postLogin.complete()
  await redirecting
  expect(currentRoute()).toBe(page)
})
