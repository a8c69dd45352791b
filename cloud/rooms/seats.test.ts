import { expect, test } from 'vitest'
import { payloadOf } from '../../src/im/payloadOf'
import { MicMode, RoomRole } from '../../src/models/room'
import { fetchMicApplications, fetchMicSeats, fetchRoomToken, postMicUp } from '../../src/room/roomApi'
import { openTestLine } from '../../testing/openTestLine'
import { openTestRoom } from '../../testing/openTestRoom'
import { startTestCloud } from '../../testing/startTestCloud'

test('a seat belongs to whoever was first, until they leave the room', async () => {
  const { world, origin, user, signIn } = await startTestCloud()
  const [roomId] = world.rooms.keys()

  async function enter() {
    const person = await signIn()
    const opened = openTestLine({ url: origin, userId: person.id, token: user.token.peek()!.imToken })
    const { data } = await fetchRoomToken(roomId!)
    expect((await postMicUp(roomId!, 3)).message).toBe('你不在这个房间里')
    await opened.line.join(data!.rtcConfig!.channelName)
    return { ...opened, person }
  }
  const mei = await enter()
  expect((await postMicUp(roomId!, 3)).data?.micOrder).toBe(3)
  const bo = await enter()
  expect((await postMicUp(roomId!, 3)).message).toBe('麦位已有人')
  expect((await postMicUp(roomId!, 1)).message).toBe('这是主持人的位置')
  expect((await postMicUp(roomId!, 0)).data?.micOrder).toBe(2)

  await mei.line.quit(`prod_room_${roomId}`)
  const seated = (await fetchMicSeats(roomId!)).data!.map((user) => user?.userId)
  expect(seated.slice(0, 3)).toEqual([undefined, bo.person.id, undefined])
  await expect
    .poll(() => bo.heard.map(({ message }) => payloadOf(message).cmd))
    .toEqual(['room_enter', 'room_change', 'seats_change', 'seats_change', 'room_leave'])
})

test('whoever may host takes the first seat without asking, and runs the room from there', async () => {
  const { entered, roomId } = await openTestRoom({ role: RoomRole.compere, micMode: MicMode.request })
  await entered()
  expect((await fetchMicApplications(roomId)).isSuccess).toBe(false)
  expect((await postMicUp(roomId, 4)).data?.micOrder).toBeFalsy() // like everybody else
  expect((await postMicUp(roomId, 1)).data?.micOrder).toBe(1)
  expect((await fetchMicApplications(roomId)).isSuccess).toBe(true)
})
