/*
 * Tests live rooms from the outside and the inside: some steps go through the app's own requests
 * and a test connection, others change the stored world or the live room directly. Each test
 * starts a cloud of its own, so nothing carries over between them. To write a comment, somebody
 * signs in, fetches a room token, joins the group that the token names and only then speaks. What
 * residents do after a while is reached with `turnForward` instead of waiting.
 */
import { expect, test } from 'vitest'
import { AppRequest } from '../../src/net/AppRequest'
import { fetchRoomMembers, fetchRoomToken } from '../../src/room/roomApi'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { addPerson } from '../people/people'
import { livedInId, residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { isResident } from '../residents/residents'
import { enter, liveRoom } from './liveRoom'
import { createRoom } from './records'
import { rooms } from './rooms'

test('beside a comment stands what the cloud knows of its writer, whatever they say of themselves', async () => {
  const { world, origin, user, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()
  const me = await signIn({ level: 3, medalIds: [2], vipUntil: 0 })
  const { connection, say } = openTestConnection({
    url: origin,
    userId: me.id,
    token: user.token.peek()!.imToken,
  })
  const groupId = (await fetchRoomToken(roomId!)).data!.rtcConfig!.channelName
  await connection.join(groupId)
  // The badges sent along claim medals 1, 2 and 3 and level 99. The answer must carry medal 2 and
  // level 3 instead, as given at sign-in.
  const { data } = await say(0, '大家好', { groupId, cloudCustomData: '7|1,2,3|20|99|9|1' })
  expect(data).toMatchObject({ data: '大家好', cloudCustomData: '0|2|1|3|0|0' })
})

test('a resident who was a guest in somebody’s room when the cloud ended takes no seat there, and goes', async () => {
  const { world } = await startTestCloud()
  const guest = residentIds.find((id) => isResident(world, id) && !world.whereabouts.has(id))!
  // The whereabouts are stored before `liveRoom` is called below, because it reads them only when
  // it first builds a room. The owner is a new person and no resident, so the guest is put inside
  // without a seat.
  const roomId = world.step(() => {
    const id = createRoom(world, addPerson(world, {}).id, '小梅的派对房', 'pad')
    world.whereabouts.put(guest, id)
    rooms.complete!(world)
    return id
  })
  const { inside, seats } = liveRoom(world, roomId)
  expect([inside.has(guest), seats.includes(guest)]).toEqual([true, false])
  turnForward(world, 20_000)
  expect([inside.size, world.whereabouts.has(guest)]).toEqual([0, false])
})

test('residents answer the comments of whoever is alone with them, and leave two people to each other', async () => {
  const { world, origin, user, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()
  const me = await signIn()
  const { connection, say, heard } = openTestConnection({
    url: origin,
    userId: me.id,
    token: user.token.peek()!.imToken,
  })
  const groupId = (await fetchRoomToken(roomId!)).data!.rtcConfig!.channelName
  await connection.join(groupId)
  // Data that begins with a brace is left out, so that only plain words from residents count as
  // answers.
  const answers = () =>
    heard.flatMap(({ message: { sender, data } }) => (isResident(world, sender) && !data.startsWith('{') ? [data] : []))

  await say(0, 'Hi everybody!', { groupId })
  await say(0, 'Where are you from?', { groupId })
  turnForward(world, 6000)
  // Two comments were written, but one answer is expected, and it fits the question about where
  // they are from.
  await expect.poll(answers).toEqual([expect.stringMatching(/^(I’m in|My window) /)])

  // Calls `enter` directly, so the second person is inside without a connection of their own.
  world.step(() => enter(world, liveRoom(world, roomId!), livedInId))
  await say(0, 'Hello?', { groupId })
  turnForward(world, 6000)
  // One more comment goes to the cloud and back before the count, which gives an unwanted answer
  // to the one before time to arrive.
  await say(0, 'Hello??', { groupId })
  expect(answers()).toHaveLength(1)
})

// The third title has 20 + 4 = 24 characters and passes, the last has 31 and does not.
test.each([
  ['', false],
  [' ', false],
  [`${'很'.repeat(20)}的派对房`, true],
  ['很'.repeat(31), false],
])('a new room is called "%s": %s', async (title, isAllowed) => {
  const { signIn } = await startTestCloud()
  await signIn({ isRealNameKnown: true })
  expect((await AppRequest.post('/api/v1/room/create', { data: { title } })).isSuccess).toBe(isAllowed)
})

test('a list of people in a room goes on where it ended, also when whoever stood there has left', async () => {
  const { world, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()
  const room = liveRoom(world, roomId!)
  await signIn()
  world.step(() => {
    for (let count = 0; count < 90; count++) room.inside.add(addPerson(world, {}).id)
  })
  const first = (await fetchRoomMembers(roomId!)).data!
  // The person whose id marks the end of the first page leaves, so the second page has to start
  // from an id that is no longer inside.
  room.leave(Number(first.lastId))
  const second = (await fetchRoomMembers(roomId!, first.lastId)).data!
  const third = (await fetchRoomMembers(roomId!, second.lastId)).data!
  const listed = [first, second, third].flatMap(({ members }) => members.map(({ userId }) => userId))
  // Equal sizes mean that nobody was listed twice, and the empty `lastId` that the third page was
  // the last.
  expect([new Set(listed).size, third.lastId]).toEqual([listed.length, ''])
  expect([...room.inside].filter((id) => !listed.includes(id))).toEqual([])
})
