/*
 * Runs the room's game service in a test room and reads `games.log`, where the test platform notes
 * each page opened or closed and each state sent to a game. `games.events` holds the callbacks of
 * the page opened last, so the tests play the game's part by calling them. Opening a page and
 * joining its table take asynchronous steps, hence the polling before most comparisons.
 */
import { beforeEach, expect, type MockInstance, onTestFinished, test, vi } from 'vitest'
import { addPerson } from '../../../cloud/people/people'
import { enter, leave } from '../../../cloud/rooms/liveRoom'
import { openTestRoom } from '../../../testing/openTestRoom'
import { speedUpTime } from '../../../testing/speedUpTime'
import { layers } from '../../core/layers'
import { OneShot } from '../../core/OneShot'
import { cutAt } from '../../core/reachability'
import { find } from '../../core/services'
import { isAppSeen } from '../../core/upToDate'
import { RoomRole } from '../../models/room'
import * as toasts from '../../ui/toast'
import { updateRoomMode } from '../roomApi'
import { playParameters } from './playParameters'
import { startPlayGame } from './startPlayGame'

let showToast: MockInstance
beforeEach(() => void (showToast = vi.spyOn(toasts, 'showToast')))

/**
 * Above 2^53, so it would lose its last digits as a plain number; the log shows whether they
 * survive.
 */
const FIVE = 1676069429630722049n
/** What opens the first game as well. */
const ANY = 1468180338417074177n

// `wanted` drives all of this: it turns null when the room is made small or leaves game mode, and
// each change closes the old page before another opens.
test('the room shows the game that it plays, with all its digits, and none while it is small', async () => {
  const { entered, enter, games, roomId } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  room.games.joinAndReadyInGame(FIVE)
  // Takes what it has compared out of the log, so each call names only the deeds since the last
  // one.
  const expectNext = async (...deeds: string[]) => {
    await expect.poll(() => games.log.length).toBe(deeds.length)
    expect(games.log.splice(0)).toEqual(deeds)
  }
  expect(await room.games.switchRoomGame(FIVE)).toBe(true)
  await expectNext(`open ${FIVE}`)
  games.events!.onEvent('onGameStarted', {})
  // A second start of the same page must not join twice: `joining` already holds that page.
  games.events!.onEvent('onGameStarted', {})
  await expectNext('app_common_self_in', 'app_common_self_ready')

  find('RoomManager').minimizeToFloatWindow()
  await expectNext(`close ${FIVE}`)
  enter()
  await expectNext(`open ${FIVE}`)
  await room.games.switchRoomGame(ANY)
  await expectNext(`close ${FIVE}`, `open ${ANY}`)
  await updateRoomMode(roomId, 0)
  await expectNext(`close ${ANY}`)
})

// `startPlayGame` notes the game to join first and switches the room only after `room.joined`,
// which the delayed `joinGroup` holds back here.
test('who comes to play over a slow connection turns the room to the game once they are in it', async () => {
  const { roomId, games } = await openTestRoom({ role: RoomRole.owner })
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  const service = find('ImConversationService')
  const { joinGroup } = service
  const delay = new OneShot()
  vi.spyOn(service, 'joinGroup').mockImplementationOnce((group) => delay.done.then(() => joinGroup(group)))
  find('RoomManager').enterRoom(roomId, null, playParameters(FIVE))
  await expect.poll(() => find('RoomManager').room.value).not.toBeNull()
  // The spy has to be in place before the entry operation runs, so it is set as soon as the room
  // exists.
  const beginning = vi.spyOn(find('RoomManager').room.value!.games, 'joinAndReadyInGame')
  await expect.poll(() => beginning.mock.calls).toEqual([[FIVE]])
  delay.complete()
  await expect.poll(() => games.log).toEqual([`open ${FIVE}`])
})

test('a game that nobody wants any more ends at once; one that does not load can be tried again', async () => {
  const { entered, games, hold } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  // The page opens without waiting for the code, which it gets as a promise; so both games open
  // while the answer is held.
  const release = hold('/api/v1/game/sud/code')
  await room.games.switchRoomGame(ANY)
  await expect.poll(() => games.log).toEqual([`open ${ANY}`])
  // Kept from the first page, because `games.events` is replaced when the second one opens.
  const { onGone } = games.events!
  await room.games.switchRoomGame(FIVE)
  await expect.poll(() => games.log).toEqual([`open ${ANY}`, `close ${ANY}`, `open ${FIVE}`])
  // Comes from a page already closed, so `isWanted` is false and the second game must not fail by
  // it.
  onGone()
  release()
  games.events!.onEvent('onGameStarted', {})
  expect(room.games.status.value).toBe('shown')
  games.events!.onGone()
  expect(room.games.status.value).toBe('failed')
  room.games.reload()
  await expect.poll(() => games.log.at(-1)).toBe(`open ${FIVE}`)
  expect(room.games.status.value).toBe('loading')
})

// Only a page still loading is reloaded after a cut: at once, then after 3 s, then 6 s, each wait
// twice the last while it stays silent.
test('a game that was on its way in a cut is asked for again; one that is there goes on', async () => {
  const { entered, games } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  speedUpTime()
  await room.games.switchRoomGame(FIVE)
  await expect.poll(() => games.log).toEqual([`open ${FIVE}`])
  cutAt.value = performance.now()
  const again = [`close ${FIVE}`, `open ${FIVE}`]
  // Just the first five entries count, since further tries may already have followed in the
  // sped-up time.
  await expect.poll(() => games.log.slice(0, 5)).toEqual([`open ${FIVE}`, ...again, ...again])
  games.events!.onEvent('onGameStarted', {})
  // Nobody asked to join, so the start itself logs nothing, and any growth after the second cut
  // would be a reload.
  const { length } = games.log
  cutAt.value = performance.now()
  expect(games.log).toHaveLength(length)
})

// Guests are announced while the question stands, while the room is small and while the app is out
// of sight; the three parts of this test go through these in turn.
test('who waits elsewhere for a guest hears of everybody who enters, and is asked until they have answered', async () => {
  // The whole list of toasts is compared below, so none from before may be left in it.
  showToast.mockClear()
  const { entered, world, live } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  const come = async (nickname: string) => {
    world.step(() => enter(world, live, addPerson(world, { nickname }).id))
    await expect.poll(() => showToast.mock.lastCall?.[0]).toBe(`${nickname} 进入了房间`)
  }
  const playing = startPlayGame(room, FIVE, { awaitsGuest: true })
  const question = () => layers.peek().find(({ name }) => name === 'wait_to_play_game_alert')
  await expect.poll(question).toBeDefined()
  expect(showToast.mock.calls).toEqual([['你已上麦，大家能听到你说话']])
  await come('路人')
  // False is the answer "wait elsewhere", which makes the room small; a dialog that ends without
  // an answer doesn't.
  question()!.close(false)
  await playing
  expect([question(), find('RoomManager').isMinimized.value]).toEqual([undefined, true])
  await come('另一个路人')
  await come('朋友')

  // `isAppSeen` is shared by all tests, so it is set back even if this one fails.
  onTestFinished(() => void (isAppSeen.value = true))
  isAppSeen.value = false
  showToast.mockClear()
  const guests = ['小南', '小北', '小西'].map((nickname) => world.step(() => addPerson(world, { nickname }).id)!)
  for (const id of guests) world.step(() => enter(world, live, id))
  await expect.poll(() => room.state.members.value.has(guests[2]!)).toBe(true)
  world.step(() => leave(world, live, guests[0]!))
  // Names are filtered by who is still a member when the toast can be read, so the leaving must
  // have arrived before the app is seen again.
  await expect.poll(() => room.state.members.value.has(guests[0]!)).toBe(false)
  expect(showToast).not.toHaveBeenCalled()
  isAppSeen.value = true
  // Three entered and the first left: one toast names the other two. The first call of
  // `nameGuests` takes all the names, and the later ones find none.
  await expect.poll(() => showToast.mock.calls).toEqual([['小北、小西 进入了房间']])
})

// Only the state `playing` aborts the signal from `untilBegun`. The question then goes unanswered,
// so the room stays large.
test('whoever waits for a guest is asked no more once the game has begun', async () => {
  const { entered, games } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  const playing = startPlayGame(room, FIVE, { awaitsGuest: true })
  const question = () => layers.peek().find(({ name }) => name === 'wait_to_play_game_alert')
  await expect.poll(question).toBeDefined()
  games.events!.onEvent('onGameStateChange', { state: 'waiting' })
  expect(question()).toBeDefined()
  games.events!.onEvent('onGameStateChange', { state: 'playing' })
  await playing
  expect([question(), find('RoomManager').isMinimized.value]).toEqual([undefined, false])
})

test('who makes the room small while they join its game joins once they are back', async () => {
  const { entered, enter, games } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  room.games.joinAndReadyInGame(FIVE)
  await room.games.switchRoomGame(FIVE)
  await expect.poll(() => room.games.game.value).not.toBeNull()
  // The table never answers this page, so `gameToJoin` is kept when it closes, and the next page,
  // being another object than `joining`, asks again.
  vi.spyOn(room.games.game.value!, 'notifyStateChange').mockReturnValue(new Promise(() => {}))
  games.events!.onEvent('onGameStarted', {})
  find('RoomManager').minimizeToFloatWindow()
  enter()
  await expect.poll(() => games.log).toEqual([`open ${FIVE}`, `close ${FIVE}`, `open ${FIVE}`])
  games.events!.onEvent('onGameStarted', {})
  await expect.poll(() => games.log.slice(3)).toEqual(['app_common_self_in', 'app_common_self_ready'])
})

// Without the owner's role the request is refused; the toast carries the message of the answer,
// not the general text for a failed switch.
test('somebody who may not change the game reads why', async () => {
  const { entered } = await openTestRoom()
  const room = await entered()
  expect(await room.games.switchRoomGame(FIVE)).toBe(false)
  expect(showToast).toHaveBeenCalledWith('你不能管理这个房间')
})
