import { expect, test } from 'vitest'
import { follow } from '../../../cloud/relations'
import { residentIds } from '../../../cloud/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { FollowFansListController } from './FollowFansListController'

test('the first list that holds anybody stands open, and a friend is in all three', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const open = async () => {
    const people = new FollowFansListController()
    await expect.poll(() => people.tabs.value).not.toBeNull()
    people.dispose()
    return [people.tabs.value!.index.value, ...people.lists.map(({ users }) => users.loadedItems.value.length)]
  }
  expect(await open()).toEqual([0, 0, 0, 0])
  world.step(() => follow(world, me.id, residentIds[3]!))
  expect(await open()).toEqual([1, 0, 1, 0])
  world.step(() => follow(world, residentIds[3]!, me.id))
  expect(await open()).toEqual([0, 1, 1, 1])
})
