import { expect, onTestFinished, test } from 'vitest'
import { own } from '../../../cloud/wardrobe'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer } from '../../core/layers'
import { noteChanged } from '../../core/upToDate'
import { DressupKind } from '../../models/shop'
import { DressupController } from './DressupController'

test('what arrives in the backpack while it stands open is there', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn()
  const shop = new DressupController(new Layer('/shop?initTab=1', null, { load: null as never }))
  onTestFinished(() => shop.dispose())
  await expect.poll(() => shop.bag.listOf(DressupKind.avatarFrame)).toBeDefined()
  const frames = shop.bag.listOf(DressupKind.avatarFrame)!
  await frames.loadMore()
  const before = frames.loadedItems.value.length
  world.step(() => own(world, [me.id, DressupKind.avatarFrame, 5], 7))
  noteChanged('backpack')
  await expect.poll(() => frames.loadedItems.value.length).toBe(before + 1)
})
