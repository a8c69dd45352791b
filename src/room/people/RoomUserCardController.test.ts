/*
 * Checks the card's controller without drawing anything: a test room is opened, a bare layer
 * carries the arguments, and the controller is made on top. The first test goes through what each
 * role may do to another; the others cover somebody who has left and the granting of the admin
 * role. Changes to the cloud run inside world.step, and the tests then poll until the room or the
 * card has caught up.
 */
import { expect, test } from 'vitest'
import { enter, leave } from '../../../cloud/rooms/liveRoom'
import { openTestRoom } from '../../../testing/openTestRoom'
import { Layer } from '../../core/layers'
import { atHand, plainScreen } from '../../core/Slot'
import { RoomMode, RoomRole } from '../../models/room'
import type { RoomController } from '../RoomController'
import { RoomUserCardController } from './RoomUserCardController'

/**
 * The route is never rendered, so its screen may return anything; a Layer just needs one.
 */
const route = { load: atHand(plainScreen(() => null as never)) }
const openCard = (room: RoomController, userId: number) =>
  new RoomUserCardController(new Layer('/room_personal_sheet', { room, userId }, route))

const { owner, admin, compere, member } = RoomRole
const { normal, unionNormal } = RoomMode

// Columns: who acts, their role, the other's role, the room mode and the expected actions. An
// admin facing the owner in unionNormal gets no 'kick', since owners cannot be kicked out, and no
// 'admin', since only an owner grants that. In normal mode everything behind 'more' is missing as
// well.
test.each([
  ['a member', member, member, unionNormal, []],
  ['a compere who sits elsewhere', compere, member, unionNormal, []],
  ['a compere on the first seat', compere, member, unionNormal, ['mic', 'kick', 'more', 'emcee', 'ban']],
  ['an admin', admin, owner, unionNormal, ['mic', 'more', 'emcee', 'ban']],
  ['an admin in a normal room', admin, member, normal, ['mic', 'kick']],
  ['the owner', owner, admin, unionNormal, ['mic', 'more', 'admin', 'emcee', 'ban']],
  ['the owner', owner, member, unionNormal, ['mic', 'kick', 'more', 'admin', 'emcee', 'ban']],
])('%s (%d) can do to somebody (%d) in mode %d: %j', async (who, role, theirRole, roomMode, can) => {
  const { entered, world, live, me, roomId, others } = await openTestRoom({ role, roomMode })
  world.step(() => {
    // Ownership is a field of the room, not an entry among the roles, so this case is set up
    // differently.
    if (theirRole === owner) world.rooms.change(roomId, { ownerId: others[1]! })
    else world.roomRoles.put([roomId, others[1]!], theirRole)
    // The title doubles as a switch: only the case whose name has "first seat" in it sits down.
    // Rewording it changes the test.
    if (who.includes('first seat')) live.sit(me.id, 0)
  })
  const card = openCard(await entered(), others[1]!)
  // Every action is null until the user has loaded, so without this wait the cases that expect []
  // would pass for the wrong reason.
  await expect.poll(() => card.user.value?.role).toBe(theirRole)
  const offered = {
    mic: card.micAction,
    kick: card.kickOut,
    more: card.toggleMore,
    admin: card.toggleAdmin,
    emcee: card.toggleEmcee,
    ban: card.addToBlacklist,
  }
  // Keeps the names whose action is not null, in the order of the object above. The lists in the
  // table have to follow that order.
  expect(Object.entries(offered).flatMap(([name, { value }]) => (value ? [name] : []))).toEqual(can)
  card.dispose()
})

test('opening the card of somebody who has left does not add them to the members', async () => {
  const { entered, world, live, others } = await openTestRoom()
  const room = await entered()
  const [gone] = others
  const count = room.state.onlineCount.value!
  world.step(() => leave(world, live, gone!))
  await expect.poll(() => room.state.onlineCount.value).toBe(count - 1)
  const card = openCard(room, gone!)
  // The person is no longer among the members, so this record can come only from
  // fetchRoomUserInfo. Its arrival calls updateMember, which must leave the list alone.
  await expect.poll(() => card.user.value).not.toBeNull()
  expect(room.state.members.value.has(gone!)).toBe(false)
  world.step(() => enter(world, live, gone!))
  await expect.poll(() => room.state.onlineCount.value).toBe(count)
  card.dispose()
})

test('who is made an admin is one at once, on the card as in the room, and the cloud agrees', async () => {
  const { entered, world, roomId, others } = await openTestRoom({ role: owner, roomMode: unionNormal })
  const room = await entered()
  const card = openCard(room, others[1]!)
  await expect.poll(() => card.toggleAdmin.value).not.toBeNull()
  await card.toggleAdmin.value!()
  // No polling here: once the handler's promise resolves, card and room must both have the new
  // role. kickOut is null because the other is an admin now.
  expect([card.kickOut.value, room.state.members.value.get(others[1]!)?.role]).toEqual([null, admin])
  expect(world.roomRoles.get([roomId, others[1]!])).toBe(admin)
  await card.toggleAdmin.value!()
  // Taking the role back removes the entry instead of storing the member role.
  expect(world.roomRoles.get([roomId, others[1]!])).toBeUndefined()
  card.dispose()
})

test('who is made an admin is one in the room, though the card has closed before the answer', async () => {
  const { entered, hold, others } = await openTestRoom({ role: owner, roomMode: unionNormal })
  const room = await entered()
  const card = openCard(room, others[1]!)
  await expect.poll(() => card.toggleAdmin.value).not.toBeNull()
  const release = hold('/api/v1/room/admin/grant')
  const granted = card.toggleAdmin.value!()
  // The card goes while the request is still held, so the change to the room's members has to come
  // from a callback that outlives the card.
  card.dispose()
  release()
  await granted
  expect(room.state.members.value.get(others[1]!)?.role).toBe(admin)
})
