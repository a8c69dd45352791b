/*
 * Runs the address book controller against a test cloud, and checks which list opens first as
 * follows come and go. The steps build on each other: each one starts from the follows, and from
 * the remembered first pages, that the steps before it left behind.
 */
import { expect, test } from 'vitest'
import { follow, unfollow } from '../../../cloud/people/followAndBlock'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { FollowFansListController } from './FollowFansListController'

test('the first list that holds anybody stands open, and a friend is in all three', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const open = async () => {
    const people = new FollowFansListController()
    await expect.poll(() => people.tabs.value).not.toBeNull()
    await expect.poll(() => people.lists.some(({ end }) => end.value.at === 'loading')).toBe(false)
    people.dispose()
    // The open tab, then the sizes of friends, following and followers.
    return [people.tabs.value!.index.value, ...people.lists.map(({ loadedItems }) => loadedItems.value.length)]
  }
  expect(await open()).toEqual([0, 0, 0, 0])
  world.step(() => follow(world, me.id, residentIds[3]!))
  expect(await open()).toEqual([1, 0, 1, 0])
  world.step(() => follow(world, residentIds[3]!, me.id))
  expect(await open()).toEqual([0, 1, 1, 1])

  // The list as it was last loaded shows first, and people who have come meanwhile follow.
  world.step(() => follow(world, residentIds[4]!, me.id))
  const again = new FollowFansListController()
  // Read before anything is awaited, so these counts come from the remembered pages.
  expect(again.lists.map(({ loadedItems }) => loadedItems.value.length)).toEqual([1, 1, 1])
  await expect.poll(() => again.lists[2]!.loadedItems.value.length).toBe(2)
  again.dispose()

  // Friends who have gone meanwhile leave no empty list open.
  world.step(() => unfollow(world, residentIds[3]!, me.id))
  const later = new FollowFansListController()
  // The remembered friend opens tab 0; once the reload finds no friends, tab 1 takes over, since
  // the person still follows that resident.
  await expect.poll(() => later.tabs.value?.index.value).toBe(1)
  later.dispose()
})
