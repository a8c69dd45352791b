/*
 * Follows the person's profile from the account to a mocked `setProfile`, first without a
 * connection, then with one, then after a change of nickname.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { refreshSelfInfo } from '../account/ownUser'
import { updateProfile } from '../account/profile/updateProfile'
import { find } from '../core/services'
import { ImCode } from '../models/im'
import type { ChatProfile } from '../platform/messages/MessageService'
import { tellOwnProfile } from './tellOwnProfile'

test('the service hears how others see the person in their recent chats: once that is known, and when it changes', async () => {
  const { signIn, user } = await startTestCloud()
  await signIn({ nickname: '小梅', level: 3, intro: '你好', birthday: 946_684_800_000, gender: 2 })
  const im = find('ImManager')
  const setProfile = vi.fn(async (_: ChatProfile) => ({ code: ImCode.done, desc: '', data: null }))
  // Each question gets an object with `setProfile` alone, so no real connection is needed.
  vi.spyOn(im, 'ask').mockImplementation((question) => question({ setProfile } as never))
  user.session!.keep(tellOwnProfile())
  await refreshSelfInfo()
  expect(setProfile).not.toHaveBeenCalled()
  // Set by hand, this is the change that sends the profile already waiting.
  im.isConnected.value = true
  // The birthday goes out in seconds: 946_684_800_000 ms becomes 946_684_800.
  const profile = { nickname: '小梅', signature: '你好', gender: 2, level: 3, birthday: 946_684_800 }
  await expect.poll(() => setProfile.mock.lastCall).toMatchObject([profile])
  await updateProfile({ nickname: '小梅子' })
  await expect.poll(() => setProfile.mock.lastCall).toMatchObject([{ ...profile, nickname: '小梅子' }])
})
