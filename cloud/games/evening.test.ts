/*
 * Plays evenings of friends in a test cloud whose clock is turned by hand, to see when a resident
 * takes an empty seat. The helpers from start do one thing each and then check that no resident is
 * inside, so a test fails at the very step where one came in. Only waitAlone turns the clock
 * without that check, for the endings where a resident is expected.
 */
import { expect, test } from 'vitest'
import { ElementType, type ImMessage } from '../../src/models/im'
import { RoomPlayMode } from '../../src/models/room'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { startLogin } from '../people/logins'
import { addPerson } from '../people/people'
import { turnForward } from '../residents/clock'
import { isResident } from '../residents/residents'
import { enter, leave, liveRoom, putOut } from '../rooms/liveRoom'
import { createRoom } from '../rooms/records'
import type { GameTable } from './GameTable'
import { games } from './games'
import { changeTable, currentGame } from './gameTables'

const MINUTE = 60_000
/**
 * Waiting goes in pieces of this length with a check after each, so a resident who comes and goes
 * during a long wait can be noticed too.
 */
const TICK = 5000

/** Three friends, and the room of the first, which plays five in a row. After each of their steps no resident may be there. */
async function start() {
  const { world, origin: url } = await startTestCloud()
  const add = (nickname: string) => world.step(() => addPerson(world, { nickname, isRegistered: true }).id)
  const host = add('小梅')
  const game = { playMode: RoomPlayMode.game, gameId: games[0]!.id }
  const roomId = world.step(() => createRoom(world, host, '小梅的派对房', 'pad', game))
  const room = liveRoom(world, roomId)
  const { table } = currentGame(world, room)!
  const phone = openTestConnection({ url, userId: host, token: world.step(() => startLogin(world, host)) })
  await phone.isConnected()

  const residents = () => [...room.inside].filter((id) => isResident(world, id))
  const check = () => expect(residents()).toEqual([])
  function step(act: () => unknown) {
    world.step(act)
    check()
  }
  const change = (act: (table: GameTable, now: number) => boolean) => step(() => changeTable(world, room, act))
  const friend = (id: number) => ({
    id,
    come: () => step(() => enter(world, room, id)),
    go: () => step(() => leave(world, room, id)),
    // Leaves as go does, but the last argument tells the room that the connection was lost.
    isCutOff: () => step(() => leave(world, room, id, true)),
    lookAway: () => change((table) => table.goAway(id)),
    lookBack: () => change((table, now) => table.comeBack(id, now)),
    stand: () => change((table) => table.stand(id)),
    // Gets ready only if sitting down succeeded.
    play: () => change((table, now) => table.sit(id) && table.getReady(id, now)),
  })
  async function invite(guest: number, cmd: string, about: object) {
    const data = JSON.stringify({ cmd, data: about })
    const answer = await phone.say(guest, '', { elementType: ElementType.custom, data })
    expect(answer).toMatchObject({ code: 0 })
    return answer.data!
  }
  return {
    people: [friend(host), friend(add('阿博')), friend(add('小菜'))] as const,
    // The two invitations differ in their command and in where the room's number lies: here at the
    // top of the data, in the other one inside room.
    askByChat: (id: number) => invite(id, 'game_room_invite', { room_id: roomId, game_icon: 'assets/game.png' }),
    askFromInside: (id: number) => invite(id, 'room_invite', { room: { room_id: roomId } }),
    takeBack: async (invitation: ImMessage) =>
      expect(await phone.connection.recall(invitation)).toMatchObject({ code: 0 }),
    putOut: (id: number) => step(() => putOut(world, room, id)),
    seated: () => table.players.map((player) => player?.userId),
    // Expects a running game first, so each call also proves that the steps before it brought one
    // about. The player in the first seat then ends it by giving up.
    playOneGame() {
      expect(table.isPlaying).toBe(true)
      change((table) => table.giveUp(table.players[0]!.userId))
    },
    wait(ms: number) {
      for (let passed = 0; passed < ms; passed += TICK) {
        turnForward(world, TICK)
        check()
      }
    },
    waitAlone: (ms: number) => turnForward(world, ms),
    // True only if exactly one resident is inside while the game runs.
    isPlaying: () => table.isPlaying && residents().length === 1,
  }
}

// The parts share one room and table, and each goes on from where the last one ended, so moving or
// dropping one changes what the next ones test.
test('in a whole evening of three friends no resident takes a place that one of them has, had or was promised', async () => {
  const { people, askByChat, askFromInside, seated, playOneGame, wait, waitAlone, isPlaying } = await start()
  const [mei, bo, cai] = people

  // One is invited by chat, and comes late; meanwhile the host looks at other pages.
  mei.come()
  mei.play()
  await askByChat(bo.id)
  wait(MINUTE)
  mei.lookAway()
  // With the minute before, the invited friend's place has to stay free for nine minutes, most of
  // them while the host looks away.
  wait(8 * MINUTE)
  bo.come()
  bo.play()
  wait(MINUTE)
  expect(seated()).toEqual([mei.id, bo.id])
  mei.lookBack()
  playOneGame()

  // One reads a message, for minutes.
  bo.lookAway()
  mei.play()
  wait(5 * MINUTE)
  expect(seated()).toEqual([mei.id, bo.id])
  bo.lookBack()
  bo.play()
  playOneGame()

  // One goes, and the third was asked from inside the room.
  await askFromInside(cai.id)
  bo.go()
  mei.play()
  wait(9 * MINUTE)
  cai.come()
  cai.play()
  playOneGame()

  // They change places.
  bo.come()
  cai.stand()
  mei.play()
  wait(5 * MINUTE)
  bo.play()
  playOneGame()

  // Both are cut off in the middle of a game, as in a tunnel.
  mei.play()
  bo.play()
  for (const one of [mei, bo]) one.isCutOff()
  // Nobody gets ready again after this, so playOneGame passes only if the game has outlived the
  // cut of half a minute.
  wait(MINUTE / 2)
  for (const one of [mei, bo]) {
    one.come()
    one.lookBack()
  }
  playOneGame()

  // One is cut off when there is nobody else.
  cai.go()
  wait(5 * MINUTE)
  mei.play()
  bo.isCutOff()
  wait(2.5 * MINUTE)
  bo.come()
  bo.play()
  playOneGame()

  // In the end she is alone.
  bo.go()
  mei.play()
  // This friend left without being cut off and nobody else is invited, so within this time a
  // resident must have come and begun a game.
  waitAlone(3.5 * MINUTE)
  expect(isPlaying()).toBe(true)
})

test('nobody waits for a friend who is put out, or whose invitation is taken back', async () => {
  const { people, askByChat, takeBack, putOut, waitAlone, isPlaying } = await start()
  const [mei, bo, cai] = people
  for (const { come } of [mei, cai]) come()
  await takeBack(await askByChat(bo.id))
  putOut(cai.id)
  mei.play()
  // Twelve seconds have to be enough, unlike the minutes above: neither of the two has a claim to
  // the seat any more.
  waitAlone(12_000)
  expect(isPlaying()).toBe(true)
})
