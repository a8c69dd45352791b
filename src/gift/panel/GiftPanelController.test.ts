/*
 * Runs the gift panel's controller against a test cloud, and checks what arrives there as well as
 * what the panel shows. Most tests begin with `openPanel`, then act through the controller as taps
 * would, and change the cloud's world behind the panel's back where the two should disagree.
 * Answers are held or lost to reach the moments between a tap and its result. Each controller that
 * is made is disposed of at the end, or before another takes its place.
 */
import { expect, test, vi } from 'vitest'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { BACKPACK_TAB_ID, GiftInfoModel, GiftPanelModel, GiftPanelTabModel } from '../../models/gift'
import { RoomUser } from '../../models/room'
import { ApiResponse } from '../../net/ApiResponse'
import { AppRequest } from '../../net/AppRequest'
import * as toasts from '../../ui/toast'
import { refreshDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { GiftService } from '../GiftService'
import { hasOpenGift } from '../giftApi'
import { GiftPanelController, type SentGift } from './GiftPanelController'
import { GiftReceivers } from './GiftReceivers'

/**
 * Gift ids. The tests below rely on a rose costing 5 diamonds: a balance of 12 falls to 7.
 */
const [ROSE, COFFEE] = [2, 3]
const receiver = residentIds[6]!

/**
 * Signs in with the given balance and returns a loaded panel for one receiver, together with the
 * cloud's own tools.
 */
async function openPanel(diamonds: number) {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ diamonds })
  const sent: SentGift[] = []
  // The service holds this same object, so a test can set `isClosed` later to leave the page while
  // a gift is on its way.
  const place = { isClosed: false }
  const panel = new GiftPanelController({
    service: new GiftService('private', receiver, place),
    receivers: [receiver],
    pageName: '个人主页',
    onSent: (one) => sent.push(one),
  })
  await panel.load()
  // Looks on the current tab alone, and needs the gift to be there.
  const pick = (id: number) => panel.selectGift(panel.gifts.value.find((gift) => gift.id === id)!)
  // Reads the cloud's records, not the panel's: pairs of gift id and count that reached the
  // receiver.
  const arrived = () =>
    cloud.world.givenGifts.values({ fits: ({ to }) => to === receiver }).map(({ giftId, count }) => [giftId, count])
  return { ...cloud, me, panel, place, pick, sent, arrived }
}

test('two quick taps give one gift: it is paid once, and arrives', async () => {
  const { panel, pick, sent, arrived, user } = await openPanel(12)
  pick(ROSE)
  // The first call notes its key before it waits for anything, so the second finds the key and
  // returns.
  await Promise.all([panel.send(), panel.send()])
  expect(arrived()).toEqual([[ROSE, 1]])
  expect(user.diamonds.value).toBe(7)
  expect(sent.map(({ gift }) => gift.id)).toEqual([ROSE])
  panel.dispose()
})

test('who has left the page before their gift fails reads why, and is asked nothing', async () => {
  const { panel, place, pick, hold, world, me } = await openPanel(12)
  const toast = vi.spyOn(toasts, 'showToast')
  const sendAndLeave = async () => {
    // Holding the answer makes the order certain: the page is closed after the tap and before the
    // result.
    const release = hold('/api/v1/gift/private/give')
    const sending = panel.send()
    place.isClosed = true
    release()
    await sending
  }
  pick(ROSE)
  // Lowered in the cloud after the panel was loaded, so it is the server that refuses: 2 diamonds
  // don't pay for a rose at 5.
  world.step(() => world.people.change(me.id, { diamonds: 2 }))
  await sendAndLeave()
  expect(toast).toHaveBeenLastCalledWith('钻石不足')
  // No dialog was opened: the toast is all that follows them off the page.
  expect(layers.value).toEqual([])

  // Enough diamonds again, but a block between the two: the refusal must now have another reason.
  world.step(() => {
    world.people.change(me.id, { diamonds: 12 })
    world.blocks.put([receiver, me.id], 1)
  })
  await sendAndLeave()
  expect(toast).toHaveBeenCalledTimes(2)
  // The number of calls alone would also fit the first message shown twice.
  expect(toast).not.toHaveBeenLastCalledWith('钻石不足')
  panel.dispose()
})

test('who has spent the diamonds elsewhere sees what is left once a gift is refused', async () => {
  const { panel, pick, user, world, me } = await openPanel(12)
  // The panel was loaded with 12, so 2 can be seen below only if the refusal brings the balance up
  // to date.
  world.step(() => world.people.change(me.id, { diamonds: 2 }))
  pick(ROSE)
  await panel.send()
  expect(user.diamonds.value).toBe(2)
  panel.dispose()
})

test('who has too few diamonds is led to the top-up, and nothing is given', async () => {
  const { panel, pick, arrived, user } = await openPanel(12)
  pick(COFFEE)
  panel.chooseCount(5)
  await panel.send()
  expect(layers.value.at(-1)?.name).toBe('not_enough_diamond_alert')
  // `send` has ended while the alert is still open, so the test has to close it itself.
  layers.value.at(-1)!.close()
  expect([arrived(), user.diamonds.value]).toEqual([[], 12])
  // The choice is as it was.
  expect([panel.selectedGift.value?.id, panel.count.value]).toEqual([COFFEE, 5])
  panel.dispose()
})

test('who gives their last diamonds, and taps again without an answer, is not led to the top-up', async () => {
  const { panel, pick, arrived, lose, origin, user } = await openPanel(7)
  // A short timeout, so that the lost answer is given up soon.
  AppRequest.init({ baseURL: origin, timeout: 300 })
  // The cloud takes the gift but its answer doesn't come back: 7 falls to 2 there, while the app
  // can't know whether it was paid.
  const mend = lose('/api/v1/gift/private/give')
  const before = layers.value
  pick(ROSE)
  await panel.send()
  await expect.poll(() => refreshDiamondBalance().then(() => user.diamonds.value)).toBe(2)
  await panel.send()
  // The very same list, so no layer came or went, though 2 diamonds wouldn't pay for another rose.
  expect(layers.value).toBe(before)
  mend()
  // Once answers get through, the open gift is settled, and one rose has arrived in spite of two
  // taps.
  await expect.poll(hasOpenGift).toBe(false)
  expect(arrived()).toEqual([[ROSE, 1]])
  await panel.send()
  // With nothing open any more, 2 diamonds against a price of 5 do lead to the top-up.
  expect(layers.value).toHaveLength(before.length + 1)
  layers.value.at(-1)!.close()
  panel.dispose()
})

test('the backpack pays with what lies in it, and then it is gone', async () => {
  const { panel, arrived, user, world, me } = await openPanel(0)
  // Put there after the panel has loaded, so the roses show up only because choosing the tab
  // fetches the backpack again.
  world.step(() => world.backpacks.put([me.id, ROSE], 6))
  panel.selectTab(1000)
  await expect.poll(() => panel.selectedGift.value?.id).toBe(ROSE)
  panel.chooseCount(5)
  await panel.send()
  // 6 held less 5 given. The count still stands at 5, so the next `send` asks for more than the
  // one left and nothing arrives; with a count of 1 it does.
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
  // The first tab is known by now, so this load doesn't choose the first gifts again.
  await panel.load()
  expect(panel.selectedGift.value?.id).toBe(COFFEE)
  // Without their account the next load fails. What was loaded before stays on show, so `failure`
  // remains null.
  world.step(() => world.people.remove(me.id))
  await panel.load()
  expect(panel.selectedGift.value?.id).toBe(COFFEE)
  expect([panel.failure.value, panel.model.value?.tabs.filter((tab) => tab.isBackpackTab).length]).toEqual([null, 1])
  panel.dispose()
})

const seat = (position: number, userId: number) => ({ position, user: RoomUser.of({ userId }) })
/**
 * Seats 0, 3 and 4, in the order they are handed over below.
 */
const [owner, guest, late] = [seat(0, residentIds[1]!), seat(3, residentIds[2]!), seat(4, residentIds[3]!)]

test('in a room the first seat is chosen first, then whoever is tapped; who left their seat gets nothing', () => {
  const receivers = new GiftReceivers([])
  receivers.setSeats([owner, guest])
  expect(receivers.ids.value).toEqual([owner.user.userId])
  receivers.toggleAll()
  expect([receivers.ids.value, receivers.areAllChosen.value]).toEqual([[owner.user.userId, guest.user.userId], true])
  // The owner has left and drops out. The newcomer isn't chosen along with the guest, so not all
  // are chosen any longer.
  receivers.setSeats([guest, late])
  expect([receivers.ids.value, receivers.areAllChosen.value]).toEqual([[guest.user.userId], false])
  // Nobody takes the place of who has gone.
  receivers.setSeats([late])
  expect(receivers.ids.value).toEqual([])
})

// The free gift stands first in its tab, yet the one after it is selected to begin with. While the
// wait is 5 a tap on it changes nothing. At 0 it is selected, and brings the count from 10 down to
// 1 and the two receivers down to one.
test('the free gift is there for rooms alone, after its wait, once, for one person', async () => {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const freeGiftWait = reactive(5)
  const panel = new GiftPanelController({
    service: new GiftService('room', 1, { isClosed: false }),
    receivers: [],
    pageName: '语音房',
    room: { freeGiftWait, openLuckyTree() {}, async openBackpackBox() {} },
  })
  await panel.load()
  panel.receivers.setSeats([owner, guest])
  panel.toggleAllReceivers()
  panel.chooseCount(10)
  const [free, first] = panel.gifts.value
  expect([free!.isFree, panel.selectedGift.value]).toEqual([true, first])
  panel.selectGift(free!)
  expect(panel.selectedGift.value).toBe(first)
  freeGiftWait.value = 0
  panel.selectGift(free!)
  panel.toggleAllReceivers()
  // With a free gift a tap on somebody else moves the choice to them instead of adding them.
  // Choosing all and opening the count picker are refused.
  panel.toggleReceiver(guest.user.userId)
  panel.openCountPicker()
  expect([
    panel.selectedGift.value,
    panel.count.value,
    panel.receivers.ids.value,
    panel.isCountPickerOpen.value,
  ]).toEqual([free, 1, [guest.user.userId], false])
  panel.dispose()

  // No `room` is passed, and that is what makes `load` leave the free gifts out.
  const elsewhere = new GiftPanelController({
    service: new GiftService('private', 1, { isClosed: false }),
    receivers: [1],
    pageName: '',
  })
  await elsewhere.load()
  expect(elsewhere.gifts.value.some((gift) => gift.isFree)).toBe(false)
  elsewhere.dispose()
})

test('only what can be given and is paid for is chosen before somebody chooses', async () => {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const service = new GiftService('private', receiver, { isClosed: false })
  // Each id equals its `t`. The first five fail `isPaid`, so the selection has to pass over them
  // to reach 2, the last.
  const gifts = [7, 6, 8, 4, 3, 2].map((t) => GiftInfoModel.of({ t, id: t }))
  service.fetchPanel = async () => ApiResponse.success(GiftPanelModel.of({ tabs: [GiftPanelTabModel.of({ gifts })] }))
  const panel = new GiftPanelController({ service, receivers: [receiver], pageName: '' })
  await panel.load()
  expect(panel.selectedGift.value?.t).toBe(2)
  panel.dispose()
})

test('a backpack is empty only once the server has said so', async () => {
  const { panel, origin, hold } = await openPanel(12)
  panel.dispose()
  const service = new GiftService('private', receiver, { isClosed: false })
  const opened = new GiftPanelController({ service, receivers: [receiver], pageName: '个人主页' })
  // The held backpack request should run into this timeout, which makes the load fail.
  AppRequest.init({ baseURL: origin, timeout: 500 })
  const release = hold('/api/v1/gift/packet')
  const loading = opened.load()
  // The catalogue is there, and its tab doesn't depend on the backpack, which is still on its way.
  await expect.poll(() => opened.missing.value).toBeNull()
  // Set directly: `selectTab` would start a second request, and the held one would no longer
  // count.
  opened.tabId.value = BACKPACK_TAB_ID
  expect(opened.missing.value).toMatchObject({ failure: null })
  await loading
  expect(opened.missing.value?.failure?.isSuccess).toBe(false)
  release()
  // The retry offered for this tab fetches the backpack alone. An empty list is an answer too, so
  // nothing is missing now.
  await opened.missing.value!.load()
  expect([opened.missing.value, opened.gifts.value]).toEqual([null, []])
  opened.dispose()
})

test('without the catalogue the backpack works, and a gift asked for is chosen once it is there', async () => {
  const { panel: other, lose, arrived, world, me } = await openPanel(12)
  other.dispose()
  world.step(() => world.backpacks.put([me.id, ROSE], 1))
  const service = new GiftService('private', receiver, { isClosed: false })
  const panel = new GiftPanelController({ service, receivers: [receiver], pageName: '个人主页' })
  const mend = lose('/api/v1/gift/panel')
  // Asked for before any gift is known, so the controller keeps the wish until a catalogue
  // arrives.
  panel.showGift(({ id }) => id === COFFEE)
  await panel.load()
  // The model holds just the backpack, which doesn't count as a first tab, so no tab is open and
  // the catalogue's failure is reported.
  expect([panel.tab.value, panel.missing.value?.failure?.isSuccess]).toEqual([null, false])
  panel.selectTab(BACKPACK_TAB_ID)
  expect(panel.missing.value).toBeNull()
  await panel.send()
  expect(arrived()).toEqual([[ROSE, 1]])
  mend()
  // Going back also loads the failed catalogue again. It is the first to arrive, so the kept wish
  // is granted and COFFEE selected.
  panel.selectFirstTab()
  await expect.poll(() => panel.selectedGift.value?.id).toBe(COFFEE)
  panel.dispose()
})
