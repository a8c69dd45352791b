/*
 * Runs the gift wall controller against a test cloud in which gifts are given directly, without
 * the app's send path. The first test checks how gifts fall on the received and sent sides, the
 * second how a gift changes its namer. Both load the wall before reading it and dispose of the
 * controller at the end.
 */
import { expect, test } from 'vitest'
import { giftById } from '../../../cloud/gifts/giftCatalogue'
import { giveGift } from '../../../cloud/gifts/giveGift'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../../account/ownUser'
import { layers } from '../../core/layers'
import type { GiftInfoModel } from '../../models/gift'
import { GiftWallController } from './GiftWallController'

const rose = giftById(2)!
const userId = residentIds[6]!

test('the wall tells what is lit on each side; an entry without its gift counts as collected', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn({ diamonds: 500 })
  world.step(() => {
    // One gift in each direction, so that the two sides of the resident's wall differ.
    giveGift(world, { from: me.id, to: userId, gift: rose, count: 4 })
    giveGift(world, { from: userId, to: me.id, gift: giftById(3)!, count: 1 })
  })
  const wall = new GiftWallController({ userId, isOwn: false, openGiftPanel: null })
  await wall.load()
  const model = wall.wall.value!.data!
  const namesOf = (gifts: readonly GiftInfoModel[]) => gifts.map((gift) => gift.name)
  expect(namesOf(model.giftsOn('received', true))).toEqual(['玫瑰'])
  // Looks for the gift among those sent instead of comparing the full list, so other sent gifts do
  // not matter.
  expect(namesOf(model.giftsOn('sent', true))).toContain('热咖啡')
  // One gift is lit on the received side, so the unlit ones are all gifts less that one.
  expect(model.giftsOn('received', false)).toHaveLength(model.allGifts.length - 1)
  expect(model.countFor(rose.id, 'received')).toBe(4)
  wall.dispose()
})

test('who gives one more than the namer becomes the new one, and the wall shows it at once', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn({ diamonds: 500, nickname: '我' })
  const other = residentIds[1]!
  world.step(() => {
    world.people.change(other, { diamonds: 1000 })
    giveGift(world, { from: me.id, to: userId, gift: rose, count: 2 })
    giveGift(world, { from: other, to: userId, gift: rose, count: 4 })
  })
  const wall = new GiftWallController({ userId, isOwn: false, openGiftPanel: null })
  await wall.load()
  // A function, since sending and loading replace the wall's data; a gift kept from before would
  // still carry the old namer.
  const named = () => wall.wall.value!.data!.allGifts.find((gift) => gift.id === rose.id)!
  expect(named().namer?.userId).toBe(other)
  await wall.openNaming(named())
  const dialog = layers.value.at(-1)!
  expect(dialog.name).toBe('gift_wall_name_dialog')
  dialog.close()
  // Two were given, four are needed to draw level: three make it theirs.
  await refreshSelfInfo()
  // Calls the sending step directly with 3; the dialog's own count and price check are not part of
  // this.
  expect(await wall.sendForNaming(named(), 3)).toBe(true)
  // Read before any reload, so the new namer comes from the change that `sendForNaming` made to
  // the wall. The load after it checks that the server agrees.
  expect(named().namer?.userId).toBe(me.id)
  await wall.load()
  expect(named().namer?.userId).toBe(me.id)
  // 2 and 3 from the new namer and 4 from the other person make 9.
  expect(wall.wall.value!.data!.countFor(rose.id, 'received')).toBe(9)
  wall.dispose()
})
