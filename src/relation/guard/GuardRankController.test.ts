/*
 * Checks the guard ranking from three sides: the places the test cloud gives out, the controller's
 * handling of a lost answer, and the text for a person's own place. The first two run against a
 * fresh test cloud, the last is a plain table.
 */
import { expect, test, vi } from 'vitest'
import { giftById } from '../../../cloud/gifts/giftCatalogue'
import { giveGift } from '../../../cloud/gifts/giveGift'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { installRoutes, navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import * as toasts from '../../ui/toast'
import { GuardRankController } from './GuardRankController'
import { fetchGuardRank } from './guardApi'
import { ownRankText } from './ownRankText'

test('who gives more stands higher, and everybody sees their own place', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ diamonds: 1000 })
  const [guarded, rival] = [residentIds[6]!, residentIds[1]!]
  const give = (from: number, count: number) =>
    world.step(() => giveGift(world, { from, to: guarded, gift: giftById(2)!, count }))
  // Asks afresh on each call, so it shows the place after the latest gift.
  const mine = async () => ownRankText((await fetchGuardRank(guarded)).data!.myRank)
  expect(await mine()).toBe('-')
  world.step(() => world.people.change(rival, { diamonds: 1000 }))
  // Each of these gifts counts 5 points: the rival gets 200 and 39 gifts make 195, just below. Two
  // more make 205, which moves the person up by one place.
  give(rival, 40)
  give(me.id, 39)
  const before = Number(await mine())
  give(me.id, 2)
  expect(Number(await mine())).toBe(before - 1)
  const { rankList } = (await fetchGuardRank(guarded)).data!
  expect(rankList.find(({ user }) => user.userId === me.id)!.score).toBe(41 * 5)
})

test('a pull without an answer says so, and what was there stays', async () => {
  const { signIn, lose } = await startTestCloud()
  await signIn()
  // An empty screen takes the route, so the test can build the controller itself on a real layer.
  installRoutes({ '/guardRank': { load: async () => ({ default: plainScreen(() => null as never) }) } })
  void navigateTo('/guardRank', { parameters: { uid: String(residentIds[6]) } })
  const guards = new GuardRankController(layers.peek().at(-1)!)
  await expect.poll(() => guards.rank.value?.data).toBeTruthy()
  const { value: before } = guards.rank
  const toast = vi.spyOn(toasts, 'showToast')
  lose('/api/v1/gift/guardian/billboard')
  await guards.refresh()
  expect(toast).toHaveBeenCalledOnce()
  // Compares identity: the failed answer must not replace the old one, even with equal content.
  expect(guards.rank.value).toBe(before)
  guards.dispose()
})

// No points give a dash. With points, both a place above 99 and a negative one read `99+`.
test.each([
  [0, 0, '-'],
  [5, 99, '99'],
  [5, 100, '99+'],
  [5, -1, '99+'],
])('%i points at place %i', (score, rank, text) => expect(ownRankText({ score, rank })).toBe(text))
