import { expect, test, vi } from 'vitest'
import { putOut, tell, userIn } from '../../cloud/rooms/live'
import { openTestRoom } from '../../testing/openTestRoom'
import { Controller } from '../core/Controller'
import { navigateTo, routeHistory } from '../core/navigation'
import { find } from '../core/services'
import { PutOut, PuttingOut } from '../models/roomKinds'
import { showToast } from '../ui/toast'
import { showRoomUsersSheet } from './people/RoomUsersSheet'

vi.mock('../ui/toast', () => ({ showToast: vi.fn() }))

test('who leaves while the room still loads hears nothing of it any more', async () => {
  const { enter, hold, live, me, voices } = await openTestRoom()
  const release = hold('/api/v1/room/token')
  const before = Controller.open
  enter()
  find('RoomManager').leaveRoom()
  release()
  await new Promise((later) => setTimeout(later, 100))
  expect([routeHistory(), Controller.open, live.inside.has(me.id), voices]).toEqual([['/main'], before, false, []])
  expect(showToast).not.toHaveBeenCalled()
})

test('who is put out is led out of all that stands over the room, reads why, and may not come back', async () => {
  const { entered, enter, world, live, me, others, voices } = await openTestRoom()
  const room = await entered()
  await room.seats.takeMic()
  void navigateTo('/personal')
  void showRoomUsersSheet(room)
  world.step(() => {
    const [user, operator] = [userIn(world, live, me.id), userIn(world, live, others[0]!)]
    world.roomBans.put([room.id, me.id], Date.now() + 120 * 60_000)
    tell(
      world,
      live,
      'user_kicked',
      PuttingOut.of({ roomId: room.id, type: PutOut.forTime, user, operator, minutes: 90 }),
    )
    putOut(world, live, me.id)
  })
  await expect.poll(routeHistory).toEqual(['/main'])
  expect(showToast).toHaveBeenLastCalledWith('你已被踢出，剩余1小时30分钟解封')
  expect([room.isClosed, live.isSeated(me.id), voices.at(-1)]).toEqual([true, false, 'leave'])

  enter()
  await expect.poll(routeHistory).toEqual(['/main'])
  expect(showToast).toHaveBeenLastCalledWith('你已被踢出，剩余2小时解封')
})

test('a room obeys its own group alone', async () => {
  const { entered, me } = await openTestRoom()
  const room = await entered()
  const forged = { cmd: 'seats_change', data: { seats: [{ user: { user_id: me.id } }] } }
  const { dispatchMessage } = find('ImMessageHub')
  const { ImMessage, ElementType } = await import('../models/im')
  const message = ImMessage.of({ elementType: ElementType.custom, data: JSON.stringify(forged), sender: 5 })
  dispatchMessage(message)
  dispatchMessage(message.with({ groupId: 'prod_room_1' }))
  expect(room.seats.mySeat).toBeNull()
  dispatchMessage(message.with({ groupId: `prod_room_${room.id}` }))
  expect(room.seats.mySeat?.position).toBe(0)
})
