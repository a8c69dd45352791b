/*
 * Checks the shared follow state against answers that come late, a change of account and a
 * refusal. Requests are held at the test cloud, so that the state can change while an answer is
 * still on its way.
 */
import { expect, test } from 'vitest'
import { block, countFollows, unfollow } from '../../cloud/people/followAndBlock'
import { startTestCloud } from '../../testing/startTestCloud'
import { fetchUserDetail } from '../account/accountApi'
import { find } from '../core/services'
import { toggleFollow } from './toggleFollow'

const isFollowing = (userId: number) => find('FollowStatusStore').isFollowing(userId)

test('a follow holds against an answer that was on its way, and gives in to later news', async () => {
  const { signIn, hold, world } = await startTestCloud()
  const mei = await signIn()
  const me = await signIn()
  const release = hold('/api/v1/user/detail')
  const old = fetchUserDetail(mei.id)
  // The first request has to reach the cloud before the follow is made, or its answer would not be
  // an old one.
  await release.asked
  await toggleFollow(mei.id)
  release()
  // The answer dates from before the follow and says so; the store has to keep the newer choice
  // all the same.
  expect((await old).data?.isFollowing).toBe(false)
  expect(isFollowing(mei.id)).toBe(true)

  // Taken back on another device.
  world.step(() => unfollow(world, me.id, mei.id))
  await fetchUserDetail(mei.id)
  expect(isFollowing(mei.id)).toBe(false)
})

test('nothing that comes late for one account tells the next whom it follows', async () => {
  const { signIn, hold, user } = await startTestCloud()
  const bo = await signIn()
  const an = await signIn()
  await signIn()
  await toggleFollow(bo.id)
  const releases = ['/api/v1/user/detail', '/api/v1/relation/follow'].map(hold)
  const late = [fetchUserDetail(bo.id), toggleFollow(an.id)]
  await Promise.all(releases.map(({ asked }) => asked))
  // The account goes while both answers are held, and the store is cleared before they are
  // released: whatever they bring comes after `clear`.
  user.clearSession()
  find('FollowStatusStore').clear()
  for (const release of releases) release()
  await Promise.all(late)
  expect([isFollowing(bo.id), isFollowing(an.id)]).toEqual([false, false])
})

test('a button that says "following" takes the follow back; a refused follow changes nothing', async () => {
  const { signIn, world } = await startTestCloud()
  const bo = await signIn()
  const mei = await signIn()
  await toggleFollow(bo.id)
  await toggleFollow(bo.id)
  expect(countFollows(world, mei.id).followingCount).toBe(0)
  // With this block in place the cloud refuses the follow that comes next.
  world.step(() => block(world, bo.id, mei.id))
  await toggleFollow(bo.id)
  expect(isFollowing(bo.id)).toBe(false)
})
