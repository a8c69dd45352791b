/*
 * Plays through `matchGame` in a test world: a room with a place, no such room, and going back
 * during the search. A last test checks the order that the play history gives. The first three
 * build their own world and controller with `openParty`, and dispose of the controller at the end.
 */
import { expect, test } from 'vitest'
import { openTestRoom } from '../../../testing/openTestRoom'
import { routeHistory } from '../../../testing/routeHistory'
import { refreshMyConfig, refreshSelfInfo } from '../../account/ownUser'
import { layers } from '../../core/layers'
import { goBack } from '../../core/navigation'
import { find } from '../../core/services'
import { RoomGameModel } from '../../models/game'
import { orderGameTypesByHistory, recordGameTypeHistory } from '../games/gameHistory'
import { PartyPageController } from './PartyPageController'

/**
 * A bigint, since the number is beyond 2^53 and would lose digits as an ordinary one.
 */
const FIVE = RoomGameModel.of({ gameId: 1676069429630722049n, name: '五子棋' })

/** Somebody with a phone number and a name that is known, on the party tab. */
async function openParty() {
  const cloud = await openTestRoom()
  const { world, me } = cloud
  world.step(() => world.people.change(me.id, { isRealNameKnown: true }))
  // Comes after the change to the world, so that the stores hold the changed person before the
  // controller is used.
  await Promise.all([refreshSelfInfo(), refreshMyConfig()])
  return { ...cloud, party: new PartyPageController() }
}

const playsFive = (world: Awaited<ReturnType<typeof openParty>>['world']) =>
  world.rooms.values({ fits: ({ gameId }) => gameId === FIVE.gameId })[0]!

test('a tap on a game leads to a place in it', async () => {
  const { party, world, games } = await openParty()
  await party.matchGame(FIVE)
  await expect.poll(() => find('RoomManager').room.value?.id).toBe(playsFive(world).id)
  await expect.poll(() => games.log).toEqual([`open ${FIVE.gameId}`])
  games.events!.onEvent('onGameStarted', {})
  await expect.poll(() => games.log).toContain('app_common_self_ready')
  party.dispose()
})

test('where nobody plays, the own room opens on the game after five seconds', async () => {
  const { party, world, me, games } = await openParty()
  // Takes the game out of the room that plays it, so that the search finds no place.
  world.step(() => world.rooms.change(playsFive(world).id, { playMode: 0, gameId: 0n }))
  const begin = Date.now()
  await party.matchGame(FIVE)
  // The 100 ms below five seconds leave room for inexact timers.
  expect(Date.now() - begin).toBeGreaterThan(4900)
  // A function, so that each poll reads the world again; the own room may not exist at first.
  const own = () => world.rooms.get(world.ownRooms.get(me.id) ?? 0)
  await expect.poll(() => own()?.gameId).toBe(FIVE.gameId)
  await expect.poll(() => games.log).toEqual([`open ${FIVE.gameId}`])
  expect(find('RoomManager').room.peek()!.id).toBe(own()!.id)
  party.dispose()
})

test('who goes back while a room is looked for stays where they are', async () => {
  const { party, hold } = await openParty()
  const release = hold('/api/v1/room/game/match')
  const matching = party.matchGame(FIVE)
  // Going back must wait for this layer, otherwise it would not be the search that is left.
  await expect.poll(() => layers.peek().at(-1)!.name).toBe('game_match')
  goBack()
  release()
  await matching
  // Gives a room that is wrongly entered late the time to appear in the history.
  await new Promise((soon) => setTimeout(soon, 100))
  expect(routeHistory()).toEqual(['/main'])
  party.dispose()
})

test('what was played last stands first, up to twenty games', () => {
  const game = (gameId: bigint) => RoomGameModel.of({ gameId })
  // Game 7 is recorded twice but counts once, at its later place: the order is `FIVE`, 7, 3. Game
  // 5 was never played and comes last.
  for (const id of [7n, 3n, 7n, FIVE.gameId]) recordGameTypeHistory(id)
  const inOrder = (...ids: bigint[]) => orderGameTypesByHistory(ids.map(game)).map(({ gameId }) => gameId)
  expect(inOrder(3n, 5n, 7n, FIVE.gameId)).toEqual([FIVE.gameId, 7n, 3n, 5n])
  // Adds 19 games, 100 to 118. With `FIVE` that makes twenty, so 7 and 3 drop out and keep the
  // order they are given in, 3 before 7.
  for (let id = 100n; id < 119n; id++) recordGameTypeHistory(id)
  expect(inOrder(3n, 7n, FIVE.gameId)).toEqual([FIVE.gameId, 3n, 7n])
})
