/*
 * Runs a gift from the test cloud to a signed-in person and checks that the listener alone, with
 * no gift panel open, brings the new balance. The hub passes the message on, and the balance
 * follows some time later, hence the polling.
 */
import { expect, onTestFinished, test } from 'vitest'
import { giftCatalogue } from '../../cloud/gifts/giftCatalogue'
import { giveGift } from '../../cloud/gifts/giveGift'
import { residentIds } from '../../cloud/people/seededPeople'
import { startTestCloud } from '../../testing/startTestCloud'
import { find } from '../core/services'
import { GiftMessageListener } from './GiftMessageListener'

test('who gets a gift finds its diamonds in the balance, wherever they are in the app', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn({ diamonds: 100 })
  const [friend] = residentIds as [number]
  const cake = giftCatalogue.find(({ name }) => name.includes('蛋糕'))!
  world.step(() => world.people.change(friend, { diamonds: 1000 }))
  new GiftMessageListener()
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  // The gift is given only once the connection stands, so that its message comes over it.
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  world.step(() => giveGift(world, { from: friend, to: me.id, gift: cake, count: 2 }))
  await expect.poll(() => user.diamonds.value).toBe(100 + 2 * cake.targetDiamondIncrease)
})
