/*
 * Sends gifts through the client's call and then looks straight into the world's tables, so that
 * both the answer and what was stored are checked. Each test starts a cloud of its own and signs
 * in somebody with 20 diamonds. The cases are a gift that goes through, refusals that must leave
 * balance and gifts as they were, and the resident's later thanks.
 */
import { expect, test } from 'vitest'
import { givePrivateGift } from '../../src/gift/giftApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { intimacyBetween } from '../intimacy/addIntimacy'
import { messageFor } from '../messages/messageLogs'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { crystal, giftById } from './giftCatalogue'

const rose = giftById(2)!
const to = residentIds[6]!

test('a gift is one step: paid, received, and in the ledger of both', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ diamonds: 20 })
  const before = world.people.get(to)!.diamonds
  const answer = await givePrivateGift(to, rose, 3)
  expect(answer.data).toMatchObject({ diamondBalance: 5, gift: { playCount: 3, animId: rose.animId } })
  // At 5 diamonds a rose, three cost 15: 20 falls to 5, and the receiver's balance rises by the
  // same 15.
  expect([world.people.get(me.id)!.diamonds, world.people.get(to)!.diamonds]).toEqual([5, before + 15])
  expect(intimacyBetween(world, to, me.id)).toBe(15)
  const entries = [me.id, to].map((id) => world.ledger.values({ under: [id] }).at(-1)!)
  expect(entries.map(({ amount, reason }) => [amount, reason])).toEqual([
    [-15, 'giftSent'],
    [15, 'giftReceived'],
  ])
})

test('what is refused leaves no trace', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ diamonds: 20 })
  // The blocker comes first in the key, as `giveGift` looks up [receiver, giver].
  world.step(() => world.blocks.put([residentIds[1]!, me.id], 1))
  const backpackRose = rose.asBackpackGift
  // One balance serves all rows, since none may take anything from it: five roses would cost 25 of
  // 20, while 0, -3 and 0.5 all fail `count >= 1`.
  for (const [receiver, gift, count, words] of [
    [to, rose, 5, '钻石不足'],
    [to, rose, 0, '礼物数量不正确'],
    [to, rose, -3, '礼物数量不正确'],
    [to, rose, 0.5, '礼物数量不正确'],
    [to, rose, 1e300, '钻石不足'],
    [to, rose.with({ id: 99 }), 1, '礼物不存在'],
    [to, crystal, 1, '礼物不存在'],
    [to, backpackRose, 1, '礼物数量不足'],
    [me.id, rose, 1, '不能给自己送礼物'],
    [4, rose, 1, '用户不存在'],
    [residentIds[1]!, rose, 1, '对方暂时不想收到你的礼物'],
  ] as const) {
    const answer = await givePrivateGift(receiver, gift, count)
    expect([answer.isSuccess, answer.message]).toEqual([false, words])
  }
  expect(world.people.get(me.id)!.diamonds).toBe(20)
  expect(world.sentGifts.values({ under: [me.id] })).toEqual([])
})

test('a resident thanks for a gift after a while', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ diamonds: 20 })
  await givePrivateGift(to, rose, 1)
  // The thanks come later than the gift, so the clock has to move before the last message is read.
  turnForward(world, 10_000)
  const words = () => messageFor(world, me.id, world.conversations.get([me.id, to])!.last)!
  expect(words()).toMatchObject({ sender: to, data: expect.stringMatching(/谢谢|喜欢|开心/) })
})
