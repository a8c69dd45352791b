/*
 * Buys and wears frames through the app's own calls and turns the world's clock forward to see
 * them end. Prices and terms come from the shop's real list, whose first frame is used throughout.
 */
import { expect, test } from 'vitest'
import { DressupKind } from '../../src/models/shop'
import { buyDressupItem, fetchDressupProps, fetchMallProducts, useDressupProp } from '../../src/wallet/dressUp/shopApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { turnForward } from '../residents/clock'
import { DAY_MS } from '../time'

const KIND = DressupKind.avatarFrame

async function start(diamonds: number) {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ diamonds })
  const frame = (await fetchMallProducts(KIND)).data!.products[0]!
  const person = () => cloud.world.people.get(me.id)!
  const bag = async () => (await fetchDressupProps(KIND)).data!
  return { ...cloud, frame, person, bag }
}

test('a frame is worn as long as it was paid for, and then it is gone', async () => {
  const { frame, person, bag, world } = await start(1000)
  expect((await useDressupProp(KIND, frame.id, true)).isSuccess).toBe(false)
  // The second week starts where the first ends, so the frame lasts 14 days: it is still worn
  // after 8 and gone after 15.
  for (const _ of [1, 2]) await buyDressupItem(frame.skus[0]!.id)
  expect(person().diamonds).toBe(1000 - 2 * frame.skus[0]!.price)
  expect((await useDressupProp(KIND, frame.id, true)).isSuccess).toBe(true)
  turnForward(world, 8 * DAY_MS)
  expect([person().frameId, (await bag()).length]).toEqual([frame.id, 1])
  turnForward(world, 7 * DAY_MS)
  expect([person().frameId, (await bag()).length]).toEqual([0, 0])
})

test('who cannot pay gets nothing, and nobody pays twice for what is theirs for good', async () => {
  const { frame, person, bag } = await start(frameForGood)
  const forGood = frame.skus[2]!
  expect(forGood.price).toBe(frameForGood)
  expect((await buyDressupItem(forGood.id)).isSuccess).toBe(true)
  // Refused although a week was asked for: what is owned for good can't be prolonged, and no
  // diamonds move.
  expect((await buyDressupItem(frame.skus[0]!.id)).isSuccess).toBe(false)
  // Adding 10 to a sku's id keeps the term and leads to the item whose id is one higher.
  expect((await buyDressupItem(forGood.id + 10)).code).toBe(2000)
  expect([person().diamonds, (await bag()).map(({ expireTime }) => expireTime)]).toEqual([0, [0]])
})
/**
 * The first frame costs 60 a week, and for good ten times as much.
 */
const frameForGood = 600
