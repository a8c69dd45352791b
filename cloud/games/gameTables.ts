import { RoomPlayMode } from '../../src/models/room'
import { later, residentsNow } from '../residents/later'
import { isResident } from '../residents/residents'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import { GameTable, type Player } from './GameTable'
import { type Game, gameById } from './games'
import { isPlacePromised } from './promisedPlaces'
import type { Seat } from './Rules'

// The tables at which rooms play, and when residents join in.

declare module '../residents/later' {
  interface Deeds {
    /** Checks whether a player's time has run out. */
    checkGameClock: { roomId: number }
    /** Residents sit down at a table where nothing has changed since. */
    playAlong: { roomId: number; version: number }
    /** A resident makes the move that is waited for until then. */
    takeTurn: { roomId: number; seat: Seat; until: number }
    /** Somebody who lives here was asked to play in a room. */
    comeToPlay: { userId: number; roomId: number }
    /** A resident who came to play, maybe from another room, goes when there is nobody left to play with. */
    goHome: { roomId: number; guest: number; from: number | undefined }
  }
}

/** So long somebody who is alone waits until a resident sits down opposite. */
export const OPEN_MS = 10_000
const THINKING_MS = 1500

interface CurrentGame {
  game: Game
  table: GameTable
}

const tables = new WeakMap<Room, CurrentGame>()

/** What a room plays now, and the table for it. Another game has another table. */
export function currentGame(world: World, room: Room): CurrentGame | null {
  const { playMode, gameId } = world.rooms.get(room.id)!
  const game = playMode === RoomPlayMode.game ? gameById(gameId) : undefined
  if (!game) return null
  const known = tables.get(room)
  if (known?.game === game) return known
  const played = { game, table: new GameTable(game.rules) }
  tables.set(room, played)
  seatOwner(world, room, played.table)
  return played
}

/** For when a room changes its game: who comes back to this one finds a new table. */
export const dropTable = (room: Room) => void tables.delete(room)

/** A resident who owns the room sits at its table, ready to play. */
function seatOwner(world: World, room: Room, table: GameTable) {
  const { ownerId } = world.rooms.get(room.id)!
  if (!isResident(world, ownerId) || !room.inside.has(ownerId)) return
  table.sit(ownerId)
  table.getReady(ownerId, residentsNow(world))
}

/** Changes a table. If the change is allowed, all pages are updated, and residents plan what they do next. */
export function changeTable(world: World, room: Room, change: (table: GameTable, now: number) => boolean): boolean {
  const { table } = currentGame(world, room) ?? {}
  const [now, version] = [residentsNow(world), table?.version]
  if (!table || !change(table, now)) return false
  if (table.version === version) return true // as for who sits there already
  freeLeftSeats(world, room, table)
  leaveSeatToPeople(world, room, table)
  for (const player of table.players)
    if (player?.until) later(world, player.until - now, 'checkGameClock', { roomId: room.id })
  planResidents(world, room, table)
  world.gameConnections?.update(room) // nothing of a table is kept: nobody waits for the disk
  return true
}

/** Frees the seats of those who left the room. Not in a game: who was cut off may come back, also when both were. */
function freeLeftSeats(world: World, room: Room, table: GameTable) {
  if (table.isPlaying) return
  const seated = table.players.filter((player) => player !== null)
  const gone = seated.filter(({ userId }) => !room.inside.has(userId))
  if (gone.length === seated.length) {
    table.clear()
    seatOwner(world, room, table)
  } else for (const { userId } of gone) table.stand(userId)
}

/** Whether this is a person, no resident, without a place at the table. */
const looksOn = (world: World, table: GameTable, userId: number) =>
  !isResident(world, userId) && table.seatOf(userId) === null

/** Before the next game residents leave their place to people who have only looked on, or were asked to come meanwhile. */
function leaveSeatToPeople(world: World, room: Room, table: GameTable) {
  const waiting = table.players.find((player) => isWaiting(world, player))
  if (table.isPlaying || !waiting) return
  const { ownerId } = world.rooms.get(room.id)!
  const resident = table.players.find((player) => player && !player.isReady && isResident(world, player.userId))
  const isWanted =
    [...room.inside].some((id) => looksOn(world, table, id)) || isPlacePromised(world, room, waiting.userId)
  if (resident && resident.userId !== ownerId && isWanted) table.stand(resident.userId)
}

/** Whether a person, no resident, is ready to play and looks at the board. */
export const isWaiting = (world: World, player: Player | null) =>
  !!player?.isReady && !player.isAway && !isResident(world, player.userId)

function planResidents(world: World, room: Room, table: GameTable) {
  const shows = Math.max(0, table.shownUntil - residentsNow(world))
  const isTheirs = (seat: Seat) => isResident(world, table.players[seat]?.userId ?? 0)
  const { version } = table
  const plan = (ms: number) => later(world, shows + ms, 'playAlong', { roomId: room.id, version })
  if (table.isPlaying) {
    for (const seat of table.awaited().filter(isTheirs)) {
      const { until } = table.players[seat]!
      later(world, shows + THINKING_MS, 'takeTurn', { roomId: room.id, seat, until: until! })
    }
  } else if (table.players.some((player) => isWaiting(world, player))) {
    plan(table.emptySeat() === null ? THINKING_MS : OPEN_MS)
  }
}

/** For whoever leaves the room: they lose a game that runs, unless only their connection was cut and they come back. */
export function leaveTable(world: World, room: Room, userId: number, isCut: boolean) {
  changeTable(world, room, (table) => (isCut && table.isPlaying ? table.goAway(userId) : table.stand(userId)))
  if (isResident(world, userId)) return
  room.promisedUntil.delete(userId)
  room.leftAt.set(userId, residentsNow(world))
}
