import { expect, test } from 'vitest'
import { startLogin } from '../../cloud/people/logins'
import { addPerson } from '../../cloud/people/people'
import { openTestLine } from '../../testing/openTestLine'
import { startTestCloud } from '../../testing/startTestCloud'
import { find } from '../core/services'

test('who was asked about while the account was in use elsewhere shows as online once it is back, until they go', async () => {
  const { world, signIn, user, origin: url } = await startTestCloud()
  const me = await signIn()
  const im = find('ImManager')
  const token = user.accessToken!
  user.session!.keep(im.login(me.id, token))
  await expect.poll(() => im.isConnected.value).toBe(true)
  openTestLine({ url, userId: me.id, token, device: 'another' })
  await expect.poll(() => im.isElsewhere.value).toBe(true)

  const bo = world.step(() => addPerson(world, { isRegistered: true })).id
  const theirs = openTestLine({ url, userId: bo, token: world.step(() => startLogin(world, bo)) })
  await theirs.isConnected()
  await im.getUserStatus([bo])
  expect(im.userStatuses.value.get(bo)).toBeUndefined()
  await im.comeBack()
  await expect.poll(() => im.userStatuses.value.get(bo)).toBe(true)
  theirs.line.dispose()
  await expect.poll(() => im.userStatuses.value.get(bo)).toBe(false)
})
