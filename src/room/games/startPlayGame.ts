import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { isAppSeen } from '../../core/upToDate'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { tellOnceSeen } from '../../ui/tellOnceSeen'
import type { RoomController } from '../RoomController'

/** Switches the room to this game and joins it. `awaitsGuest`: somebody was invited, and may be waited for elsewhere. */
export async function startPlayGame(room: RoomController, gameId: bigint, { awaitsGuest = false } = {}) {
  room.games.joinAndReadyInGame(gameId)
  await room.joined.done
  if (room.isClosed) return
  await room.games.switchRoomGame(gameId)
  if (!room.isClosed && room.state.info.peek()?.ownerId === find('UserStore').userId) await seatOwner(room)
  if (awaitsGuest && !room.isClosed && !find('RoomManager').isMinimized.peek()) await offerToWait(room)
}

/** They have only asked for a game, and may look at other pages until somebody comes. */
async function seatOwner(room: RoomController) {
  const { seats, audio } = room
  if (seats.mySeat || !(await seats.takeMic())) return
  tellOnceSeen(() => (room.isClosed || audio.isMuted.peek() ? null : tr('你已上麦，大家能听到你说话')))
}

/** Others may come before the guest: the question stays until it is answered, or the game begins. */
async function offerToWait(room: RoomController) {
  const { isMinimized } = find('RoomManager')
  let isAsking = true
  room.games.announceGuests(() => isAsking || isMinimized.peek() || !isAppSeen.peek())
  const stays = await showConfirmDialog('wait_to_play_game_alert', {
    until: room.games.untilBegun(),
    title: tr('已创建好房间，等待对方加入'),
    confirmText: tr('在房等待'),
    cancelText: tr('挂起'),
  })
  isAsking = false
  if (stays === false && !room.isClosed) find('RoomManager').minimizeToFloatWindow()
}
