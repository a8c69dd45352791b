/*
 * Checks that a profile change shows locally as soon as the server accepts it, and that the reload
 * of the own record cannot undo it. Holding back the answer for that record makes the order of
 * events certain.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../ownUser'
import { updateProfile } from './updateProfile'

test('what the server took shows at once, whatever becomes of the own record that is loaded after it', async () => {
  const { signIn, user, hold } = await startTestCloud()
  const me = await signIn({ nickname: '阿星', intro: '你好', birthday: new Date(1999, 0, 1).getTime() })
  await refreshSelfInfo()
  // With the reload stuck, the new nickname can come only from the local change.
  const release = hold('/api/v1/user/self')
  expect((await updateProfile({ nickname: '星星点灯' })).isSuccess).toBe(true)
  expect(user.mineInfo.value?.nickname).toBe('星星点灯')
  release()

  // A signature of 61 characters is refused, so neither the store nor the server's record may
  // change.
  expect((await updateProfile({ shortIntro: '很'.repeat(61) })).isSuccess).toBe(false)
  expect([user.mineInfo.value?.shortIntro, me.intro]).toEqual(['你好', '你好'])
  user.clearSession()
  expect((await updateProfile({ nickname: '别人' })).errorMessage).toBe('用户未登录')
})

test('an own record that was asked for before a change does not bring back the old one', async () => {
  const { signIn, user, hold } = await startTestCloud()
  await signIn({ nickname: '阿星' })
  await refreshSelfInfo()
  const release = hold('/api/v1/user/self')
  // This answer is prepared before the change and delivered after it, so it could carry the old
  // nickname back.
  const asked = refreshSelfInfo()
  await release.asked
  hold('/api/v1/user/self')() // those that follow pass
  await updateProfile({ nickname: '星星点灯' })
  release()
  await asked
  expect(user.mineInfo.value?.nickname).toBe('星星点灯')
})
