/*
 * Checks that a request which must count once does so even when its answers get lost. `lose` drops
 * the answers of a path, though the server still does the work, until the function it returns is
 * called.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { postFeedback } from '../account/feedback/feedbackApi'
import { updateProfile } from '../account/profile/updateProfile'
import { find } from '../core/services'
import { changeBlocked } from '../relation/changeBlocked'
import { toggleFollow } from '../relation/toggleFollow'

const FEEDBACK = '/api/v1/common/feedback'
/**
 * The content is the same for the same text, which lets a second call count as a repeat.
 */
const write = (content: string) => postFeedback({ optionId: 1, content, media: ['cloud:/a.jpg'] })

test('what counts once is sent until it is answered, and done once', async () => {
  const { signIn, lose, world } = await startTestCloud()
  await signIn()
  const mend = lose(FEEDBACK)
  const sent = write('你好')
  // Wait until the first try has been stored; the retry after `mend` then has something it could
  // double.
  await expect.poll(() => world.letters.count()).toBe(1)
  mend()
  expect((await sent).isSuccess).toBe(true)
  expect(world.letters.count()).toBe(1)
})

test('where no answer comes at all the page learns that; the same wish again is no second one', async () => {
  const { signIn, lose, world } = await startTestCloud({ timeout: 1000 })
  await signIn()
  const mend = lose(FEEDBACK)
  // With a time-out of 1000 ms no retry starts later than 1500 ms after the first try.
  expect((await write('你好')).status).toBe('unclear')
  mend()
  expect((await write('你好')).isSuccess).toBe(true)
  expect(world.letters.count()).toBe(1)
  // The success before left nothing unclear, so the same words get a new signature and count as a
  // second letter.
  await write('你好')
  expect(world.letters.count()).toBe(2)
})

test('a name, a follow or a block in doubt is asked for', async () => {
  const { signIn, lose, user } = await startTestCloud({ timeout: 1000 })
  const bo = await signIn()
  await signIn()
  for (const path of ['user/update', 'relation/follow', 'relation/black']) lose(`/api/v1/${path}`)
  expect((await updateProfile({ nickname: '小雨' })).status).toBe('unclear')
  // The result is unclear, so the new name arrives by a later question to the server: hence the
  // polling.
  await expect.poll(() => user.mineInfo.value?.nickname).toBe('小雨')
  await toggleFollow(bo.id)
  await expect.poll(() => find('FollowStatusStore').isFollowing(bo.id)).toBe(true)
  expect(await changeBlocked(bo.id, true)).toBe(true)
})
