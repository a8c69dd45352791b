import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AboutUser } from '../../models/roomKinds'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import type { RoomController } from '../RoomController'

/** Switches the room to this game and joins it. `awaitsGuest`: somebody was invited, and may be waited for elsewhere. */
export async function startPlayGame(room: RoomController, gameId: bigint, { awaitsGuest = false } = {}) {
  const guest = awaitsGuest ? listenForGuest(room) : null
  room.games.joinAndReadyInGame(gameId)
  await room.joined.done
  if (room.isClosed) return
  await room.games.switchRoomGame(gameId)
  if (!room.isClosed && room.state.info.peek()?.ownerId === find('UserStore').userId) await room.seats.takeMic()
  if (guest && !room.isClosed && !find('RoomManager').isMinimized.peek()) await offerToWait(room, guest.hasCome)
  guest?.stop()
}

/** `hasCome` is aborted once somebody has entered. It stops listening by itself when the person leaves the room. */
function listenForGuest(room: RoomController) {
  const me = find('UserStore').userId
  const coming = new AbortController()
  const stop = find('ImMessageHub').register({
    cmds: ['room_enter'],
    onNewMessage: (_, { data }) => void (AboutUser.fromJson(data as object).user.userId === me || coming.abort()),
  })
  room.signal.addEventListener('abort', stop)
  return { hasCome: coming.signal, stop }
}

async function offerToWait(room: RoomController, hasCome: AbortSignal) {
  const stays = await showConfirmDialog('wait_to_play_game_alert', {
    until: hasCome,
    title: tr('已创建好房间，等待对方加入'),
    confirmText: tr('在房等待'),
    cancelText: tr('挂起'),
  })
  if (stays !== false || room.isClosed) return
  find('RoomManager').minimizeToFloatWindow()
  room.games.announceNextGuest()
}
