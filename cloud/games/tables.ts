import { RoomPlayMode } from '../../src/models/room'
import { isResident } from '../residents/company'
import { later, residentsNow } from '../residents/later'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import { GameTable, type Player } from './GameTable'
import { type Game, gameBy } from './games'
import type { Seat } from './Rules'

declare module '../residents/later' {
  interface Deeds {
    /** Somebody may have thought for too long. */
    checkGameClock: { roomId: number }
    /** Residents look at a table that is as it was, and sit down. */
    playAlong: { roomId: number; version: number }
    /** One of them makes the move that is waited for until then, whatever the other has done meanwhile. */
    takeTurn: { roomId: number; seat: Seat; until: number }
    /** Somebody who lives here was asked to play in a room. */
    comeToPlay: { userId: number; roomId: number }
    /** Residents who came to play go when there is nobody left to play with. */
    goHome: { roomId: number }
  }
}

/** For so long a place stays open to people. */
const OPEN_MS = 10_000
const THINKING_MS = 1500
const GOODBYE_MS = 3000
/** For so long nobody else takes the place of somebody who was asked to come, or was sent here by a search. */
const AWAITED_MS = { asked: 120_000, sent: 10_000 }

interface Played {
  game: Game
  table: GameTable
}

const tables = new WeakMap<Room, Played>()

/** What a room plays now, and the table for it. Another game has another table. */
export function playedIn(world: World, room: Room): Played | null {
  const { playMode, gameId } = world.rooms.get(room.id)!
  const game = playMode === RoomPlayMode.game ? gameBy(gameId) : undefined
  if (!game) return null
  const known = tables.get(room)
  if (known?.game === game) return known
  const played = { game, table: new GameTable(game.rules) }
  tables.set(room, played)
  seatHost(world, room, played.table)
  return played
}

/** The room goes on to something else: who comes back to this game finds a new table. */
export const clearAway = (room: Room) => void tables.delete(room)

/** Somebody will come and play. */
export function awaitGuest(world: World, room: Room, how: keyof typeof AWAITED_MS) {
  room.guestAwaitedUntil = Math.max(room.guestAwaitedUntil, residentsNow(world) + AWAITED_MS[how])
}

/** Whoever lives here and has a room waits at its table for others to play with. */
function seatHost(world: World, room: Room, table: GameTable) {
  const { ownerId } = world.rooms.get(room.id)!
  if (!isResident(world, ownerId) || !room.inside.has(ownerId)) return
  table.sit(ownerId)
  table.getReady(ownerId, residentsNow(world))
}

/** Changes a table. If that was allowed everybody sees it, and what has to follow is planned. */
export function changeTable(world: World, room: Room, change: (table: GameTable, now: number) => boolean): boolean {
  const { table } = playedIn(world, room) ?? {}
  const now = residentsNow(world)
  if (!table || !change(table, now)) return false
  sweep(world, room, table)
  giveWay(world, room, table)
  if (table.isPlaying) room.guestAwaitedUntil = 0 // they are here
  for (const player of table.players)
    if (player?.until) later(world, player.until - now, 'checkGameClock', { roomId: room.id })
  planResidents(world, room, table)
  world.gameLines?.tell(room) // nothing of a table is kept: nobody waits for the disk
  return true
}

/** Takes away whoever has left the room: at once when nobody is there any more, else after the game. */
function sweep(world: World, room: Room, table: GameTable) {
  const seated = table.players.filter((player) => player !== null)
  const gone = seated.filter(({ userId }) => !room.inside.has(userId))
  if (gone.length === seated.length) {
    table.clear()
    seatHost(world, room, table)
  } else if (!table.isPlaying) for (const { userId } of gone) table.stand(userId)
}

/** Before the next game residents leave their place to people who have only looked on. */
function giveWay(world: World, room: Room, table: GameTable) {
  if (table.isPlaying || !table.players.some((player) => isWaiting(world, player))) return
  const { ownerId } = world.rooms.get(room.id)!
  const looksOn = (id: number) => !isResident(world, id) && table.seatOf(id) === null
  const resident = table.players.find((player) => player && !player.isReady && isResident(world, player.userId))
  if (resident && resident.userId !== ownerId && [...room.inside].some(looksOn)) table.stand(resident.userId)
}

/** They would like to begin, and look at the board. */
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
    plan(table.openSeat() === null ? THINKING_MS : OPEN_MS)
  }
}

/** Somebody has left the room, and with it their game. Only for whose line was cut the clock runs on. */
export function leaveTable(world: World, room: Room, userId: number, isCut: boolean) {
  changeTable(world, room, (table) => (isCut && table.isPlaying ? table.goAway(userId) : table.stand(userId)))
  if (!isResident(world, userId)) later(world, GOODBYE_MS, 'goHome', { roomId: room.id })
}
