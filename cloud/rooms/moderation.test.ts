/*
 * Checks who may moderate whom in a room, and what becomes of those who are moderated. The
 * requests are the app's own, sent by a user whose role `openTestRoom` sets, while the tests
 * prepare the room by changing `live` and `world` directly. Results are read from the success of a
 * request, from the live room, or from what the app has heard.
 */
import { expect, test } from 'vitest'
import { RoomRole } from '../../src/models/room'
import {
  agreeMicInvite,
  answerMicApplication,
  fetchRoomToken,
  grantRoomAdmin,
  grantRoomEmcee,
  kickOffMic,
  kickOutOfRoom,
  postMicInvite,
  setAudienceBlacklisted,
} from '../../src/room/roomApi'
import { openTestRoom } from '../../testing/openTestRoom'

const { owner, admin, compere, member } = RoomRole

/**
 * The keys are the names used in the table below. Their order counts: deeds are tried in this
 * order, and the lists are compared with it.
 */
const deeds = {
  'put out': (room: number, who: number) => kickOutOfRoom(room, who, 30),
  'shut out': (room: number, who: number) => setAudienceBlacklisted(who, true, room),
  'make a compere': (room: number, who: number) => grantRoomEmcee(room, who, true),
  'make an admin': (room: number, who: number) => grantRoomAdmin(room, who, true),
  invite: postMicInvite,
  'take off the seat': kickOffMic,
  'let sit down': (room: number, who: number) => answerMicApplication(room, who, true),
}

// Equal roles show the difference between the deeds: an admin may still invite another admin or
// take them off a seat, but not put them out or change their role.
test.each([
  [member, member, []],
  [compere, member, []],
  [admin, member, ['put out', 'shut out', 'make a compere', 'invite', 'take off the seat', 'let sit down']],
  [admin, admin, ['invite', 'take off the seat', 'let sit down']],
  [owner, admin, Object.keys(deeds)],
])('the cloud lets %d do to %d: %j', async (role, theirRole, allowed) => {
  const { entered, world, live, roomId, others } = await openTestRoom({ role })
  await entered()
  const who = others.at(-1)!
  const done: string[] = []
  for (const [name, deed] of Object.entries(deeds)) {
    // Each finds them as they were: inside, and asking for a seat or on one.
    world.step(() => {
      // An earlier deed may have put them out or changed their role. A ban it left behind does no
      // harm, as adding them to `inside` does not ask for bans.
      live.inside.add(who)
      live.stand(who)
      live.applicants.set(who, 3)
      if (name === 'take off the seat') live.sit(who, 6)
      // A member is somebody without a stored role, so the record is removed rather than written.
      if (theirRole === member) world.roomRoles.remove([roomId, who])
      else world.roomRoles.put([roomId, who], theirRole)
    })
    if ((await deed(roomId, who)).isSuccess) done.push(name)
  }
  expect(done).toEqual(allowed)
})

test('who is no compere any more leaves the first seat', async () => {
  const { entered, world, live, roomId, others } = await openTestRoom({ role: owner })
  await entered()
  // Here `compere` is the id of a person and hides the role of the same name above.
  const compere = others[0]!
  // The seat they take, and the one they have after losing the role: -1 is none, and seat 4 is
  // kept.
  for (const [seat, left] of [
    [0, -1],
    [4, 4],
  ] as const) {
    await grantRoomEmcee(roomId, compere, true)
    world.step(() => live.sit(compere, seat))
    await grantRoomEmcee(roomId, compere, false)
    expect(live.seatOf(compere)).toBe(left)
  }
})

test('a resident who is put out is gone', async () => {
  const { entered, live, roomId, others } = await openTestRoom({ role: owner })
  const { state } = await entered()
  const resident = others.find((id) => live.isSeated(id))!
  await kickOutOfRoom(roomId, resident, 30)
  // `putOut` removes people only after the current step, and the app hears of it later still,
  // hence the polling.
  await expect.poll(() => state.members.value.has(resident)).toBe(false)
  expect([live.inside.has(resident), live.isSeated(resident)]).toEqual([false, false])
})

test('nobody sits down uninvited, or comes in again before their time is over', async () => {
  const { entered, world, me, roomId } = await openTestRoom()
  await entered()
  expect((await agreeMicInvite(roomId)).message).toBe('邀请已失效')
  world.step(() => world.roomBans.put([roomId, me.id], Date.now() + 60_000))
  expect(await fetchRoomToken(roomId)).toMatchObject({ code: 4109, rawData: { data: { user_ttl: 60 } } })
  // The record is still there, but its time has passed, so it no longer keeps them out.
  world.step(() => world.roomBans.put([roomId, me.id], Date.now() - 1))
  expect((await fetchRoomToken(roomId)).isSuccess).toBe(true)
  world.step(() => world.roomBlacklist.put([roomId, me.id], 1))
  expect((await fetchRoomToken(roomId)).isSuccess).toBe(false)
})
