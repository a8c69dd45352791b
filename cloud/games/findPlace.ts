import { residentsNow } from '../residents/later'
import { liveRoom } from '../rooms/live'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import type { Game } from './games'
import { awaitGuest, isWaiting, playedIn } from './tables'

/** A room with a place in this game. People who wait come before residents, and nobody else is sent to the last place. */
export function findPlace(world: World, game: Game | undefined, roomIds: readonly number[]): Room | undefined {
  const open = roomIds.flatMap((id) => {
    const room = liveRoom(world, id)
    const played = playedIn(world, room)
    const isKept = room.guestAwaitedUntil > residentsNow(world)
    return played && played.game === game && !isKept && played.table.openSeat() !== null ? [{ room, ...played }] : []
  })
  const found = open.find(({ table }) => table.players.some((player) => isWaiting(world, player))) ?? open[0]
  if (found?.table.players.some((player) => player && !player.isAway)) awaitGuest(world, found.room, 'sent')
  return found?.room
}
