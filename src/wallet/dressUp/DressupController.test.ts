import { expect, onTestFinished, test } from 'vitest'
import { addToWardrobe } from '../../../cloud/shop/wardrobe'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { noteChanged, openSeenWhile } from '../../core/upToDate'
import { DressupKind } from '../../models/shop'
import { DressupController } from './DressupController'

test('what arrives in the backpack is there, while it stands open and when one comes back to it', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn()
  const isSeen = reactive(true)
  const page = new Layer('/shop?initTab=1', null, { load: null as never })
  const shop = openSeenWhile(isSeen, () => new DressupController(page))
  onTestFinished(() => shop.dispose())
  await expect.poll(() => shop.bag.listOf(DressupKind.avatarFrame)).toBeDefined()
  const frames = shop.bag.listOf(DressupKind.avatarFrame)!
  await frames.loadMore()
  const before = frames.loadedItems.value.length
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 5], 7))
  noteChanged('backpack')
  await expect.poll(() => frames.loadedItems.value.length).toBe(before + 1)
  isSeen.value = false
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 6], 7))
  isSeen.value = true
  await expect.poll(() => frames.loadedItems.value.length, { timeout: 5000 }).toBe(before + 2)
})
