/*
 * Runs the dress-up page's controller against a test cloud. The tests change the wardrobe on the
 * server side, then poll until the lists or the user store show it. The first covers when the
 * backpack list loads again, the other two how a change of frame reaches the person's own data
 * when answers come late, out of order or not at all.
 */
import { expect, onTestFinished, test } from 'vitest'
import { addToWardrobe } from '../../../cloud/shop/wardrobe'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../../account/ownUser'
import { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { noteChanged, openSeenWhile } from '../../core/upToDate'
import { DressupKind, ShopPropDetailModel, ShopPropModel } from '../../models/shop'
import { changeLook } from './changeLook'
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
  // The count taken next is a baseline, so the list must have loaded before anything is added.
  await frames.loadMore()
  const before = frames.loadedItems.value.length
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 5], 7))
  // Adding to the wardrobe happens on the server alone; this tells the open page that its backpack
  // is out of date.
  noteChanged('backpack')
  await expect.poll(() => frames.loadedItems.value.length).toBe(before + 1)
  // This time no change is announced: the second item must show up merely because the page is seen
  // again.
  isSeen.value = false
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 6], 7))
  isSeen.value = true
  await expect.poll(() => frames.loadedItems.value.length).toBe(before + 2)
})

test('what was put on is worn everywhere, also when the page has closed before the answer', async () => {
  const { signIn, world, user, hold } = await startTestCloud()
  const me = await signIn()
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 5], 7))
  const shop = new DressupController(new Layer('/shop?initTab=1', null, { load: null as never }))
  await refreshSelfInfo()
  // This request is under way before the frame changes, and its answer is let through last. It
  // must not bring back the look from before the change.
  const holdSelf = hold('/api/v1/user/self')
  const older = refreshSelfInfo()
  await holdSelf.asked
  const release = hold('/api/v1/dressup/prop/use')
  const done = shop.wearOrTakeOff(
    ShopPropModel.of({ prop: ShopPropDetailModel.of({ id: 5, type: DressupKind.avatarFrame }) }),
    true,
  )
  // The server already wears the frame while its answer is still held, so the page closes exactly
  // in between.
  await expect.poll(() => world.people.get(me.id)!.frameId).toBe(5)
  shop.dispose()
  release()
  await done
  expect(user.mineInfo.value!.avatarFrameId).toBe(5)
  holdSelf()
  await older
  expect(user.mineInfo.value!.avatarFrameId).toBe(5)
})

test('what was put on without an answer is worn once that has come', async () => {
  const { signIn, world, user, lose } = await startTestCloud({ timeout: 300 })
  const me = await signIn()
  world.step(() => addToWardrobe(world, [me.id, DressupKind.avatarFrame, 5], 7))
  await refreshSelfInfo()
  // The answer is lost, so the call reports failure after the short timeout. Once the answer is
  // found, the look must follow without a second call.
  const find = lose('/api/v1/dressup/prop/use')
  expect((await changeLook(DressupKind.avatarFrame, 5, true)).isSuccess).toBe(false)
  find()
  await expect.poll(() => user.mineInfo.value!.avatarFrameId).toBe(5)
})
