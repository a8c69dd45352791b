import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import type { RoomController } from '../RoomController'

/** Somebody came in to play: the room plays it, and they have a place. `waits`: for somebody they have asked to come. */
export async function startPlayGame(room: RoomController, gameId: bigint, { waits = false } = {}) {
  room.games.joinAndReadyInGame(gameId)
  await room.games.switchRoomGame(gameId)
  if (room.isClosed) return
  if (room.state.info.peek()?.ownerId === find('UserStore').userId) await room.seats.takeMic()
  const manager = find('RoomManager')
  if (room.isClosed || !waits || manager.isMinimized.peek()) return
  const stays = await showConfirmDialog('wait_to_play_game_alert', {
    title: tr('已创建好房间，等待对方加入'),
    confirmText: tr('在房等待'),
    cancelText: tr('挂起'),
  })
  if (stays !== false || room.isClosed) return
  manager.minimizeToFloatWindow()
  room.games.tellWhoComes()
}
