/*
 * Runs `enterRandomRoom` against a test world, once with a single open room and then none, and
 * once with another room entered during the request.
 */
import { beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { openTestRoom } from '../../../testing/openTestRoom'
import { routeHistory } from '../../../testing/routeHistory'
import { find } from '../../core/services'
import * as toasts from '../../ui/toast'
import { enterRandomRoom } from './enterRandomRoom'

let showToast: MockInstance
beforeEach(() => void (showToast = vi.spyOn(toasts, 'showToast')))

test('a random room is one that the person may enter; without one a toast says so', async () => {
  const { world, me } = await openTestRoom()
  const [open, ...closed] = world.rooms.keys()
  // An entry for this person and room keeps the room from being offered to them.
  const close = (room: number) => world.step(() => void world.roomBlacklist.put([room, me.id], Date.now()))
  closed.forEach(close)
  await enterRandomRoom()
  expect(routeHistory()).toEqual(['/main', expect.stringContaining(`id=${open}`)])
  // Polled, because `enterRandomRoom` does not wait for the entering it starts.
  await expect.poll(() => find('RoomManager').room.value?.id).toBe(open)
  find('RoomManager').leaveRoom()
  close(open!)
  await enterRandomRoom()
  expect(showToast).toHaveBeenLastCalledWith('没有可进入的房间')
})

test('who enters another room while a random one is looked for stays there', async () => {
  const { hold, entered, roomId } = await openTestRoom()
  // Holding the answer back makes sure that `entered()` falls between the two looks at the current
  // room.
  const release = hold('/api/v1/room/random/choice')
  const found = enterRandomRoom()
  const room = await entered()
  release()
  await found
  expect([room.isClosed, find('RoomManager').room.value?.id]).toEqual([false, roomId])
})
