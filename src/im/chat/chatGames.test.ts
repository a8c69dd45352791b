/*
 * Tests invitations to a game against a test cloud, judging by the stack of layers, the room
 * manager and the log of opened games. Two tests start `sendGameInvite` without awaiting it,
 * because it stays pending until its dialog is closed; they close the dialog through the top layer
 * and only then await the promise. The last test compares the games of the chat with those that
 * the server offers.
 */
import { expect, test } from 'vitest'
import { residentIds } from '../../../cloud/people/seededPeople'
import { turnForward } from '../../../cloud/residents/clock'
import { openTestRoom } from '../../../testing/openTestRoom'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshMyConfig, refreshSelfInfo } from '../../account/ownUser'
import { layers } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { RoomRole } from '../../models/room'
import { fetchRoomGames } from '../../room/games/gamesApi'
import { chatGames, sendGameInvite } from './chatGames'

const fiveInARow = chatGames.find(({ name }) => name === '五子棋')!

const top = (name: string) => expect.poll(() => layers.peek().at(-1)!.path).toBe(name)

test('who asks somebody to play waits in their own room, or looks around meanwhile, and the other comes', async () => {
  const { world, me, games } = await openTestRoom()
  const peer = residentIds[8]!
  world.step(() => world.people.change(me.id, { isRealNameKnown: true }))
  // The world was changed on the server's side alone, so the app has to load its own copies again
  // before the invitation.
  await Promise.all([refreshSelfInfo(), refreshMyConfig()])

  const asking = sendGameInvite(peer, fiveInARow, '拉起面板')
  await top('chat_game_invite_dialog')
  layers.peek().at(-1)!.close(true)
  await top('/room')
  await asking
  await top('wait_to_play_game_alert')
  await expect.poll(() => games.log).toEqual([`open ${fiveInARow.gameId}`])
  // Closing with false leads out of the room's page without leaving the room: it stays the current
  // one, minimized, as the next lines check.
  layers.peek().at(-1)!.close(false)
  await top('/main')
  const own = find('RoomManager').room.peek()!
  expect([own.id, find('RoomManager').isMinimized.value]).toEqual([world.ownRooms.get(me.id), true])

  // The other comes by the clock of the world, so turning it by 20 seconds replaces a real wait.
  turnForward(world, 20_000)
  await expect.poll(() => own.state.members.value.has(peer)).toBe(true)
  find('RoomManager').leaveRoom()
  await expect.poll(() => world.whereabouts.has(me.id)).toBe(false)
  turnForward(world, 11_000)
  expect(world.whereabouts.get(peer)).not.toBe(own.id)
})

test('who is in their own room already, and writes over it, is asked there', async () => {
  const { entered, world, roomId, games } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  // Makes the test room the owner's own, so that the invitation is for the room in which they
  // already are.
  world.step(() => world.ownRooms.put(world.rooms.get(roomId)!.ownerId, roomId))
  await refreshSelfInfo()
  void navigateTo('/personal')
  const asking = sendGameInvite(residentIds[8]!, fiveInARow, '拉起面板')
  await top('chat_game_invite_dialog')
  layers.peek().at(-1)!.close(true)
  await asking
  await top('wait_to_play_game_alert')
  expect(layers.peek().map(({ path }) => path)).toEqual(['/main', '/personal', '/room', 'wait_to_play_game_alert'])
  // The same room object, still open, shows that the room was brought back to the top and not
  // entered anew.
  expect([find('RoomManager').room.peek(), room.isClosed]).toEqual([room, false])
  await expect.poll(() => games.log).toEqual([`open ${fiveInARow.gameId}`])
})

test('all that one can ask for is there to be played, and no game is taken for another', async () => {
  await (await startTestCloud()).signIn()
  const { data } = await fetchRoomGames()
  const played = data!.map(({ gameId }) => gameId)
  const asked = chatGames.map(({ gameId }) => gameId)
  expect(played).toEqual(expect.arrayContaining(asked))
  // A set drops repeats, so a list equals its own set only if it has none: [a, b, a] would shrink
  // to [a, b] and fail.
  for (const known of [played, asked, chatGames.map(({ icon }) => icon)])
    expect(known).toEqual([...new Set<unknown>(known)])
})
