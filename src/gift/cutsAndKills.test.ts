/*
 * Sends gifts one after the other through `GiftService` while the cloud is disturbed, and repeats
 * each until an answer says that it succeeded. Three records made on this side, `given`, `price`
 * and `played`, are then held against what the cloud has: the receiver's gift wall, the giver's
 * balance and the chat history. A gift lost or booked twice would make them differ.
 */
import { expect, test } from 'vitest'
import { giftCatalogue } from '../../cloud/gifts/giftCatalogue'
import { startLogin } from '../../cloud/people/logins'
import { addPerson } from '../../cloud/people/people'
import { openTestConnection } from '../../testing/openTestConnection'
import { startKillableCloud } from '../../testing/startKillableCloud'
import { setStorage } from '../core/LocalStore'
import { provideUserStore } from '../core/UserStore'
import { dataOf } from '../im/kinds/dataOf'
import type { ImMessage } from '../models/im'
import { UserTokenModel } from '../models/session'
import { AppRequest } from '../net/AppRequest'
import { MemoryBox } from '../platform/KeyValueBox'
import { refreshDiamondBalance } from '../wallet/refreshDiamondBalance'
import { GiftService } from './GiftService'
import { fetchGiftWall } from './giftApi'

const GIFTS = 300
const DIAMONDS = 1_000_000
const cheap = giftCatalogue.slice(0, 7)

test('300 gifts outlive cut connections and killed clouds: what the balance lost is what arrived, once', async () => {
  const cloud = await startKillableCloud((world) => {
    const join = (nickname: string) => addPerson(world, { nickname, isRegistered: true, diamonds: DIAMONDS }).id
    const [mei, bo] = [join('梅'), join('博')]
    return { mei, bo, token: startLogin(world, mei) }
  })
  setStorage(new MemoryBox())
  // On a busy machine a new cloud takes its time.
  AppRequest.init({ baseURL: cloud.url, timeout: 10_000 })
  const user = provideUserStore()
  user.setToken(UserTokenModel.of({ accessToken: cloud.token, userId: cloud.mei, accessTokenExpireSeconds: 3600 }))
  const played: number[] = []
  const service = new GiftService('private', cloud.bo, {
    isClosed: false,
    effectPlayer: { playGift: async (id) => void played.push(id) },
  })

  const given = new Map<number, number>()
  let price = 0
  for (let at = 0; at < GIFTS; at++) {
    const gift = cheap[Math.floor(Math.random() * cheap.length)]!
    // The counts go round: gifts 0, 1 and 2 are given 1, 5 and 10 times, and gift 3 once again.
    const count = [1, 5, 10][at % 3]!
    given.set(gift.id, (given.get(gift.id) ?? 0) + count)
    // Added once for a gift, however many taps it takes. If a repeated tap were charged anew, the
    // balance at the end would be lower than `DIAMONDS - price`.
    price += gift.price * count
    // Whoever hears nothing taps again.
    for (let isDone = false; !isDone; ) {
      // Not awaited yet, so that the trouble comes while the request is on its way. A repeat has
      // the same gift, count and receiver as the try before.
      const sending = service.send({ gift, count, receivers: [cloud.bo], pageName: '' })
      await cloud.makeTrouble(10)
      isDone = (await sending).isSuccess
    }
  }
  expect(cloud.countTroubles()).toBeGreaterThan(5)
  // `send` plays the effect only after a successful answer, so failed tries add nothing here.
  expect(played).toHaveLength(GIFTS)

  await refreshDiamondBalance()
  expect(user.diamonds.value).toBe(DIAMONDS - price)
  const { data: wall } = await fetchGiftWall(cloud.bo)
  expect(new Map(wall!.receiveGifts.map(({ id, count }) => [id, count]))).toEqual(given)

  const { connection } = openTestConnection({ url: cloud.url, userId: cloud.mei, token: cloud.token })
  const cards: ImMessage[] = []
  // The loop below takes `data` for granted, so this waits until the history answers with at least
  // one card.
  await expect.poll(async () => (await connection.history(cloud.bo)).data?.length).toBeGreaterThan(0)
  // The last card so far marks where the next page begins; an empty page ends the loop.
  for (let page: readonly ImMessage[]; (page = (await connection.history(cloud.bo, cards.at(-1))).data!).length > 0; ) {
    cards.push(...page)
  }
  // Between them stands how close the two have come.
  const shown = cards.flatMap((card) => dataOf('give_gift', card)?.gift.animId ?? [])
  // The history runs from the newest card to the oldest, `played` the other way round. Comparing
  // them in order also finds a gift that has changed places with another.
  expect(shown.toReversed()).toEqual(played)
  user.clearSession()
})
