/*
 * Lets residents play: `playAlong` either makes the moves awaited from them or seats one opposite
 * somebody who is ready. Each change goes through `changeTable`, which shows it to everybody and
 * plans what follows.
 */
import { companyFor, isResident } from '../residents/company'
import type { Deeds, DeedTable } from '../residents/later'
import { enter, liveRoom } from '../rooms/live'
import type { Room } from '../rooms/Room'
import type { World } from '../World'
import { SEATS } from './Rules'
import { changeTable, playedIn } from './tables'

/** Somebody who lives here and has the time: of those inside, or else from outside. */
function findPartner(world: World, room: Room, waiting: number): number | undefined {
  const free = companyFor(world, { id: waiting }, Math.random)
  // Whoever is in another room stays there. A partner from outside enters before sitting down,
  // since `changeTable` takes absent players off the table between games.
  const partner = free.find((id) => room.inside.has(id)) ?? free.find((id) => !world.whereabouts.has(id))
  if (partner && !room.inside.has(partner)) enter(world, room, partner)
  return partner
}

function playAlong(world: World, { roomId, version }: Deeds['playAlong']) {
  const room = liveRoom(world, roomId)
  const { table } = playedIn(world, room) ?? {}
  // The table has changed since this was planned, so the plan no longer fits it.
  if (table?.version !== version) return
  if (table.isPlaying) {
    for (const seat of table.awaited()) {
      const { userId } = table.players[seat]!
      if (isResident(world, userId))
        changeTable(world, room, (_, now) => table.play(userId, table.guess(seat, Math.random), now))
    }
    return
  }
  const waiting = table.players.find((player) => player?.isReady)
  if (!waiting) return
  const other = table.players[SEATS.find((seat) => table.players[seat] !== waiting)!]
  const partner = other && !other.isAway ? other.userId : findPartner(world, room, waiting.userId)
  // A person in the other seat gets ready by themselves; only residents are seated from here.
  if (!partner || !isResident(world, partner)) return
  changeTable(world, room, (_, now) => table.sit(partner) && table.getReady(partner, now))
}

/** Residents play badly, so that one window is enough to try a game. */
export const gameDeeds: Partial<DeedTable> = {
  playAlong,
  checkGameClock: (world, { roomId }) =>
    void changeTable(world, liveRoom(world, roomId), (table, now) => table.checkClock(now)),
}
