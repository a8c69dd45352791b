import { expect, test } from 'vitest'
import { residentIds } from '../../../cloud/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import type { GiftInfoModel } from '../../models/gift'
import { GiftService } from '../GiftService'
import { GiftPanelController } from './GiftPanelController'

const [ROSE, COFFEE] = [2, 3]
const receiver = residentIds[6]!

async function openPanel(diamonds: number) {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ diamonds })
  const sent: GiftInfoModel[] = []
  const panel = new GiftPanelController({
    service: new GiftService('private', receiver),
    receivers: [receiver],
    pageName: '个人主页',
    onSent: (gift) => sent.push(gift),
  })
  await panel.load()
  const pick = (id: number) => panel.selectGift(panel.gifts.value.find((gift) => gift.id === id)!)
  const arrived = () =>
    cloud.world.receivedGifts.values({ under: [receiver] }).map(({ giftId, count }) => [giftId, count])
  return { ...cloud, me, panel, pick, sent, arrived }
}

test('two quick taps give one gift: it is paid once, and arrives', async () => {
  const { panel, pick, sent, arrived, user } = await openPanel(12)
  pick(ROSE)
  await Promise.all([panel.send(), panel.send()])
  expect(arrived()).toEqual([[ROSE, 1]])
  expect(user.diamonds.value).toBe(7)
  expect(sent.map((gift) => gift.id)).toEqual([ROSE])
  panel.dispose()
})

test('who has too few diamonds is led to the top-up, and nothing is given', async () => {
  const { panel, pick, arrived, user } = await openPanel(12)
  pick(COFFEE)
  panel.chooseCount(5)
  await panel.send()
  expect(layers.value.at(-1)?.name).toBe('not_enough_diamond_alert')
  layers.value.at(-1)!.close()
  expect([arrived(), user.diamonds.value]).toEqual([[], 12])
  // The choice is as it was.
  expect([panel.selectedGift.value?.id, panel.count.value]).toEqual([COFFEE, 5])
  panel.dispose()
})

test('the backpack pays with what lies in it, and then it is gone', async () => {
  const { panel, arrived, user, world, me } = await openPanel(0)
  world.step(() => world.backpacks.put([me.id, ROSE], 6))
  panel.selectTab(1000)
  await expect.poll(() => panel.gifts.value).toHaveLength(1)
  expect(panel.selectedGift.value).toBeNull()
  panel.selectGift(panel.gifts.value[0]!)
  panel.chooseCount(5)
  await panel.send()
  expect(panel.selectedGift.value?.count).toBe(1)
  await panel.send()
  panel.chooseCount(1)
  await panel.send()
  expect(arrived()).toEqual([
    [ROSE, 5],
    [ROSE, 1],
  ])
  // Nothing takes the place of the last one: the next tap must not give what nobody chose.
  expect([panel.gifts.value, panel.selectedGift.value, user.diamonds.value]).toEqual([[], null, 0])
  panel.dispose()
})

test('a newer catalogue moves nothing that is chosen; a failed load leaves all as it was', async () => {
  const { panel, pick, world, me } = await openPanel(12)
  pick(COFFEE)
  await panel.load()
  expect(panel.selectedGift.value?.id).toBe(COFFEE)
  world.step(() => world.people.remove(me.id))
  await panel.load()
  expect(panel.selectedGift.value?.id).toBe(COFFEE)
  expect([panel.hasFailed.value, panel.model.value?.tabs.filter((tab) => tab.isBackpackTab).length]).toEqual([false, 1])
  panel.dispose()
})
