/*
 * Plays visits to a room against the cloud that `openTestRoom` sets up, with late answers, cut
 * connections, bans, and other tabs or devices in between. The tests compare two sides: the room
 * and `RoomManager` as the app has them, and `live` and `world`, which hold who is inside and
 * seated in the cloud. By holding back or losing answers a test chooses the order in which things
 * arrive. What should happen is polled for; what should not happen is looked for after a fixed
 * wait, or after a later event.
 */
import { beforeEach, expect, type MockInstance, onTestFinished, test, vi } from 'vitest'
import { enter, letIn, putOut, tell, userIn } from '../../cloud/rooms/liveRoom'
import { openTestConnection } from '../../testing/openTestConnection'
import { openTestRoom } from '../../testing/openTestRoom'
import { routeHistory } from '../../testing/routeHistory'
import { endLogin } from '../app/logout'
import { Controller } from '../core/Controller'
import { noteBegun } from '../core/layers'
import { goBack, navigateTo } from '../core/navigation'
import { effect, reactive } from '../core/reactive'
import { find } from '../core/services'
import { MicMode, RoomRole } from '../models/room'
import { AboutUser, KickedUser, KickKind } from '../models/roomKinds'
import { ApiResponse } from '../net/ApiResponse'
import { openTabConnection } from '../platform/tabs'
import * as toasts from '../ui/toast'
import { showRoomUsersSheet } from './people/RoomUsersSheet'
import * as roomApi from './roomApi'
import { seatButtonOf } from './seats/SeatButton'

let showToast: MockInstance
// The spy still calls the real function, so toasts appear as usual while the tests read their
// texts.
beforeEach(() => void (showToast = vi.spyOn(toasts, 'showToast')))

test('who leaves while the room still loads hears nothing of it any more', async () => {
  const { enter, hold, live, me, voices } = await openTestRoom()
  const release = hold('/api/v1/room/token')
  // Taken before entering and compared at the end: the visit has to leave `Controller.open` as it
  // found it.
  const before = Controller.open
  enter()
  find('RoomManager').leaveRoom()
  release()
  // Nothing is expected to happen, so there is nothing to poll for. The wait gives the released
  // token time to reach `loadRoomData`, which has to stop before it logs in to the audio; that is
  // why `voices` stays empty.
  await new Promise((later) => setTimeout(later, 100))
  expect([routeHistory(), Controller.open, live.inside.has(me.id), voices]).toEqual([['/main'], before, false, []])
  expect(showToast).not.toHaveBeenCalled()
})

test('a room shows as soon as its owner is let in, and offers them nothing that goes again', async () => {
  const { enter, hold } = await openTestRoom({ role: RoomRole.owner, micMode: MicMode.request })
  // The token is not held, so the person gets inside while both the seats and their role are still
  // unknown.
  const releases = ['mic/list', 'detail'].map((path) => hold(`/api/v1/room/${path}`))
  enter()
  const room = find('RoomManager').room.value!
  await expect.poll(() => room.isInside.value).toBe(true)
  // The effect runs again whenever the button may have changed, and the set keeps each distinct
  // button in the order it first appeared. A button that flashed up for a moment would stay in it
  // and fail the comparison below.
  const buttons = new Set<unknown>()
  onTestFinished(effect(() => void buttons.add(seatButtonOf(room))))
  // The seats come first and the role second. Waiting for `seated` in between makes the room pass
  // through the state in which it knows its seats but not yet its owner; the button still has to
  // be null there.
  for (const release of releases) {
    release()
    await expect.poll(() => room.state.seated.value).not.toBeNull()
  }
  await expect.poll(() => [...buttons]).toEqual([null, 'micManager'])
})

/** Somebody who sat in the room when the page was loaded anew, and has left it again while it loaded. */
async function leaveWhileLoading() {
  const { enter, hold, world, live, me } = await openTestRoom()
  world.step(() => letIn(world, live, me.id))
  await find('ImConversationService').joinGroup(live.channel)
  world.step(() => live.sit(me.id, 5))
  // Clears the old token, so that the poll below notices the one given out for this entrance. The
  // person then leaves when the server has dealt with the request but its answer is still held
  // back.
  live.tokens.clear()
  const answers = ['/api/v1/room/token', '/api/v1/room/mic/list'].map(hold)
  enter()
  await expect.poll(() => live.tokens.has(me.id)).toBe(true)
  find('RoomManager').leaveRoom()
  const answer = () => answers.forEach((release) => void release())
  return { enter, hold, answer, isSeated: () => live.isSeated(me.id) }
}

// The late token answer still names the channel, and `loadRoomData` passes it to `quitAtEnd`
// before it checks whether the visit is over. With these two steps the other way round the seat
// would stay taken.
test('who leaves while the page loads anew gives their seat back', async () => {
  const { answer, isSeated } = await leaveWhileLoading()
  answer()
  await expect.poll(isSeated).toBe(false)
})

test('who leaves while the page loads anew, and comes back, keeps their seat', async () => {
  const { enter, hold, answer, isSeated } = await leaveWhileLoading()
  for (const path of ['/api/v1/room/token', '/api/v1/room/mic/list']) hold(path)() // the next answers are quicker
  enter()
  await expect.poll(() => find('RoomManager').room.value?.seats.mySeat?.position).toBe(5)
  answer()
  // The answers of the first visit arrive during the second one. A seat given back by mistake
  // would show only after a while, hence the fixed wait.
  await new Promise((later) => setTimeout(later, 200))
  expect(isSeated()).toBe(true)
})

test('who is put out is led out of all that stands over the room, reads why, and may not come back', async () => {
  const { entered, enter, world, live, me, others, voices } = await openTestRoom()
  const room = await entered()
  await room.seats.takeMic()
  void navigateTo('/personal')
  void showRoomUsersSheet(room)
  world.step(() => {
    const [user, operator] = [userIn(world, live, me.id), userIn(world, live, others[0]!)]
    // The ban lasts 120 minutes but the message below says 90, so the two toasts show where their
    // time comes from: 1 hour 30 minutes from the message, 2 hours from the refusal when the
    // person tries to enter again.
    world.roomBans.put([room.id, me.id], Date.now() + 120 * 60_000)
    tell(
      world,
      live,
      'user_kicked',
      KickedUser.of({ roomId: room.id, type: KickKind.forTime, user, operator, minutes: 90 }),
    )
    putOut(world, live, me.id)
  })
  await expect.poll(routeHistory).toEqual(['/main'])
  expect(showToast).toHaveBeenLastCalledWith('你已被踢出，剩余1小时30分钟解封')
  expect([room.isClosed, live.isSeated(me.id), voices.at(-1)]).toEqual([true, false, 'leave'])

  enter()
  await expect.poll(routeHistory).toEqual(['/main'])
  expect(showToast).toHaveBeenLastCalledWith('你已被踢出，剩余2小时解封')
})

// The same message is sent without a group, with the group of another room, and with the right
// one. The last must work, which proves that the first two were ignored for their group and not
// for their content. Its list has one seat, so the person lands on position 0.
test('messages of other groups change nothing in a room', async () => {
  const { entered, me } = await openTestRoom()
  const room = await entered()
  const forged = { cmd: 'seats_change', data: { seats: [{ user: { user_id: me.id } }] } }
  const { dispatchMessage } = find('ImMessageHub')
  const { ImMessage, ElementType } = await import('../models/im')
  const message = ImMessage.of({ elementType: ElementType.custom, data: JSON.stringify(forged), sender: 5 })
  dispatchMessage(message)
  dispatchMessage(message.with({ groupId: 'prod_room_1' }))
  expect(room.seats.mySeat).toBeNull()
  dispatchMessage(message.with({ groupId: `prod_room_${room.id}` }))
  expect(room.seats.mySeat?.position).toBe(0)
})

test('after a cut one is inside as before, and knows what was missed', async () => {
  const { entered, connections, world, live, me, others, voices, audioEvents } = await openTestRoom()
  const room = await entered()
  await room.seats.takeMic()
  await expect.poll(() => room.seats.mySeat).not.toBeNull()
  const sitDown = (at: number) => world.step(() => live.sit(others[0]!, at)) // nobody hears of it
  connections.cut(me.id)
  sitDown(5)
  await expect.poll(() => room.seats.seatOfUser(others[0]!)?.position).toBe(5)
  // The visit outlasts a short cut: the seat is kept on both sides, and the voices have no new
  // entry since the microphone was opened.
  expect([live.isSeated(me.id), room.seats.mySeat !== null, voices]).toEqual([true, true, ['microphone open']])

  // As after a new start of the cloud, which remembers nobody.
  audioEvents().onStreams(['5_1'], [])
  // The group, the person's place in the room and their token all go before the next cut, so the
  // room has to enter from nothing and finds that the seat is lost.
  connections.groups.end(live.channel)
  live.leave(me.id)
  live.tokens.clear()
  connections.cut(me.id)
  await expect.poll(() => room.seats.mySeat).toBeNull()
  expect(showToast).toHaveBeenLastCalledWith('断线太久，你已下麦')
  await expect.poll(() => live.inside.has(me.id)).toBe(true)
  // The voices go on with the token that they have, as long as their service takes it.
  expect(voices.slice(1)).toEqual(['play 5_1', 'microphone closed'])
  // A different object afterwards shows that the voices were started anew once their token had
  // expired. Three entries came before that (microphone open, play, microphone closed), so
  // `slice(3)` holds just what followed.
  const before = audioEvents()
  before.onState('expired')
  await expect.poll(audioEvents).not.toBe(before)
  expect(voices.slice(3)).toEqual(['leave'])
})

test('who gets no answer after a cut enters once there is one, and what they have written meanwhile is heard', async () => {
  const { entered, connections, lose, live, me } = await openTestRoom()
  const room = await entered()
  const answerAgain = lose('/api/v1/room/token')
  // Set up after entering, so the first recorded call is the one that follows the cut. Its result
  // is awaited below, so the comment is written when that answer is already lost.
  const asked = vi.spyOn(roomApi, 'fetchRoomToken')
  connections.cut(me.id)
  await expect.poll(() => asked.mock.calls.length).toBeGreaterThan(0)
  await asked.mock.results[0]!.value
  const sent = room.messages.sendComment('听得到吗')
  answerAgain()
  expect(await sent).toBe(true)
  expect(live.inside.has(me.id)).toBe(true)
})

test('whoever the service refuses the group, since they are in it already, sits down and writes as others do', async () => {
  const { enter, live, me } = await openTestRoom()
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  const service = find('ImConversationService')
  const { joinGroup } = service
  // The person really joins, but the caller is told of an error. A refusal is still an answer, so
  // `loadRoomData` completes `joined`; a timeout would leave it open and load again.
  vi.spyOn(service, 'joinGroup').mockImplementation(async (group) => {
    await joinGroup(group)
    return new ApiResponse({ status: 'error', code: 10013, message: 'already a member' })
  })
  enter()
  const room = find('RoomManager').room.value!
  expect(await room.seats.takeMic()).toBe(true)
  expect(await room.messages.sendComment('大家好')).toBe(true)
  expect(live.isSeated(me.id)).toBe(true)
})

test('who gets no answer from the group joins it again, and sits down then', async () => {
  const { enter, live, me } = await openTestRoom()
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  // Just one join times out. `loadRoomData` then loads again once the server can be reached, and
  // that join goes to the real service.
  vi.spyOn(find('ImConversationService'), 'joinGroup').mockResolvedValueOnce(new ApiResponse({ status: 'timeout' }))
  enter()
  expect(await find('RoomManager').room.value!.seats.takeMic()).toBe(true)
  expect(live.isSeated(me.id)).toBe(true)
})

test('an owner runs their room as soon as the server says who they are, also when that answer got lost at first', async () => {
  const { entered, lose, connections, me } = await openTestRoom({ role: RoomRole.owner })
  const answerAgain = lose('/api/v1/room/detail')
  const room = await entered()
  expect(room.state.isRoomOwner.value).toBe(false)
  answerAgain()
  await expect.poll(() => room.state.isRoomOwner.value).toBe(true)
  // Collects the role while everything is loaded again after the cut. A false in the list would
  // mean that the owner lost their room for as long as the new answer took.
  const roles: boolean[] = []
  room.state.isRoomOwner.subscribe((isOwner) => roles.push(isOwner))
  const asked = vi.spyOn(roomApi, 'fetchRoomDetail')
  connections.cut(me.id)
  await expect.poll(() => asked.mock.settledResults[0]?.type).toBe('fulfilled')
  expect(roles).toEqual([true])
})

test('who comes back while the members load after a cut is counted', async () => {
  const { entered, connections, hold, world, live, me, others } = await openTestRoom()
  const room = await entered()
  live.leave(others[0]!) // nobody hears of it
  const release = hold('/api/v1/room/members')
  const asked = vi.spyOn(roomApi, 'fetchRoomMembers')
  connections.cut(me.id)
  await expect.poll(() => asked.mock.calls.length).toBe(1)
  await roomApi.fetchMicSeats(room.id) // by then the members were counted
  const { length } = room.messages.rows.value
  world.step(() => enter(world, live, others[0]!))
  // The new row proves that the news of the arrival was handled before the held answer is
  // released. `loadMembers` then sees that `memberNewsCount` has changed and asks again, instead
  // of keeping a list without the guest.
  await expect.poll(() => room.messages.rows.value.length).toBeGreaterThan(length)
  release()
  await asked.mock.results[0]!.value
  await expect.poll(() => room.state.onlineCount.value).toBe(live.inside.size)
  await expect.poll(() => room.state.members.value.has(others[0]!)).toBe(true)
})

test('who has left before the members are counted is not taken off again', async () => {
  const { entered, world, live, others } = await openTestRoom()
  const room = await entered()
  const guest = userIn(world, live, others[0]!)
  live.leave(guest.userId)
  // Puts the room in the state after a count that already lacks the guest, while the message that
  // they left is still to come. With 3 others the count is 2, the late message must leave it at 2,
  // and the return makes it 3; taking the guest off twice would end at 2.
  room.state.members.value = new Map(others.slice(1).map((id) => [id, userIn(world, live, id)]))
  room.state.onlineCount.value = others.length - 1
  world.step(() => tell(world, live, 'room_leave', AboutUser.of({ user: guest })))
  world.step(() => enter(world, live, guest.userId))
  await expect.poll(() => room.state.members.value.has(guest.userId)).toBe(true)
  expect(room.state.onlineCount.value).toBe(others.length)
})

// The second case goes through the room's own watch on `isElsewhere`, the third through the tab
// connection on which `RoomManager` listens for its own user id. Both end in `onUsedElsewhere`.
test.each([
  ['the login ends', () => endLogin()],
  ['the account goes on on another device', () => void (find('ImManager').isElsewhere.value = true)],
  ['the person enters a room in another tab', () => openTabConnection('room').tell(find('UserStore').userId)],
])('a room ends when %s', async (_, happen) => {
  const { entered } = await openTestRoom()
  const room = await entered()
  happen()
  await expect.poll(() => room.isClosed).toBe(true)
  expect(routeHistory()).toEqual(['/main'])
})

test('who enters a room takes the account back from their other device', async () => {
  const { entered, me, user, origin: url } = await openTestRoom()
  const im = find('ImManager')
  await expect.poll(() => im.isConnected.value).toBe(true)
  // The same account and token on a second device push this one off. Entering a room calls
  // `comeBack`, which turns that round.
  const other = openTestConnection({ url, userId: me.id, token: user.accessToken!, device: 'tablet' })
  await expect.poll(() => im.isElsewhere.value).toBe(true)
  await entered()
  await expect.poll(() => [im.isConnected.value, other.state.isLoggedOut]).toEqual([true, true])
})

test('a room whose page closes sounds on, and is there again as it was; another one ends it', async () => {
  const { entered, enter, world, voices } = await openTestRoom()
  const room = await entered()
  const manager = find('RoomManager')
  goBack()
  expect([routeHistory(), manager.isMinimized.value, room.isClosed, voices]).toEqual([['/main'], true, false, []])
  enter()
  // It has to be the same object: a new controller would mean a second visit, with seat and
  // messages loaded from the start.
  expect([manager.room.value === room, manager.isMinimized.value]).toEqual([true, false])
  goBack()
  manager.enterRoom(world.rooms.keys()[1]!, '派对房列表')
  expect([room.isClosed, voices, manager.isMinimized.value]).toEqual([true, ['leave'], false])
  manager.leaveRoom()
  expect(routeHistory()).toEqual(['/main'])
})

test('from a page over a room one comes back to it, or into the next; only what lay below stays, or is in use', async () => {
  const { entered, world } = await openTestRoom()
  const visit = (id: string) => void navigateTo('/personal', { parameters: { id } })
  visit('1')
  const room = await entered()
  const manager = find('RoomManager')
  visit('2')
  // The room's page comes forward over page 2 and the visit goes on. From here on page 2 lies
  // below the room, so it stays when the next room replaces this one.
  manager.enterRoom(room.id, '通讯录')
  expect([routeHistory().at(-1), room.isClosed]).toEqual([expect.stringContaining(`id=${room.id}`), false])
  visit('3')
  // Marks page 3 as in use. It therefore stays although it stands over the old room, while page 4,
  // where nothing was begun, is closed.
  noteBegun(reactive('还没写完'))
  visit('4')
  const next = world.rooms.keys()[1]!
  manager.enterRoom(next, '通讯录')
  const staying = ['/main', '/personal?id=1', '/personal?id=2', '/personal?id=3']
  expect(routeHistory()).toEqual([...staying, expect.stringContaining(`id=${next}`)])
  expect([room.isClosed, manager.isMinimized.value]).toEqual([true, false])
})

test('whenever the connection is cut, the room and the cloud agree in the end', async () => {
  const { enter, connections, live, me } = await openTestRoom()
  const manager = find('RoomManager')
  for (let round = 0; round < 6; round++) {
    enter()
    let cuts = 50 // on a busy machine nothing would ever come through
    // The cuts come every 7 ms in the first round and every 92 ms in the last, so they hit
    // entering, sitting down and writing at different moments.
    const cut = setInterval(() => cuts-- > 0 && connections.cut(me.id), 7 + 17 * round)
    const room = manager.room.peek()!
    await room.seats.takeMic(room.state.seats[4]!.peek())
    const said = room.messages.sendComment(`第${round}次`) // it waits for a connection that stands
    // Rounds 0 and 3 also give the seat back amid the cuts, so both endings are covered, seated
    // and not seated.
    if (round % 3 === 0) await room.seats.leaveMic()
    clearInterval(cut)
    await said
    // Compared after the cuts have stopped. A room without a seat of one's own counts as -1, to
    // match what `seatOf` gives then.
    await expect
      .poll(() => [live.inside.has(me.id), room.seats.mySeat?.position ?? -1])
      .toEqual([true, live.seatOf(me.id)])
    manager.leaveRoom()
    // Waits until the cloud has let go of the person, so that the next round does not start with a
    // seat left over from this one.
    await expect.poll(() => [live.inside.has(me.id), live.isSeated(me.id)]).toEqual([false, false])
  }
})
