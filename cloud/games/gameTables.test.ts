/*
 * Plays at real tables from both ends: pages connect by socket, ask for something and are sent the
 * table, while the tests also change the world behind them directly. `openTable` prepares a room
 * that plays, `look` opens a page for it, and `begin` brings a resident to the other seat. Waiting
 * times pass when `turnForward` moves the clock, but messages need real time, so what a page shows
 * is mostly polled.
 */
import { io } from 'socket.io-client'
import { expect, onTestFinished, test } from 'vitest'
import { RoomPlayMode, RoomRole } from '../../src/models/room'
import { fetchGameCode } from '../../src/room/games/gamesApi'
import { updateRoomMode } from '../../src/room/roomApi'
import { openTestRoom } from '../../testing/openTestRoom'
import { addPerson } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { later } from '../residents/later'
import { isResident } from '../residents/residents'
import { enter, leave, letIn, liveRoom } from '../rooms/liveRoom'
import { createRoom } from '../rooms/records'
import type { World } from '../World'
import { findRoomToPlay } from './findRoomToPlay'
import { games } from './games'
import { changeTable, currentGame } from './gameTables'
import { promisePlace } from './promisedPlaces'
import type { TableView } from './TableView'

const five = games[0]!.id
type Page = ReturnType<Awaited<ReturnType<typeof openTable>>['look']>

/** A room that plays, and the page of somebody in it. */
async function openTable() {
  const room = await openTestRoom({ role: RoomRole.owner })
  await room.entered()
  // Without this mode `currentGame` gives null, and the room has no table.
  expect((await updateRoomMode(room.roomId, 1, five)).isSuccess).toBe(true)
  const { data } = await fetchGameCode(room.me.id)

  /** What the page sees, and what it can ask for. */
  function look({ code = data!.code, roomId = room.roomId } = {}) {
    // `forceNew` gives each page a connection of its own; otherwise two pages in one test could
    // share one.
    const socket = io(`${room.origin}/games`, {
      path: '/messages',
      transports: ['websocket'],
      forceNew: true,
      auth: { code, room: String(roomId), game: String(five) },
    })
    onTestFinished(() => void socket.disconnect())
    // The handlers below replace `table` with each message, so tests must read `page.table` anew
    // and not keep an old one.
    const page = { socket, table: null as TableView<{ stones: number[] }> | null, refusal: '' }
    socket.on('table', (table) => void (page.table = table))
    socket.on('connect_error', ({ message }) => void (page.refusal = message))
    // Waits for the cloud's answer: 0 if it was done, 1 if the table or the rules refused it.
    const ask = async (what: string, about?: unknown) => (await socket.emitWithAck(what, about, null)).errorCode
    // Adds `ask` to the same object that the handlers write to. A copy would keep `table` null for
    // good.
    return Object.assign(page, { ask })
  }
  const stranger = () => room.world.step(() => addPerson(room.world, { isRegistered: true }).id)
  return { ...room, look, stranger }
}

/** Nobody else is there: after ten seconds a resident plays along. */
async function begin(world: World, page: Page) {
  await page.ask('in')
  await page.ask('ready')
  // This is `OPEN_MS`, the time after which `planResidents` lets a resident take the empty seat.
  turnForward(world, 10_000)
  await expect.poll(() => page.table!.awaited).toEqual([0])
}

test('alone at a table one has a partner after ten seconds, who answers each move', async () => {
  const { look, world } = await openTable()
  const page = look()
  await expect.poll(() => page.table?.players).toEqual([null, null])
  expect([await page.ask('in'), await page.ask('ready')]).toEqual([0, 0])
  // Nine seconds and one more: the resident may come at ten, but not before.
  turnForward(world, 9000)
  expect(page.table!.awaited).toEqual([])
  turnForward(world, 1000)
  await expect.poll(() => page.table!.awaited).toEqual([0])
  expect(await page.ask('move', 112)).toBe(0)
  // A resident thinks for 1.5 seconds, after what is still being shown; three seconds leave room
  // for both.
  turnForward(world, 3000)
  await expect.poll(() => page.table!.state!.stones.length).toBe(2)
})

test('who thinks for more than a minute has lost, and can play again', async () => {
  const { look, world } = await openTable()
  const page = look()
  await begin(world, page)
  turnForward(world, 59_000)
  expect(page.table?.result).toBeNull()
  turnForward(world, 2000)
  await expect.poll(() => page.table!.result).toMatchObject({ hasWon: false, by: 'time' })
  expect(await page.ask('ready')).toBe(0)
  turnForward(world, 3000)
  await expect.poll(() => page.table!.result).toBeNull()
})

// Each case meets one half of `isWanted` in `leaveSeatToPeople`: the first person is in the room
// without a seat, the second isn't there but has a promised place.
test.each([
  ['has only looked on', (...[world, room, id]: Parameters<typeof enter>) => enter(world, room, id)],
  [
    'was asked to come meanwhile',
    (...[world, room, id]: Parameters<typeof enter>) => promisePlace(world, room, id, 'asked'),
  ],
])('a resident leaves the next game to somebody who %s', async (_, wantToPlay) => {
  const { look, world, roomId, stranger } = await openTable()
  const page = look()
  await begin(world, page)
  const other = stranger()
  world.step(() => wantToPlay(world, liveRoom(world, roomId), other))
  // Going out ends the game that runs, since residents keep their seat during one. Being ready
  // again makes the page's person wait, and only then is the seat opposite given up.
  await page.ask('out')
  await page.ask('in')
  await page.ask('ready')
  // An empty seat gives undefined here, whereas a resident who still sat there would give their
  // own `isReady`.
  await expect.poll(() => page.table!.players.map((player) => player?.isReady)).toEqual([true, undefined])
})

test('with another person in the room no uninvited resident comes, nor right after they have gone', async () => {
  const { look, world, roomId, stranger } = await openTable()
  const page = look()
  const room = liveRoom(world, roomId)
  await page.ask('in')
  await page.ask('ready')
  turnForward(world, 9000)
  const friend = stranger()
  const isTaken = () => !currentGame(world, room)!.table.players.includes(null)
  // The friend may come in but hasn't entered yet. That alone must hold residents back, though the
  // ten seconds are over after one more.
  letIn(world, room, friend)
  turnForward(world, 15_000)
  expect(isTaken()).toBe(false) // a slow connection may need so long to enter
  world.step(() => enter(world, room, friend))
  turnForward(world, 3_600_000)
  expect(isTaken()).toBe(false)
  world.step(() => leave(world, room, friend))
  // Having left counts for a while too: after 170 seconds no resident has come, after 190 one has.
  turnForward(world, 170_000)
  expect(isTaken()).toBe(false)
  turnForward(world, 20_000)
  expect(isTaken()).toBe(true)
})

test('a page changes nothing that the rules do not allow', async () => {
  const { look, world, roomId } = await openTable()
  const page = look()
  await expect.poll(() => page.table).not.toBeNull()
  expect(await page.ask('move', 0)).toBe(1) // watches
  await begin(world, page)
  // Fields run from 0 to 224, so -1 and 225 lie just outside. The others are no whole numbers at
  // all.
  const wrong = [-1, 225, 'x', null, { field: 1 }]
  for (const move of wrong) expect(await page.ask('move', move)).toBe(1)
  expect(await page.ask('move', 0)).toBe(0)
  expect(await page.ask('move', 1)).toBe(1) // not their turn any more

  const elsewhere = world.rooms.keys().find((id) => id !== roomId)!
  // The first has a code that nobody was given, the second a good code, but for a room its person
  // isn't in.
  const strangers = [look({ code: 'guessed' }), look({ roomId: elsewhere })]
  await expect.poll(() => strangers.map(({ refusal }) => refusal)).toEqual(['expired', 'outside'])
})

test('a cut connection gives ten seconds more; a table that all have left is empty', async () => {
  const { look, world, roomId, me, connections } = await openTable()
  const page = look()
  await begin(world, page)
  // Closes the connection beneath the socket, as a lost network would. The client then connects
  // again by itself, which it wouldn't do after `disconnect`.
  page.socket.io.engine.close()
  await expect.poll(() => page.table!.leftMs[0]).toBeGreaterThan(60_000)
  connections.groups.putOut(liveRoom(world, roomId).channel, me.id)
  // Longer than the minute and the ten seconds more, so the game ends. Only then may
  // `freeLeftSeats` free the seats of those who are gone.
  turnForward(world, 80_000)
  expect(currentGame(world, liveRoom(world, roomId))!.table.players[0]).toBeNull()
})

test('who is cut off for half a minute finds their game with a resident as it was', async () => {
  const { look, world, roomId, me, others } = await openTable()
  const page = look()
  const room = liveRoom(world, roomId)
  // With the others gone, `room.inside` counts just the person and the resident.
  for (const id of others) world.step(() => leave(world, room, id))
  await begin(world, page)
  const { table } = currentGame(world, room)!
  // The last argument says that the connection was cut, so `leaveTable` marks the player as away
  // instead of making them stand up.
  world.step(() => leave(world, room, me.id, true))
  turnForward(world, 30_000)
  expect([table.isPlaying, room.inside.size]).toEqual([true, 1])
  world.step(() => enter(world, room, me.id))
  expect(await page.ask('move', 112)).toBe(0)
  world.step(() => leave(world, room, me.id, true))
  // Now nobody comes back: the time to think runs out, and the resident goes too, which leaves the
  // room empty.
  turnForward(world, 200_000)
  expect([table.isPlaying, room.inside.size]).toEqual([false, 0])
})

test('a game that the room has ended is over, also when it is chosen again', async () => {
  const { look, world, roomId } = await openTable()
  const page = look()
  await begin(world, page)
  await updateRoomMode(roomId, 0)
  // The same game again, so that a table kept from before would be found by `currentGame` and show
  // the old players.
  await updateRoomMode(roomId, 1, five)
  page.socket.disconnect().connect()
  await expect.poll(() => page.table!.players).toEqual([null, null])
})

test('whoever was put out of the room moves nothing there any more', async () => {
  const { look, world, roomId, me, connections } = await openTable()
  const page = look()
  await begin(world, page)
  connections.groups.putOut(liveRoom(world, roomId).channel, me.id)
  // The page still gets an answer, but a refusal, although field 0 is free and it was their turn.
  expect(await page.ask('move', 0)).toBe(1)
})

test('who leaves the room has lost at once; who gives up too, and keeps the place; the result is theirs alone', async () => {
  const { look, world, roomId, me, others } = await openTable()
  const room = liveRoom(world, roomId)
  const [friend, next] = others as [number, number]
  const { table } = currentGame(world, room)!
  // Goes through `changeTable` as pages do, because the friend has no page to ask from.
  const change = (act: (now: number) => boolean) => world.step(() => changeTable(world, room, (_, now) => act(now)))
  const play = () => {
    // Whoever sits first gets seat 0. In the second round both still have their seats, and `sit`
    // must allow that for `getReady` to be reached.
    for (const id of [me.id, friend]) change((now) => table.sit(id) && table.getReady(id, now))
    expect(table.isPlaying).toBe(true)
  }
  const page = look()
  play()
  expect(await page.ask('giveUp')).toBe(0)
  await expect.poll(() => page.table?.result).toMatchObject({ hasWon: false, by: 'givingUp' })
  expect(page.table!.players.map((player) => player?.hasWon)).toEqual([false, true])

  play()
  // Not cut off this time, so they stand up in the middle of the game and lose it without any
  // wait.
  world.step(() => leave(world, room, friend))
  await expect.poll(() => page.table?.result).toMatchObject({ hasWon: true, by: 'leaving' })

  change(() => table.sit(next))
  // A code made by hand that never expires, to look at the table as the next person.
  world.step(() => world.gameCodes.put('next', { userId: next, roomId, until: Infinity }))
  const other = look({ code: 'next' })
  await expect.poll(() => other.table?.mySeat).toBe(1)
  // They took the seat after the game, so they neither won nor lost: `hasWon` is null, and the
  // winner is named instead.
  expect(other.table!.result).toEqual({ winner: me.nickname, hasWon: null, by: 'leaving' })
})

test('a search leads to people first: one to each place, and nobody to a promised one, or to who is away', async () => {
  const { look, world, roomId, stranger } = await openTable()
  const [friend, first, second] = [stranger(), stranger(), stranger()]
  const room = liveRoom(world, roomId)
  // Asking is not without effect: a search that finds the room also promises its place to this
  // person.
  const isSent = (id: number) => findRoomToPlay(world, id, games[0], world.rooms.keys()) === room
  const page = look()
  await page.ask('in')
  await page.ask('ready')
  page.socket.disconnect()
  await expect.poll(() => currentGame(world, room)!.table.players[0]?.isAway).toBe(true)
  // The only player is away, and a search counts nobody who is away as an opponent.
  expect(isSent(first)).toBe(false)
  page.socket.connect()
  await expect.poll(() => currentGame(world, room)!.table.players[0]?.isAway).toBe(false)

  promisePlace(world, room, friend, 'asked')
  // A promise keeps others out, but not the one who has it.
  expect([isSent(first), isSent(friend)]).toEqual([false, true])
  world.step(() => enter(world, room, friend))
  // Leaving removes the friend's promise in `leaveTable`, so the place can be promised anew.
  world.step(() => leave(world, room, friend))
  // The first search promises the place to `first`, who finds it again when asking twice; `second`
  // comes too late.
  expect([isSent(first), isSent(first), isSent(second)]).toEqual([true, true, false]) // an answer may get lost
})

test('residents who are banned from a room don’t come to play there, nor when they are asked', async () => {
  const { look, world, roomId } = await openTable()
  // Two residents who are in no room now: one will be asked to come, the other gets their ban
  // lifted later.
  const [asked, free] = residentIds.filter((id) => isResident(world, id) && !world.whereabouts.has(id))
  world.step(() => {
    for (const id of residentIds) {
      world.roomBlacklist.put([roomId, id], Date.now())
      if (world.whereabouts.get(id) === roomId) leave(world, liveRoom(world, roomId), id)
    }
    later(world, 0, 'comeToPlay', { userId: asked!, roomId })
  })
  const page = look()
  await page.ask('in')
  await page.ask('ready')
  // Enough for the invitation, due at once, and for the ten seconds after which a resident would
  // sit down uninvited.
  turnForward(world, 60_000)
  expect(currentGame(world, liveRoom(world, roomId))!.table.players[1]).toBeNull()
  // Only this resident may come now, so it is clear who must take the seat.
  world.step(() => world.roomBlacklist.remove([roomId, free!]))
  // Nobody has touched the table since, so residents must have kept looking by themselves; eleven
  // seconds cover one more wait of ten.
  turnForward(world, 11_000)
  expect(currentGame(world, liveRoom(world, roomId))!.table.players[1]?.userId).toBe(free)
})

test('a resident who is asked into another room comes once their game is over', async () => {
  const { look, world, roomId, stranger } = await openTable()
  const page = look()
  await begin(world, page)
  const { table } = currentGame(world, liveRoom(world, roomId))!
  // `begin` has put the page's person on seat 0, so the resident sits on seat 1.
  const resident = table.players[1]!.userId
  const other = world.step(() =>
    createRoom(world, stranger(), '', 'pad', { playMode: RoomPlayMode.game, gameId: five }),
  )
  world.step(() => {
    enter(world, liveRoom(world, other), world.rooms.get(other)!.ownerId)
    later(world, 0, 'comeToPlay', { userId: resident, roomId: other })
  })
  // Well within the minute for the first move, so the game can't have ended by time: the resident
  // has stayed despite the invitation.
  turnForward(world, 20_000)
  expect(table.isPlaying).toBe(true)
  await page.ask('giveUp')
  turnForward(world, 10_000)
  expect(world.whereabouts.get(resident)).toBe(other)
})
