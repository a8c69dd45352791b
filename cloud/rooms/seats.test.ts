/*
 * Plays the app against a test cloud: requests go through the app's own API functions, while the
 * tests look at the live room and the tables behind them to see what really changed. People must
 * be inside before they can sit, so each test first brings somebody in, by a real connection or by
 * calling `enter` directly. Seats count from 1 in requests, where 0 asks for any, but from 0 in
 * the live room.
 */
import { expect, test, vi } from 'vitest'
import { payloadOf } from '../../src/im/payloadOf'
import { MicMode, RoomRole } from '../../src/models/room'
import {
  fetchMicApplications,
  fetchMicSeats,
  fetchRoomToken,
  postMicDown,
  postMicDuration,
  postMicMuted,
  postMicUp,
} from '../../src/room/roomApi'
import { openTestConnection } from '../../testing/openTestConnection'
import { openTestRoom } from '../../testing/openTestRoom'
import { startTestCloud } from '../../testing/startTestCloud'
import { enter, liveRoom } from './liveRoom'

test('a seat belongs to whoever was first, until they leave the room', async () => {
  const { world, origin, user, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()

  // Hides the imported `enter` within this test. Having a token is not yet being inside: the seat
  // is refused until the connection has joined the channel.
  async function enter() {
    const person = await signIn()
    const opened = openTestConnection({ url: origin, userId: person.id, token: user.token.peek()!.imToken })
    const { data } = await fetchRoomToken(roomId!)
    expect((await postMicUp(roomId!, 3)).message).toBe('你不在这个房间里')
    await opened.connection.join(data!.rtcConfig!.channelName)
    return { ...opened, person }
  }
  const mei = await enter()
  expect((await postMicUp(roomId!, 3)).isSuccess).toBe(true)
  // Requests now come from Bo, who signed in last. Had they still been Mei's, asking for 3 again
  // would succeed, because she sits there.
  const bo = await enter()
  expect((await postMicUp(roomId!, 3)).message).toBe('麦位已有人')
  expect((await postMicUp(roomId!, 1)).message).toBe('这是主持人的位置')
  expect((await postMicUp(roomId!, 0)).isSuccess).toBe(true)
  const seated = async () => (await fetchMicSeats(roomId!)).data!.slice(0, 3).map((user) => user?.userId)
  // Mei's order 3 is index 2. Bo asked for any seat and got index 1, as index 0 is kept for the
  // owner and comperes.
  expect(await seated()).toEqual([undefined, bo.person.id, mei.person.id])

  // Only the connection quits, without a request to stand up, and that alone has to free the seat.
  await mei.connection.quit(`prod_room_${roomId}`)
  expect(await seated()).toEqual([undefined, bo.person.id, undefined])
  const heard = () => bo.heard.flatMap(({ message }) => payloadOf(message).cmd ?? [])
  // Messages reach Bo in their own time, so the order is compared only once the last expected one
  // is there.
  await expect.poll(heard).toContain('room_leave')
  expect(heard().filter((cmd) => cmd !== 'room_mic_mute')).toEqual([
    'room_enter',
    'room_change',
    'seats_change',
    'room_leave',
  ])
})

test('who sits down in another room gets up where they sat', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const [one, other] = world.rooms.keys().map((id) => liveRoom(world, id))
  for (const room of [one!, other!]) {
    world.step(() => enter(world, room, me.id))
    expect((await postMicUp(room.id, 0)).isSuccess).toBe(true)
  }
  // `seat` calls `standUpElsewhere` before sitting somebody down, which empties the seat in the
  // first room.
  expect([one!.isSeated(me.id), other!.isSeated(me.id)]).toEqual([false, true])
})

test('an owner or compere takes the first seat without asking, and runs the room from there', async () => {
  const { entered, roomId, live, me } = await openTestRoom({ role: RoomRole.compere, micMode: MicMode.request })
  await entered()
  expect((await fetchMicApplications(roomId)).isSuccess).toBe(false)
  // This request succeeds too, but only puts the compere among the applicants; hence the look at
  // the live room instead of the answer.
  await postMicUp(roomId, 4)
  expect(live.isSeated(me.id)).toBe(false) // like everybody else
  await postMicUp(roomId, 1)
  expect(live.seatOf(me.id)).toBe(0)
  expect((await fetchMicApplications(roomId)).isSuccess).toBe(true)
})

test('a script that sits, stands and unmutes without a pause is stopped, and can always stand up and mute', async () => {
  const { roomId, live, me, entered } = await openTestRoom()
  await entered()
  // With the clock held still, the 10 seconds of the limit cannot pass, so none of the 40 tries
  // comes back.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now()) // however long it takes, it is without a pause
  const answers = []
  for (let time = 0; time < 60; time++) {
    answers.push(await postMicUp(roomId, 0))
    if (time < 50) await postMicDown(roomId)
  }
  expect(answers.filter(({ isSuccess }) => isSuccess).length).toBeLessThan(50)
  expect(answers.at(-1)!.message).toBe('太快啦，歇一下再试')
  // Sits down behind the limit's back. Muting must come before unmuting here, since unmuting
  // somebody who is not muted is answered before the pace is checked.
  live.sit(me.id, 4)
  expect((await postMicMuted(roomId, true)).isSuccess).toBe(true)
  expect((await postMicMuted(roomId, false)).isSuccess).toBe(false)
  expect((await postMicDown(roomId)).isSuccess).toBe(true)
  expect(live.isSeated(me.id)).toBe(false)
})

test('time on a seat counts as far as somebody sat there, and each second once', async () => {
  const { world, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()
  const me = await signIn()
  const told = async (seconds: number) => {
    await postMicDuration(roomId!, seconds)
    return [world.micSeconds.get(me.id) ?? 0, world.people.get(me.id)!.exp]
  }
  world.step(() => enter(world, liveRoom(world, roomId!), me.id))
  expect(await told(3600)).toEqual([0, 0])
  // Only the date is faked; real timers keep running for the requests to the cloud.
  vi.useFakeTimers({ toFake: ['Date'] })
  try {
    await postMicUp(roomId!, 0)
    vi.advanceTimersByTime(100_000)
    expect(await told(30)).toEqual([30, 0])
    // Points come from full minutes of the total: 30 seconds give none, and the second 30 make 60,
    // which is one.
    expect(await told(30)).toEqual([60, 1])
    await postMicDown(roomId!)
    vi.advanceTimersByTime(100_000)
    expect(await told(-5)).toEqual([60, 1])
    // Of the 100 seconds on the seat 60 are counted, so a claim of 3600 adds just 40. The 100
    // seconds after standing up add nothing, and 100 in total is still one full minute.
    expect(await told(3600)).toEqual([100, 1])
    expect(await told(3600)).toEqual([100, 1])
  } finally {
    vi.useRealTimers()
  }
})
