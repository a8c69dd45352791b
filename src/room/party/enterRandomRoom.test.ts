import { expect, test, vi } from 'vitest'
import { openTestRoom } from '../../../testing/openTestRoom'
import { routeHistory } from '../../../testing/routeHistory'
import * as toasts from '../../ui/toast'
import { enterRandomRoom } from './enterRandomRoom'

const showToast = vi.spyOn(toasts, 'showToast')

test('a random room is one that the person may enter; without one a toast says so', async () => {
  const { world, me } = await openTestRoom()
  const [open, ...closed] = world.rooms.keys()
  const close = (room: number) => world.step(() => void world.roomBlacklist.put([room, me.id], Date.now()))
  closed.forEach(close)
  await enterRandomRoom()
  expect(routeHistory()).toEqual(['/main', expect.stringContaining(`id=${open}`)])
  close(open!)
  await enterRandomRoom()
  expect(showToast).toHaveBeenLastCalledWith('没有可进入的房间')
})
