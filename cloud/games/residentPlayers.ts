import { type Deeds, type DeedTable, later } from '../residents/later'
import { isResident, residentsFor } from '../residents/residents'
import { enter, leave, liveRoom } from '../rooms/liveRoom'
import { refusalFor } from '../rooms/moderation'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import { changeTable, currentGame, isWaiting, OPEN_MS } from './gameTables'
import { isAlone } from './promisedPlaces'
import { SEATS } from './Rules'

// How residents play: they take a free seat, make their moves, and leave again.

function invite(world: World, room: Room, guest: number) {
  if (room.inside.has(guest)) return
  const from = world.whereabouts.get(guest)
  if (from) leave(world, liveRoom(world, from), guest)
  enter(world, room, guest)
  later(world, OPEN_MS, 'goHome', { roomId: room.id, guest, from })
}

const mayEnter = (world: World, room: Room, userId: number) => !refusalFor(world, world.rooms.get(room.id)!, userId)

function isPlaying(world: World, userId: number): boolean {
  const roomId = world.whereabouts.get(userId)
  const { table } = (roomId !== undefined && currentGame(world, liveRoom(world, roomId))) || {}
  return !!table?.isPlaying && table.seatOf(userId) !== null
}

/** A resident for somebody who is alone: one of those inside, or else one who has time and comes in for it. */
function findPartner(world: World, room: Room, waiting: number): number | undefined {
  if (!isAlone(world, room, waiting)) return
  const free = residentsFor(world, { id: waiting }).filter((id) => mayEnter(world, room, id))
  const partner = free.find((id) => room.inside.has(id)) ?? free.find((id) => !world.whereabouts.has(id))
  if (partner) invite(world, room, partner)
  return partner
}

function playAlong(world: World, { roomId, version }: Deeds['playAlong']) {
  const room = liveRoom(world, roomId)
  const { table } = currentGame(world, room) ?? {}
  if (table?.version !== version || table.isPlaying) return
  const waiting = table.players.find((player) => isWaiting(world, player))
  if (!waiting) return
  const other = table.players[SEATS.find((seat) => table.players[seat] !== waiting)!]
  const partner = other?.userId ?? findPartner(world, room, waiting.userId)
  // Other people may leave, or not come at all, and residents have time again.
  if (!partner) return later(world, OPEN_MS, 'playAlong', { roomId, version })
  if (!isResident(world, partner)) return
  changeTable(world, room, (_, now) => table.sit(partner) && table.getReady(partner, now))
}

function takeTurn(world: World, { roomId, seat, until }: Deeds['takeTurn']) {
  const room = liveRoom(world, roomId)
  const { table } = currentGame(world, room) ?? {}
  const player = table?.players[seat]
  if (!player || player.until !== until || !table.awaited().includes(seat)) return
  changeTable(world, room, (_, now) => table.play(player.userId, table.pickMove(seat, Math.random), now))
}

function comeToPlay(world: World, { userId, roomId }: Deeds['comeToPlay']) {
  if (!world.rooms.has(roomId)) return
  const room = liveRoom(world, roomId)
  const { table } = currentGame(world, room) ?? {}
  if (room.inside.size === 0 || typeof table?.emptySeat() !== 'number' || !mayEnter(world, room, userId)) return
  // Whoever they play with now would have won by that.
  if (isPlaying(world, userId)) return later(world, OPEN_MS, 'comeToPlay', { userId, roomId })
  invite(world, room, userId)
  changeTable(world, room, (table, now) => table.sit(userId) && table.getReady(userId, now))
}

function goHome(world: World, about: Deeds['goHome']) {
  const { roomId, guest, from } = about
  const room = liveRoom(world, roomId)
  if (!room.inside.has(guest)) return
  // Whoever was cut off in a game may come back to it: their clock ends it.
  const isNeeded = currentGame(world, room)?.table.isPlaying || [...room.inside].some((id) => !isResident(world, id))
  if (isNeeded) return later(world, OPEN_MS, 'goHome', about)
  leave(world, room, guest)
  if (from && mayEnter(world, liveRoom(world, from), guest)) enter(world, liveRoom(world, from), guest)
}

/** Residents play badly, so that one window is enough to try a game. */
export const gameDeeds: Partial<DeedTable> = {
  playAlong,
  takeTurn,
  comeToPlay,
  goHome,
  checkGameClock: (world, { roomId }) =>
    void changeTable(world, liveRoom(world, roomId), (table, now) => table.checkClock(now)),
}
