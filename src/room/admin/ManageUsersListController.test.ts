/*
 * Runs the three lists of people against the test server as the room's owner. It gives three other
 * people an entry each, an admin, a compere and a blacklisted one, then loads each list, removes
 * its one person, and checks both the server's records and the room's own members.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openTestRoom } from '../../../testing/openTestRoom'
import { RoomRole } from '../../models/room'
import * as asking from './askToRemove'
import { type ManageUsersLayer, ManageUsersListController, type ManageUsersListType } from './ManageUsersListController'

// Whoever is asked says yes.
beforeEach(() => {
  vi.spyOn(asking, 'askToRemove').mockImplementation(async (_, remove) => (await remove()).isSuccess)
})

test('the owner sees who has a part in the room, or may not come in, and changes it', async () => {
  const { entered, world, others } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  const [admin, compere, stranger] = others as [number, number, number]
  world.step(() => {
    world.roomRoles.put([room.id, admin], RoomRole.admin)
    world.roomRoles.put([room.id, compere], RoomRole.compere)
    world.roomBlacklist.put([room.id, stranger], Date.now())
  })
  const expected: [ManageUsersListType, number][] = [
    ['manageUsers', admin],
    ['compereList', compere],
    ['blackList', stranger],
  ]
  for (const [type, userId] of expected) {
    const list = new ManageUsersListController({ arguments: { type, roomId: room.id } } as ManageUsersLayer)
    await list.users.loadMore()
    const found = list.users.loadedItems.value
    expect(found.map((user) => user.userId)).toEqual([userId])
    await list.removeUser(found[0]!)
    expect(list.users.loadedItems.value).toEqual([])
    list.dispose()
  }
  // Keys are pairs of room and user, so the second part is compared with the three people; records
  // of anybody else do not count.
  const left = [...world.roomRoles.keys(), ...world.roomBlacklist.keys()].filter(([, id]) => others.includes(id))
  expect(left).toEqual([])
  // The room's state must show the lost role too, not just the server. A missing member would give
  // undefined and fail here.
  expect(room.state.members.value.get(admin)?.role).toBe(RoomRole.member)
})
