import { isResident } from '../residents/residents'
import { liveRoom } from '../rooms/liveRoom'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import type { Game } from './games'
import { currentGame, isWaiting } from './gameTables'
import { isAlone, isPlacePromised, promisePlace } from './promisedPlaces'

/** One of these rooms where somebody can play at once, rather with a person who waits. The place is promised to them. */
export function findRoomToPlay(world: World, userId: number, game: Game | undefined, roomIds: readonly number[]) {
  const open = roomIds.map((id) => liveRoom(world, id)).filter((room) => canPlay(world, room, userId, game))
  const waits = (room: Room) => currentGame(world, room)!.table.players.some((player) => isWaiting(world, player))
  const found = open.find(waits) ?? open[0]
  if (found) promisePlace(world, found, userId, 'coming')
  return found
}

/** Whether a place is free, and somebody sits opposite who stays, or a resident will come. */
function canPlay(world: World, room: Room, userId: number, wanted: Game | undefined): boolean {
  const { game, table } = currentGame(world, room) ?? {}
  if (!table || game !== wanted || table.emptySeat() === null) return false
  // Residents leave the table to people who look on, unless the room is theirs.
  const stays = (id: number) => !isResident(world, id) || id === world.rooms.get(room.id)!.ownerId
  const hasOpponent = table.players.some((player) => player && !player.isAway && stays(player.userId))
  return isAlone(world, room, userId) || (hasOpponent && !isPlacePromised(world, room, userId))
}
