import { expect, test } from 'vitest'
import { giftById } from '../../../cloud/gifts/giftCatalogue'
import { giveGift } from '../../../cloud/gifts/giveGift'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { fetchGuardRank } from './guardApi'
import { ownRankText } from './ownRankText'

test('who gives more stands higher, and everybody sees their own place', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ diamonds: 1000 })
  const [guarded, rival] = [residentIds[6]!, residentIds[1]!]
  const give = (from: number, count: number) =>
    world.step(() => giveGift(world, { from, to: guarded, gift: giftById(2)!, count }))
  const mine = async () => ownRankText((await fetchGuardRank(guarded)).data!.myRank)
  expect(await mine()).toBe('-')
  world.step(() => world.people.change(rival, { diamonds: 1000 }))
  give(rival, 40)
  give(me.id, 39)
  const before = Number(await mine())
  give(me.id, 2)
  expect(Number(await mine())).toBe(before - 1)
  const { rankList } = (await fetchGuardRank(guarded)).data!
  expect(rankList.find(({ user }) => user.userId === me.id)!.score).toBe(41 * 5)
})

test.each([
  [0, 0, '-'],
  [5, 99, '99'],
  [5, 100, '99+'],
  [5, -1, '99+'],
])('%i points at place %i', (score, rank, text) => expect(ownRankText({ score, rank })).toBe(text))
