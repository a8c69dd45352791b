/*
 * Checks gifts given inside a live room, from the client's call to what the room shows and the
 * world stores. `openRoom` prepares a giver with 100 diamonds, two people on seats and one
 * standing, and the tests then vary receivers, gift and time. Since the free gift depends on
 * waiting, the last two tests hold `Date.now` at chosen moments instead of letting time pass.
 */
import { expect, test, vi } from 'vitest'
import { giveRoomGift } from '../../src/gift/giftApi'
import type { GiftInfoModel } from '../../src/models/gift'
import { openTestRoom } from '../../testing/openTestRoom'
import { enter, leave, tellSeats } from '../rooms/liveRoom'
import { freeGift, giftById } from './giftCatalogue'

const rose = giftById(2)!

async function openRoom() {
  const opened = await openTestRoom()
  const { world, live, me, others, roomId } = opened
  const room = await opened.entered()
  world.step(() => world.people.change(me.id, { diamonds: 100 }))
  const [, guest, other, standing] = others as [number, number, number, number]
  live.stand(standing)
  live.sit(guest, 2)
  live.sit(other, 4)
  // The seats were changed directly on the live room, so the client learns of them by this call;
  // the poll below waits until it has.
  world.step(() => tellSeats(world, live))
  await expect.poll(() => room.seats.seatOfUser(other)?.position).toBe(4)
  const give = (to: readonly number[], gift: GiftInfoModel, count = 1) => giveRoomGift(roomId, to, gift, count)
  return { ...opened, room, guest, other, standing, give }
}

test('a gift for several is paid for each, and their charm grows on their seats', async () => {
  const { world, room, me, guest, other, give, roomId } = await openRoom()
  // A room is open to all who are in it: one who has blocked the giver keeps nobody else from their gift.
  world.step(() => world.blocks.put([other, me.id], 1))
  // The guest is named twice but counts once: 2 people × 3 roses × 5 diamonds make 30, which
  // leaves 70.
  const answer = await give([guest, other, guest], rose, 3)
  expect(answer.data).toMatchObject({ diamondBalance: 100 - 2 * 3 * rose.price })
  const charmOf = (id: number) => room.seats.seatOfUser(id)?.user?.charmValue
  await expect.poll(() => [charmOf(guest), charmOf(other)]).toEqual([15, 15])
  expect(room.gifts.effects.banner.value).toMatchObject({ roomId, giftCnt: 3, sender: { userId: me.id } })
  expect(world.sentGifts.values({ under: [me.id] })).toHaveLength(2)
})

test('one who cannot get it costs the whole gift', async () => {
  const { world, me, guest, standing, give } = await openRoom()
  // `standing` has no seat, and that refuses the gift for the seated guest too: all receivers are
  // checked before anything is paid.
  expect((await give([guest, standing], rose)).message).toBe('当前用户不在麦上')
  expect((await give([guest, me.id], rose)).isSuccess).toBe(false)
  expect((await give([], rose)).isSuccess).toBe(false)
  expect((await giveRoomGift(1, [guest], rose, 1)).message).toBe('你不在这个房间里')
  expect([world.people.get(me.id)!.diamonds, world.sentGifts.values({ under: [me.id] })]).toEqual([100, []])
})

test('the free gift takes its time, also for who does not count the seconds', async () => {
  const { guest, other, give } = await openRoom()
  expect((await give([guest], freeGift)).message).toBe('倒计时结束后才可以赠送哦~')
  const now = Date.now()
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now + freeGift.firstWait * 1000)
  // Two receivers make two free gifts, even with a count of 1. This refusal doesn't use up the
  // waiting, so the next gift succeeds.
  expect((await give([guest, other], freeGift)).message).toBe('免费礼物只能赠送一个噢～')
  expect((await give([guest], freeGift)).isSuccess).toBe(true)
  expect((await give([guest], freeGift)).isSuccess).toBe(false)
  // The second wait runs from the gift just given, which the held clock puts at `now` plus the
  // first wait.
  clock.mockReturnValue(now + (freeGift.firstWait + freeGift.nextWait) * 1000)
  expect((await give([guest], freeGift)).isSuccess).toBe(true)
  clock.mockRestore()
})

test('who was cut off goes on waiting for the free gift, and who has left begins anew', async () => {
  const { world, live, me, guest, give } = await openRoom()
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + freeGift.firstWait * 1000)
  const comeBack = (isCut: boolean) =>
    world.step(() => {
      leave(world, live, me.id, isCut)
      enter(world, live, me.id)
    })
  comeBack(true)
  expect((await give([guest], freeGift)).isSuccess).toBe(true)
  // `Date.now()` is already the held time here, so this lands `nextWait` after the gift. That
  // would be enough for another one, had the giver not left and come in anew.
  clock.mockReturnValue(Date.now() + freeGift.nextWait * 1000)
  comeBack(false)
  expect((await give([guest], freeGift)).message).toBe('倒计时结束后才可以赠送哦~')
  clock.mockRestore()
})
