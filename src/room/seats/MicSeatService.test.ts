/*
 * Runs the room's seat service against a simulated server, whose live room the tests change and
 * read directly. Most tests take a seat, hold back, lose or fake an answer, and then compare what
 * the client shows with what the server has. The order of answers and room messages is the main
 * subject, along with whether the microphone is heard, which toast appears and which button is
 * offered. Since news arrives asynchronously, `expect.poll` waits for it, while a plain `expect`
 * checks what must hold at that very moment.
 */
import { beforeEach, expect, type MockInstance, onTestFinished, test, vi } from 'vitest'
import { leave, tell, tellSeats, userIn } from '../../../cloud/rooms/liveRoom'
import { answerApplicant, takeOffSeat } from '../../../cloud/rooms/seats'
import { openRoomWithListener } from '../../../testing/openRoomWithListener'
import { openTestRoom } from '../../../testing/openTestRoom'
import { updateUserProfile } from '../../account/profile/profileApi'
import { OneShot } from '../../core/OneShot'
import { find } from '../../core/services'
import { trackedEvents } from '../../core/tracking'
import { isAppSeen } from '../../core/upToDate'
import { MicMode, RoomRole, type RoomUser } from '../../models/room'
import { AboutUser, ApplicationAnswer, type RoomCmd } from '../../models/roomKinds'
import { AppRequest } from '../../net/AppRequest'
import * as toasts from '../../ui/toast'
import { seatButtonOf } from './SeatButton'

let showToast: MockInstance
beforeEach(() => void (showToast = vi.spyOn(toasts, 'showToast')))

/**
 * Counts what has been tracked so far, so a test has to compare with the count from before its own
 * step.
 */
const drops = () => trackedEvents.value.filter(({ name }) => name === 'voice_chat_room_mic_drop').length

// In the first case the answer is held until the seat has shown up, so it can only have come with
// the room's message.
test.each(['before', 'after'])('who sits is heard once, when the room tells it %s the answer', async (when) => {
  const { entered, hold, live, me, voices } = await openTestRoom()
  const room = await entered()
  const release = when === 'before' ? hold('/api/v1/room/mic/up') : () => {}
  // Positions count from 0, but the request counts from 1 because 0 lets the server choose:
  // position 4 is sent as 5.
  const taken = room.seats.takeMic(room.state.seats[4]!.value)
  await expect.poll(() => room.seats.mySeat?.position).toBe(4)
  release()
  expect(await taken).toBe(true)
  expect(live.seatOf(me.id)).toBe(4)
  expect(seatButtonOf(room)).toBe('micLeave')
  expect(voices).toEqual(['microphone open'])
  expect(showToast).not.toHaveBeenCalled() // they know

  const before = drops()
  await room.seats.leaveMic()
  expect(room.seats.mySeat).toBeNull()
  expect(voices.slice(1)).toEqual(['microphone muted', 'microphone closed'])
  // Both the answer and the room's message empty the seat. Whichever comes second finds the person
  // standing already, so only one drop is tracked.
  expect(drops() - before).toBe(1)
})

test.each<[string, (signal: AbortSignal) => Promise<Response>]>([
  ['the line is cut', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['a gateway answers', async () => new Response('Bad Gateway', { status: 502 })],
  ['nobody answers', (signal) => new Promise((_, fail) => signal.addEventListener('abort', fail))],
])('who leaves their seat while %s stays there, and is silent until they want to be heard', async (_, answer) => {
  const { entered, isHeard, live, me, origin } = await openRoomWithListener()
  const { seats, audio, state } = await entered()
  await seats.takeMic(state.seats[1]!.value)
  await expect.poll(isHeard).toBe(true)
  // Short, so that the case in which nobody answers is soon ended by the abort signal.
  AppRequest.init({ baseURL: origin, timeout: 500 })
  const { fetch } = globalThis
  vi.spyOn(globalThis, 'fetch').mockImplementation((address, more) =>
    String(address).endsWith('/mic/down') ? answer(more!.signal!) : fetch(address, more),
  )
  async function tryToLeave() {
    const left = seats.leaveMic()
    // Checked without waiting: `leaveMic` has to silence the person before its request gets
    // anywhere.
    expect(isHeard()).toBe(false)
    expect(await left).toBe(false)
    await expect.poll(() => live.muted.has(me.id)).toBe(true) // the others see it
    expect([isHeard(), audio.isMuted.value, seats.mySeat?.position]).toEqual([false, true, 1])
  }
  // Each of the two ways back to being heard is tried after a failed attempt to leave: first
  // unmuting by hand, then taking another seat.
  await tryToLeave()
  audio.setMuted(false)
  await expect.poll(isHeard).toBe(true)
  await tryToLeave()
  await seats.takeMic(state.seats[2]!.value)
  await expect.poll(() => [isHeard(), live.muted.has(me.id)]).toEqual([true, false])
})

test('who leaves before the answer to their request for the seat has come stays silent, though it fails', async () => {
  const { entered, isHeard, hold, lose } = await openRoomWithListener()
  const { seats } = await entered()
  const release = hold('/api/v1/room/mic/up')
  const taken = seats.takeMic()
  await expect.poll(isHeard).toBe(true)
  lose('/api/v1/room/mic/down')
  const left = seats.leaveMic()
  // The answer to taking the seat now arrives after the person has chosen to leave. It reports
  // success, but must not open the microphone again.
  release()
  expect([await taken, isHeard()]).toEqual([true, false])
  void left
})

test('who leaves their seat over a slow connection is silent at once, and heard again on the next one', async () => {
  const { entered, isHeard, hold, live, me } = await openRoomWithListener()
  const { seats } = await entered()
  await seats.takeMic()
  await expect.poll(isHeard).toBe(true)
  const release = hold('/api/v1/room/mic/down')
  const left = seats.leaveMic()
  expect(isHeard()).toBe(false)
  // The server has acted and told the room, and only its answer is still on the way. So the seat
  // empties here through the room's message.
  await expect.poll(() => live.isSeated(me.id)).toBe(false)
  await expect.poll(() => seats.mySeat).toBeNull()
  await seats.takeMic()
  await expect.poll(isHeard).toBe(true)
  release()
  // The late answer belongs to a request made before the person sat down again. `leaveSeat`
  // compares `askedAt` with `satDownAt` and leaves the new seat alone.
  expect(await left).toBe(true)
  expect([isHeard(), live.muted.has(me.id)]).toEqual([true, false])
})

test('who taps again over a slow connection, or has lost the answer, keeps the seat that they got', async () => {
  const { entered, hold, lose, live, me } = await openTestRoom({ role: RoomRole.owner })
  const { seats } = await entered()
  const release = hold('/api/v1/room/mic/up')
  // The first call sets `takenSeat` to 'any' before it waits for anything, so the second returns
  // false at once and sends no request.
  const taps = [seats.takeMic(), seats.takeMic()]
  release()
  expect(await Promise.all(taps)).toEqual([true, false])
  expect(live.seatOf(me.id)).toBe(0)

  await seats.leaveMic()
  // This `find` hides the imported one for the rest of the test.
  const find = lose('/api/v1/room/mic/up')
  await seats.takeMic()
  find()
  expect(await seats.takeMic()).toBe(true)
  expect(live.seatOf(me.id)).toBe(0)
})

test('who asks for a seat as soon as the page stands gets one once they are inside', async () => {
  const { enter, me, live } = await openTestRoom()
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  const service = find('ImConversationService')
  const { joinGroup } = service
  const delay = new OneShot()
  // Joining is held up once, so the tap falls into the time before `room.joined` is done.
  // `takeSeat` has to wait for that before it sends its request.
  vi.spyOn(service, 'joinGroup').mockImplementationOnce((group) => delay.done.then(() => joinGroup(group)))
  enter()
  await expect.poll(() => find('RoomManager').room.value?.isInside.value).toBe(true)
  const taken = find('RoomManager').room.value!.seats.takeMic()
  setTimeout(delay.complete, 100)
  expect(await taken).toBe(true)
  expect(live.isSeated(me.id)).toBe(true)
})

test('who sits down again before the answer to their leaving has come stays there', async () => {
  const { entered, hold, live, me } = await openTestRoom()
  const { seats } = await entered()
  await seats.takeMic()
  await expect.poll(() => seats.mySeat).not.toBeNull()
  const release = hold('/api/v1/room/mic/down')
  const leaving = seats.leaveMic()
  await expect.poll(() => seats.mySeat).toBeNull()
  await seats.takeMic()
  await expect.poll(() => seats.mySeat).not.toBeNull()
  release()
  await leaving
  expect(seats.mySeat?.position).toBe(live.seatOf(me.id))
})

test('who has muted themselves is shown so to those who come later, whatever is told of the seats', async () => {
  const { entered, live, others } = await openTestRoom()
  const other = others.find((id) => live.isSeated(id))!
  // Set on the server before the person enters, so no message about the muting reaches them and
  // they have to learn of it on entering.
  live.muted.add(other)
  const { seats } = await entered()
  await expect.poll(() => seats.seatOfUser(other)?.isMuted).toBe(true)
  // Loading replaces the users on the seats. The mute mark survives because `changeSeated` copies
  // it from the seat on which the person was.
  await seats.loadSeats()
  expect(seats.seatOfUser(other)?.isMuted).toBe(true)
})

test('who leaves the room or their seat while the seats load is gone from them', async () => {
  const { entered, world, live, others, hold } = await openTestRoom()
  const { seats } = await entered()
  const [first, second] = others.filter((id) => live.isSeated(id)) as [number, number]
  const release = hold('/api/v1/room/mic/list')
  const loading = seats.loadSeats()
  // The request has to be out before the first one leaves, so that its answer is older than the
  // news of their leaving. Taking that answer as it is would put them back on the seat.
  await release.asked
  world.step(() => leave(world, live, first))
  await expect.poll(() => seats.seatOfUser(first)).toBeNull()
  release()
  await loading
  expect([seats.seatOfUser(first), seats.seatOfUser(second)?.user?.userId]).toEqual([null, second])
})

test('a new name stands on the seat at once, and its voice goes on', async () => {
  const { entered, voices } = await openTestRoom()
  const room = await entered()
  await room.seats.takeMic()
  await expect.poll(() => room.seats.mySeat?.user?.nickname).toBe('测试')
  const before = voices.length
  await updateUserProfile({ nickname: '星星点灯' })
  await expect.poll(() => room.seats.mySeat?.user?.nickname).toBe('星星点灯')
  // The user on the seat is replaced, but the id is the same. So the service sees neither standing
  // up nor sitting down, and the microphone isn't closed and opened again.
  expect(voices.slice(before)).toEqual([])
})

test('where seats are asked for, one waits until somebody answers, and can ask again', async () => {
  const { entered, world, live, me, others } = await openTestRoom({ micMode: MicMode.request })
  const room = await entered()
  const answer = (agree: boolean) => world.step(() => answerApplicant(world, live, me.id, others[0]!, agree))
  await room.seats.takeMic()
  expect(seatButtonOf(room)).toBe('micApplying')
  answer(false)
  await expect.poll(() => seatButtonOf(room)).toBe('micJoin')
  await room.seats.takeMic()
  await room.seats.cancelApplication()
  expect([seatButtonOf(room), live.applicants.size]).toEqual(['micJoin', 0])
  // The wish for a certain seat has to outlast the wait: position 6 is asked for here and given
  // once somebody agrees.
  await room.seats.takeMic(room.state.seats[6]!.value)
  showToast.mockClear()
  answer(true)
  await expect.poll(() => seatButtonOf(room)).toBe('micLeave')
  expect(live.seatOf(me.id)).toBe(6)
  // They may look at another page, and their microphone is open now.
  expect(showToast).toHaveBeenCalledWith('上麦申请已通过，大家能听到你说话啦')
})

test('who may sit is told so once they do, though the answer comes before the seats', async () => {
  const { entered, world, live, me, others } = await openTestRoom({ micMode: MicMode.request })
  const room = await entered()
  await room.seats.takeMic()
  const [applyUser, adminUser] = [me.id, others[0]!].map((id) => userIn(world, live, id)) as [RoomUser, RoomUser]
  // Tells the room of the consent without seating anybody, which splits the two pieces of news.
  world.step(() =>
    tell(world, live, 'handle_mic_apply', ApplicationAnswer.whole({ applyUser, adminUser, agree: true })),
  )
  // Proves that the message has arrived. Without this wait the next check would pass simply
  // because nothing had happened yet.
  await expect.poll(() => room.messages.rows.value.length).toBeGreaterThan(2)
  expect([seatButtonOf(room), showToast.mock.calls]).toEqual(['micApplying', []])
  world.step(() => {
    live.sit(me.id, 5)
    tellSeats(world, live)
  })
  await expect.poll(() => seatButtonOf(room)).toBe('micLeave')
  expect(showToast.mock.calls).toEqual([['上麦申请已通过，大家能听到你说话啦']])
})

// Toasts wait until the app is seen, and their text is worked out only then. Whoever has lost the
// seat by that time gets no word of having won it, only of the loss.
test.each<[string, told: string[], (test: Awaited<ReturnType<typeof openTestRoom>>) => unknown]>([
  ['still heard', ['上麦申请已通过，大家能听到你说话啦'], () => {}],
  [
    'taken off the seat again',
    ['你已被抱下麦'],
    ({ world, live, me }) => world.step(() => takeOffSeat(world, live, me.id)),
  ],
])('who gets a seat while they look at another app reads so once they are back: %s', async (_, told, happen) => {
  const test = await openTestRoom({ micMode: MicMode.request })
  const { entered, world, live, me, others } = test
  const { seats } = await entered()
  await seats.takeMic()
  // This value is shared by the whole module, so it is put back even if the test fails.
  onTestFinished(() => void (isAppSeen.value = true))
  isAppSeen.value = false
  showToast.mockClear()
  world.step(() => answerApplicant(world, live, me.id, others[0]!, true))
  await expect.poll(() => seats.mySeat).not.toBeNull()
  await happen(test)
  // The client must have caught up with the server before the app is seen again, or the outdated
  // toast could still appear.
  await expect.poll(() => seats.mySeat !== null).toBe(live.isSeated(me.id))
  expect(showToast).not.toHaveBeenCalled()
  isAppSeen.value = true
  await expect.poll(() => showToast.mock.calls.flat()).toEqual(told)
})

test('who may answer applicants only later sees how many wait', async () => {
  const { entered, world, live, roomId, me, others } = await openTestRoom({ micMode: MicMode.request })
  live.applicants.set(others[0]!, 3)
  const { state, seats } = await entered()
  expect(state.applicantCount.value).toBe(0)
  const changeRole = (role: number, cmd: RoomCmd) =>
    world.step(() => {
      world.roomRoles.put([roomId, me.id], role)
      tell(world, live, cmd, AboutUser.of({ user: userIn(world, live, me.id) }))
    })
  changeRole(RoomRole.admin, 'grant_room_admin')
  await expect.poll(() => state.applicantCount.value).toBe(1)

  changeRole(RoomRole.member, 'revoke_room_admin')
  changeRole(RoomRole.compere, 'grant_room_emcee')
  await expect.poll(() => state.isCompereOrAbove.value).toBe(true)
  live.applicants.set(others[1]!, 4)
  // A compere has manager's rights only on the first seat, so the count follows once they sit
  // there: the applicant from the start and the one just added make 2.
  await seats.takeMic(state.seats[0]!.value)
  await expect.poll(() => state.applicantCount.value).toBe(2)
})

test('who has asked for a seat still waits after a cut', async () => {
  const { entered, connections, live, me } = await openTestRoom({ micMode: MicMode.request })
  const room = await entered()
  await room.seats.takeMic()
  connections.cut(me.id)
  // Placed after the first entry, so that its first result is the joining that follows the cut.
  // Checking earlier would only show the state from before the reconnection.
  const entering = vi.spyOn(find('ImConversationService'), 'joinGroup')
  await expect.poll(() => entering.mock.settledResults[0]?.type).toBe('fulfilled')
  expect([seatButtonOf(room), live.applicants.has(me.id)]).toEqual(['micApplying', true])
})

test('who was away for so long that they have left can ask for a seat again, and hears if they get one all the same', async () => {
  const { entered, connections, world, live, me } = await openTestRoom({ micMode: MicMode.request })
  const room = await entered()
  await room.seats.takeMic()
  connections.cut(me.id)
  connections.groups.putOut(live.channel, me.id)
  // For a moment the two disagree: the server has dropped the application with the person, while
  // the client still shows it until it has entered anew.
  expect([seatButtonOf(room), live.applicants.size]).toEqual(['micApplying', 0])
  await expect.poll(() => seatButtonOf(room)).toBe('micJoin')
  world.step(() => {
    live.sit(me.id, 5)
    tellSeats(world, live)
  })
  // The application has ended by now, so the toast speaks of a seat and not of an application that
  // was granted.
  await expect.poll(() => showToast.mock.lastCall).toEqual(['你已上麦，大家能听到你说话'])
})

test('who gets a seat though their request had no answer reads that they are heard', async () => {
  const { entered, world, live, me } = await openTestRoom()
  const { seats } = await entered()
  const { fetch } = globalThis
  vi.spyOn(globalThis, 'fetch').mockImplementation((address, more) =>
    String(address).endsWith('/mic/up') ? Promise.reject(new TypeError('Failed to fetch')) : fetch(address, more),
  )
  // No answer came and the person isn't on a seat, so this counts as failed. `ask` then stops
  // expecting a seat, which makes a later one news worth a toast.
  expect(await seats.takeMic()).toBe(false)
  showToast.mockClear()
  world.step(() => {
    live.sit(me.id, 5)
    tellSeats(world, live)
  })
  await expect.poll(() => showToast.mock.calls).toEqual([['你已上麦，大家能听到你说话']])
})

// The manager's button needs both a room where seats are asked for and the rights to answer. An
// admin has those anywhere, a compere only on the first seat.
test.each([
  [RoomRole.owner, MicMode.free, false, 'micJoin'],
  [RoomRole.admin, MicMode.request, false, 'micManager'],
  [RoomRole.compere, MicMode.request, false, 'micJoin'],
  [RoomRole.compere, MicMode.request, true, 'micManager'],
])('role %d, mode %d, on the first seat: %s gives %s', async (role, micMode, isOnFirstSeat, button) => {
  const { entered, world, live, me } = await openTestRoom({ role, micMode })
  if (isOnFirstSeat) world.step(() => live.sit(me.id, 0))
  const room = await entered()
  await expect.poll(() => seatButtonOf(room)).toBe(button)
})

test('each second on a seat is reported once', async () => {
  const { entered, world, me } = await openTestRoom()
  const room = await entered()
  // `setTimeout` stays real, so whatever waits with it goes on while the clock of the seat is
  // moved by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date', 'performance'] })
  try {
    await room.seats.takeMic()
    await expect.poll(() => room.seats.mySeat).not.toBeNull()
    for (const seconds of [30, 60]) {
      vi.advanceTimersByTime(30_000)
      await expect.poll(() => world.micSeconds.get(me.id)).toBe(seconds)
    }
    // Half an interval: these seconds are reported only on leaving, which makes 60 + 15 = 75.
    vi.advanceTimersByTime(15_000)
    await room.seats.leaveMic()
    await expect.poll(() => world.micSeconds.get(me.id)).toBe(75)
  } finally {
    // In `finally`, since a failed check would otherwise leave the faked clock to whatever runs
    // next.
    vi.useRealTimers()
  }
})
