import { closeRoute } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AboutUser } from '../../models/roomKinds'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import type { RoomController } from '../RoomController'

const WAITING = 'wait_to_play_game_alert'

/** Switches the room to this game and joins it. `awaitsGuest`: somebody was invited, and may be waited for elsewhere. */
export async function startPlayGame(room: RoomController, gameId: bigint, { awaitsGuest = false } = {}) {
  const guest = awaitsGuest ? listenForGuest() : null
  room.games.joinAndReadyInGame(gameId)
  await room.joined.done
  if (room.isClosed) return
  await room.games.switchRoomGame(gameId)
  if (!room.isClosed && room.state.info.peek()?.ownerId === find('UserStore').userId) await room.seats.takeMic()
  if (guest && !guest.hasCome && !room.isClosed && !find('RoomManager').isMinimized.peek()) await offerToWait(room)
  guest?.stop()
}

/** Closes the question where to wait once somebody has entered. */
function listenForGuest() {
  const guest = { hasCome: false, stop() {} }
  const me = find('UserStore').userId
  guest.stop = find('ImMessageHub').register({
    cmds: ['room_enter'],
    onNewMessage(_, { data }) {
      if (AboutUser.fromJson(data as object).user.userId === me) return
      guest.hasCome = true
      closeRoute(WAITING)
    },
  })
  return guest
}

async function offerToWait(room: RoomController) {
  const stays = await showConfirmDialog(WAITING, {
    title: tr('已创建好房间，等待对方加入'),
    confirmText: tr('在房等待'),
    cancelText: tr('挂起'),
  })
  if (stays !== false || room.isClosed) return
  find('RoomManager').minimizeToFloatWindow()
  room.games.announceNextGuest()
}
