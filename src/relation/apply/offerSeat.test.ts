/*
 * Runs the purchase of a seat against the test cloud while the price changes under an open dialog.
 * No diamonds may go before the new price is confirmed.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { unlockSeat } from './offerSeat'

test('a seat that was bought on another phone meanwhile is offered again, for what the next one costs', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn({ diamonds: 5000 })
  // Not awaited yet, as it settles only after the dialogs are answered.
  const unlocking = unlockSeat(me.id)
  await expect.poll(() => layers.peek().length).toBe(1)
  world.step(() => world.boughtSeats.put(me.id, 1))
  const first = layers.peek()[0]!
  first.close(true)
  await expect.poll(() => layers.peek().filter((layer) => layer !== first).length).toBe(1)
  expect(world.people.get(me.id)!.diamonds).toBe(5000)
  layers.peek()[0]!.close(true)
  expect(await unlocking).toBe(true)
  // One seat was already bought, so this one costs 2 * 520 = 1040 and leaves 3960.
  expect(world.people.get(me.id)!.diamonds).toBe(5000 - 2 * 520)
})
