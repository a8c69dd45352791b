import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../ownUser'
import { updateProfile } from './updateProfile'

test('what the server took shows at once, whatever becomes of the own record that is loaded after it', async () => {
  const { signIn, user, hold } = await startTestCloud()
  const me = await signIn({ nickname: '阿星', intro: '你好', birthday: new Date(1999, 0, 1).getTime() })
  await refreshSelfInfo()
  const release = hold('/api/v1/user/self')
  const updated = updateProfile({ nickname: '星星点灯' })
  await expect.poll(() => user.mineInfo.value?.nickname).toBe('星星点灯')
  release()
  expect((await updated).isSuccess).toBe(true)

  expect((await updateProfile({ shortIntro: '很'.repeat(61) })).isSuccess).toBe(false)
  expect([user.mineInfo.value?.shortIntro, me.intro]).toEqual(['你好', '你好'])
  user.clearSession()
  expect((await updateProfile({ nickname: '别人' })).failure?.message).toBe('用户未登录')
})
