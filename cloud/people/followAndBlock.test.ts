/*
 * Plays following and blocking through the app's own requests against a cloud that each test
 * starts for itself. Requests go out as whoever signed in last, so a second `signIn` with a known
 * person changes whose view the next lines check. Rooms, presence and who is inside are set and
 * read directly on `world`, with changes made inside `world.step`. Blocks are then checked from
 * both sides: in a person's detail, in room lists and on entering a room.
 */
import { expect, test } from 'vitest'
import { map } from '../../src/models/Model'
import { MineInfoModel } from '../../src/models/session'
import { UserInfoModel } from '../../src/models/user'
import { AppRequest } from '../../src/net/AppRequest'
import { fetchBlacklist } from '../../src/relation/relationApi'
import { fetchRoomMembers, fetchRoomToken } from '../../src/room/roomApi'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { setPresence, statusesOf } from '../messages/presence'
import { enter, leave, letIn, liveRoom } from '../rooms/liveRoom'
import { createRoom } from '../rooms/records'
import { openRoomsFor } from '../rooms/roomLists'
import { livedInId, nuisanceIds } from './seededPeople'

const follow = (id: number) => AppRequest.post('/api/v1/relation/follow', { data: { user_id: id } })
const detail = async (id: number) =>
  (await AppRequest.get('/api/v1/user/detail', { queryParameters: { user_id: id }, as: UserInfoModel })).data!
const counts = async () => {
  const me = (await AppRequest.get('/api/v1/user/self', { as: MineInfoModel })).data!
  return [me.followingCount, me.fansCount, me.friendCount]
}

test('a follow counts on both sides, makes friends when it is returned, and ends', async () => {
  const { signIn } = await startTestCloud()
  const mei = await signIn()
  const bo = await signIn()
  await follow(mei.id)
  // The repeat finds the pair already in `follows` and returns early, so the count below stays at
  // 1.
  await follow(mei.id)
  expect(await counts()).toEqual([1, 0, 0])
  expect(await detail(mei.id)).toMatchObject({ isFollowing: true, isFriend: false })

  await signIn(mei)
  expect(await counts()).toEqual([0, 1, 0])
  await follow(bo.id)
  expect(await counts()).toEqual([1, 1, 1])
  // Ends Mei's half alone: both `friends` entries go, while Bo's follow stays and leaves Mei with
  // one fan.
  await AppRequest.delete('/api/v1/relation/follow', { queryParameters: { user_id: bo.id } })
  expect(await counts()).toEqual([0, 1, 0])
})

test('who is blocked cannot follow, and the one who blocked sees it', async () => {
  const { signIn } = await startTestCloud()
  const bo = await signIn()
  const mei = await signIn()
  await AppRequest.post('/api/v1/relation/black', { data: { user_id: bo.id } })
  expect(await detail(bo.id)).toMatchObject({ isBlack: true })
  await signIn(bo)
  expect((await follow(mei.id)).errorMessage).toBe('对方暂时不想被你关注')
  // `isBlack` tells of blocks that the asker made, so Bo reads false here although Mei has blocked
  // him.
  expect(await detail(mei.id)).toMatchObject({ isBlack: false, isFollowing: false })
})

test('who is blocked is put out of the own room of the other, and sees neither it nor where they are', async () => {
  const { signIn, world } = await startTestCloud()
  const bo = await signIn()
  const mei = await signIn()
  // `other` is whichever room comes first in the table; it must not be Mei's, as Bo has to be able
  // to enter it after the block.
  const [own, other] = world.step(() => [createRoom(world, mei.id, '小梅的房间', 'mic'), world.rooms.keys()[0]!])
  world.step(() => {
    for (const { id } of [mei, bo]) enter(world, liveRoom(world, own), id)
    setPresence(world, mei.id, true)
  })
  const lists = async () => {
    const { data } = await AppRequest.get('/api/v1/room/list', { as: map })
    return (data!.room_list as { room_id: number }[]).some((room) => room.room_id === own)
  }
  // Four signs of where Mei is, in this order: online in her detail, her room there, her entry
  // among the online statuses for Bo, and her room in the list.
  const seen = async () => {
    const { isOnline, roomId } = await detail(mei.id)
    return [isOnline, roomId === own, statusesOf(world, bo.id, [mei.id]).online.length, await lists()]
  }
  const enters = async (roomId: number) => (await fetchRoomToken(roomId)).isSuccess
  await signIn(bo)
  expect(await seen()).toEqual([true, true, 1, true])

  await signIn(mei)
  await AppRequest.post('/api/v1/relation/black', { data: { user_id: bo.id } })
  expect([...liveRoom(world, own).inside]).toEqual([mei.id])
  await signIn(bo)
  expect(await seen()).toEqual([false, false, 0, false])
  expect([await enters(own), await enters(other)]).toEqual([false, true])

  await signIn(mei)
  await AppRequest.delete('/api/v1/relation/black', { data: { user_id: bo.id } })
  await signIn(bo)
  // Unblocking restores the view from the current state, as Mei is still inside; Bo isn't put back
  // but may enter again.
  expect([...(await seen()), await enters(own)]).toEqual([true, true, 1, true, true])
})

test('nothing leads to where somebody is whom one has blocked, or who has blocked one; both may still go there', async () => {
  const { signIn, world } = await startTestCloud()
  const [bo, friend, mei] = [await signIn(), await signIn(), await signIn()]
  // Bo sits in his own room and Mei in the friend's, so each of the two rooms holds one side of
  // the later block.
  const [own, third] = world.step(() => {
    const rooms = [bo, friend].map(({ id }) => createRoom(world, id, '一起玩', 'pad'))
    for (const [at, { id }] of [bo, mei].entries()) enter(world, liveRoom(world, rooms[at]!), id)
    return rooms as [number, number]
  })
  const leadsTo = (id: number) => [own, third].map((room) => openRoomsFor(world, id).some((open) => open.id === room))
  expect([leadsTo(mei.id), leadsTo(bo.id)]).toEqual([
    [true, true],
    [true, true],
  ])
  await AppRequest.post('/api/v1/relation/black', { data: { user_id: bo.id } })
  expect([leadsTo(mei.id), leadsTo(bo.id)]).toEqual([
    [false, true],
    [true, false],
  ])
  // With Bo gone and the friend inside, Bo's ownership is the one reason left to keep the room
  // from Mei.
  world.step(() => leave(world, liveRoom(world, own), bo.id))
  world.step(() => enter(world, liveRoom(world, own), friend.id))
  expect(leadsTo(mei.id)).toEqual([false, true]) // its card would show his face
  await signIn(bo)
  // Entry depends on blocks by the room's owner, here the friend, so Mei being inside doesn't shut
  // Bo out.
  expect((await fetchRoomToken(third)).isSuccess).toBe(true)
})

test('who was let into a room before its owner blocked them does not get in later, nor hears who is there', async () => {
  const { signIn, world, origin, user } = await startTestCloud()
  const bo = await signIn()
  // The token has to be Bo's, so the connection is opened before anybody else signs in.
  const phone = openTestConnection({ url: origin, userId: bo.id, token: user.accessToken! })
  await phone.isConnected()
  const mei = await signIn()
  const friend = await signIn()
  const room = liveRoom(
    world,
    world.step(() => createRoom(world, mei.id, '小梅的房间', 'mic')),
  )
  // Bo is let in but doesn't enter, which sends the later block down the `putOut` path instead of
  // `sendAway`.
  world.step(() => {
    enter(world, room, friend.id)
    letIn(world, room, bo.id)
  })
  const asBo = async () => {
    await signIn(bo)
    const [{ roomId }, members] = [await detail(friend.id), await fetchRoomMembers(room.id)]
    return [roomId === room.id, members.isSuccess]
  }
  expect(await asBo()).toEqual([true, true])

  await signIn(mei)
  await AppRequest.post('/api/v1/relation/black', { data: { user_id: bo.id } })
  await phone.connection.join(room.channel).catch(() => {})
  expect([...room.inside]).toEqual([friend.id])
  // The friend's whereabouts are hidden too, though the friend blocked nobody, because the room's
  // owner did.
  expect(await asBo()).toEqual([false, false])
})

test('the second page of a blacklist holds though the first was emptied meanwhile', async () => {
  const { signIn } = await startTestCloud()
  await signIn({ id: livedInId })
  const load = async (after: string | null) => {
    const { items, next } = (await fetchBlacklist(after)).data!
    return { ids: items.map((user) => user.userId), next }
  }
  const first = await load(null)
  // Removes the entries that the cursor came from, so it has to mark a position in time rather
  // than an offset or a row that still exists.
  for (const id of first.ids) await AppRequest.delete('/api/v1/relation/black', { data: { user_id: id } })
  const second = await load(first.next)
  // The seed blocked these people in order, and the list runs from newest to oldest, hence the
  // reversal.
  expect([...first.ids, ...second.ids]).toEqual([...nuisanceIds].reverse())
  expect(second.next === null || (await load(second.next)).ids).toEqual([])
})
