/*
 * Tests the binding of a phone number against a test cloud: in the dialog, over the pages and by a
 * direct call. These tests begin with start, which leaves a signed-in account without a number on
 * the main page, and they compare what the cloud has stored with what the app shows. The tables
 * for masking and grouping numbers need no cloud.
 */
import { expect, test } from 'vitest'
import { EVERYONES_CODE } from '../../../cloud/people/account'
import { numbersToTry } from '../../../cloud/people/seededPeople'
import { installPages } from '../../../testing/installPages'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { clearStackTo, navigateTo } from '../../core/navigation'
import { refreshMyConfig } from '../ownUser'
import { groupPhoneNumber, maskPhoneNumber } from '../signIn/phoneNumber'
import type { VerifyCodeController } from '../signIn/VerifyCodeController'
import { bindPhone, openPhoneBinding } from './bindPhone'
import type { PhoneBindController } from './PhoneBindController'
import { showPhoneBindDialog } from './showPhoneBindDialog'

const NUMBER = '13700000000'

/** Someone who came without a phone number, on the main page. */
async function start(options?: { timeout: number }) {
  const cloud = await startTestCloud(options)
  const me = await cloud.signIn()
  // The number is emptied in the cloud behind the app's back, so the settings have to be fetched
  // again before the test begins.
  cloud.world.step(() => cloud.world.people.change(me.id, { phone: '' }))
  await refreshMyConfig()
  installPages()
  void clearStackTo('/main')
  return { ...cloud, phone: () => cloud.world.people.get(me.id)!.phone }
}

/**
 * Waits for the topmost layer to be ready and gives its controller. The type is not checked, so
 * the caller has to name the one that is really on top.
 */
const front = async <C>() => (await layers.peek().at(-1)!.slot.ready) as C

test('the dialog binds once, however often it is tapped, and stays when the server refuses', async () => {
  const { phone, user } = await start()
  const answer = showPhoneBindDialog()
  const binding = await front<PhoneBindController>()
  binding.phoneField.value = ` ${numbersToTry.livedIn} `
  binding.codeField.value = '  '
  expect(binding.submit.value).toBeNull()
  binding.codeField.value = EVERYONES_CODE
  // Kept in a variable, because the computed value turns null as soon as a binding runs.
  const submit = binding.submit.value!
  void submit()
  // This holds without waiting, since bind sets its flag before its first await.
  expect(binding.submit.value).toBeNull()
  // The tap comes back with the refusal, and the dialog must still be open then.
  await expect.poll(() => binding.submit.value).not.toBeNull()
  expect(routeHistory()).toEqual(['/main', 'phone_bind_dialog'])

  binding.phoneField.value = ` ${NUMBER} `
  void submit()
  expect(await answer).toBe(true)
  expect([phone(), user.myConfig.value?.phoneNumber]).toEqual([NUMBER, NUMBER])
})

test('over the pages, the person comes back to the safety settings, which know the number', async () => {
  const { phone, user } = await start()
  void navigateTo('/safeSetting')
  // Not awaited here, as it resolves only on the way back. The page for the code is then opened
  // directly, without going through the page for the number.
  const back = openPhoneBinding()
  void navigateTo('/verifyCode', { arguments: { phoneNumber: NUMBER, routeType: 'bind' } })
  const verify = await front<VerifyCodeController>()
  verify.code.value = EVERYONES_CODE
  void verify.submit()
  // The second call stands for a double tap, which must lead to the same end as a single one.
  void verify.submit()
  await back
  expect(routeHistory()).toEqual(['/main', '/safeSetting'])
  expect([phone(), user.myConfig.value?.phoneNumber]).toEqual([NUMBER, NUMBER])
})

test('a code that got no answer goes out again by itself, once the server can be reached', async () => {
  const { phone, lose } = await start({ timeout: 500 })
  void navigateTo('/safeSetting')
  void navigateTo('/verifyCode', { arguments: { phoneNumber: NUMBER, routeType: 'bind' } })
  const verify = await front<VerifyCodeController>()
  // Answers on this path are lost until mend is called. The short timeout given to start lets
  // submit give up soon.
  const mend = lose('/api/v1/user/phone/bind')
  verify.code.value = EVERYONES_CODE
  await verify.submit()
  expect(routeHistory()).toEqual(['/main', '/safeSetting', '/verifyCode'])
  // Nothing is submitted after this, so only a repeated request can close the page.
  mend()
  await expect.poll(routeHistory).toEqual(['/main', '/safeSetting'])
  expect(phone()).toBe(NUMBER)
})

// Four stars replace the fourth to the seventh digit, so eight digits leave a single one at the
// end. Seven digits or fewer stay as they are.
test.each([
  ['13912345678', '139****5678'],
  ['12345678', '123****8'],
  ['1234567', '1234567'],
  ['', ''],
])('%s is shown as %s', (phone, shown) => expect(maskPhoneNumber(phone)).toBe(shown))

// A country code is dropped when it is written with + or 00, and digits after the eleventh are cut
// off. The short 8613 keeps its 86, as it may be the beginning of a number.
test.each([
  ['+86 159 0000 1234', '159 0000 1234'],
  ['008615900001234', '159 0000 1234'],
  ['159-0000-1234', '159 0000 1234'],
  ['159000012345', '159 0000 1234'],
  ['8613', '861 3'],
])('%s, typed or pasted, is the number %s', (typed, shown) => expect(groupPhoneNumber(typed)).toBe(shown))

test('settings that were asked for before the number was bound do not take it away', async () => {
  const { hold, user } = await start()
  const release = hold('/api/v1/user/conf')
  const asked = refreshMyConfig()
  // Waits until the request has really gone out; otherwise the binding might come first and the
  // test would prove nothing.
  await release.asked
  await bindPhone(NUMBER, EVERYONES_CODE)
  release()
  await asked
  expect(user.myConfig.value?.phoneNumber).toBe(NUMBER)
})
