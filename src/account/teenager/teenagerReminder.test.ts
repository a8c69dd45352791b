/*
 * Checks when the weekly reminder of the child lock is due. The tests sign in to a test cloud and
 * decide themselves when the config and the end of `postLogin` arrive, because `prepare` reads the
 * config only after that promise.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { LocalStore } from '../../core/LocalStore'
import { nowInSeconds } from '../../core/UserStore'
import { MyConfigModel } from '../../models/session'
import { teenagerReminder } from './teenagerReminder'

test('who is locked already is told of no lock', async () => {
  const { user, signIn } = await startTestCloud()
  LocalStore.put('teen_mode_accounts', [(await signIn()).id])
  user.myConfig.showMeanwhile(MyConfigModel.of({}))
  user.session!.postLogin.complete()
  expect(await teenagerReminder.prepare()).toBeNull()
})

// `{}` stands for a known account without a real name, null for a config that has not come: the
// first is due, the second is not.
test.each([
  ['never reminded', null, {}, true],
  ['reminded eight days ago', 8, {}, true],
  ['reminded six days ago', 6, {}, false],
  ['known by the real name', null, { finishRealname: 1 }, false],
  ['nothing known of the account', null, null, false],
])('%s', async (_, days, config, isDue) => {
  const { user, signIn } = await startTestCloud()
  await signIn()
  // Stored in seconds. Eight days lie beyond the limit of seven, six do not.
  if (days) LocalStore.put('teenager_mode_dialog_last_show_time', nowInSeconds() - days * 24 * 3600)
  const preparing = teenagerReminder.prepare()
  user.myConfig.showMeanwhile(config && MyConfigModel.of(config)) // comes with the login's other news
  user.session!.postLogin.complete()
  expect((await preparing) !== null).toBe(isDue)
})
