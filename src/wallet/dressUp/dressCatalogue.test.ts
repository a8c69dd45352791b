/*
 * Checks how the catalogue answers for unknown items and how often such a miss asks the server
 * again.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { AppRequest } from '../../net/AppRequest'
import { dressUp, refreshDressConfig } from './dressCatalogue'

test('what the catalogue does not know asks for a new one, once a minute', async () => {
  const { signIn, user } = await startTestCloud()
  await signIn()
  await refreshDressConfig()
  const known = user.dressConfig.value!
  expect(dressUp.findMedalIcon(known.medals[0]!.id)).toBe(known.medals[0]!.icon)

  // Only the date is faked, so real timers still run. The minute, 5, differs from the stored one,
  // which makes a reload due.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 0, 1, 10, 5) })
  const get = vi.spyOn(AppRequest, 'get')
  // Ids below 1 stand for nothing worn and must not cause a request.
  for (const id of [0, -1]) expect(dressUp.findAvatarFrameIcon(id)).toBeNull()
  expect(get).not.toHaveBeenCalled()
  expect([dressUp.findAvatarFrameIcon(777), dressUp.findMedalIcon(777), dressUp.findChatBubble(777)]).toEqual([
    null,
    null,
    null,
  ])
  expect(get).toHaveBeenCalledTimes(1)
  // A new minute, 6 after 5, allows one more.
  vi.setSystemTime(new Date(2030, 0, 1, 10, 6))
  dressUp.findMedalIcon(777)
  expect(get).toHaveBeenCalledTimes(2)
  get.mockRestore()
  vi.useRealTimers()
})
