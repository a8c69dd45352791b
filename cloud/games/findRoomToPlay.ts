import { residentsNow } from '../residents/later'
import { liveRoom } from '../rooms/liveRoom'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import type { Game } from './games'
import { currentGame, isWaiting, keepPlaceForGuest } from './gameTables'

/** A room with a free seat in this game, rather one where a person waits. A last free seat is then kept for a while. */
export function findRoomToPlay(world: World, game: Game | undefined, roomIds: readonly number[]): Room | undefined {
  const open = roomIds.flatMap((id) => {
    const room = liveRoom(world, id)
    const played = currentGame(world, room)
    const isKept = room.guestAwaitedUntil > residentsNow(world)
    return played && played.game === game && !isKept && played.table.openSeat() !== null ? [{ room, ...played }] : []
  })
  const found = open.find(({ table }) => table.players.some((player) => isWaiting(world, player))) ?? open[0]
  if (found?.table.players.some((player) => player && !player.isAway)) keepPlaceForGuest(world, found.room, 'sent')
  return found?.room
}
