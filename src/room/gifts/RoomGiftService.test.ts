/*
 * Tries out giving in a room against the test cloud: the free gift, wishes, boxes from the
 * backpack, receivers that follow the seats, and the order of banners. All tests but the last
 * enter a room through `openTestRoom` and poll until the client has caught up with the cloud. The
 * last one builds `RoomEffectService` alone and under fake timers, so that its delays can be
 * stepped through exactly.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { luckyChest } from '../../../cloud/gifts/giftCatalogue'
import { tellSeats } from '../../../cloud/rooms/liveRoom'
import { openTestRoom } from '../../../testing/openTestRoom'
import { LocalStore } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { provideUserStore } from '../../core/UserStore'
import { isAppSeen } from '../../core/upToDate'
import { BACKPACK_TAB_ID, GiftInfoModel, GiftUserInfo, SendGiftInfo } from '../../models/gift'
import * as toasts from '../../ui/toast'
import { RoomEffectService } from './RoomEffectService'

// Fake timers outlive the test that sets them, so the clock is put back after each one.
afterEach(() => void vi.useRealTimers())

const top = () => layers.value.at(-1)!

test('the first wait for the free gift ends with an offer, once on this device, and leads to that gift', async () => {
  const { entered } = await openTestRoom()
  const { gifts, state } = await entered()
  const { panel } = gifts.panelHost
  // The countdown starts only when the panel's gifts have loaded; a `start(0)` before that would
  // be overwritten by the first wait.
  await expect.poll(() => gifts.freeGift.seconds.value).toBeGreaterThan(50)
  await expect.poll(() => state.ownerSeat.value).not.toBeNull()
  // Starting again at 0 ends the wait at once: the effect in `waitForFreeGift` sees no seconds
  // left and shows the tip.
  gifts.freeGift.start(0)
  expect(top().name).toBe('free_gift_tips_dialog')
  top().close(true)
  await expect.poll(() => gifts.panelHost.isPanelShown.value).toBe(true)
  expect(panel.selectedGift.value?.isFree).toBe(true)
  // The first seat, though it is empty.
  expect(panel.receivers.ids.value).toEqual([state.info.value!.ownerId])
  expect(LocalStore.get('free_gift_tips_dialog_shown')).toBe(true)
})

test('a wish opens the panel on its gift, for its owner alone, and for nobody who has no seat', async () => {
  const { entered, live, others, world } = await openTestRoom()
  const room = await entered()
  const { panel } = room.gifts.panelHost
  await expect.poll(() => panel.gifts.value.length).toBeGreaterThan(0)
  const [, guest, standing] = others as [number, number, number]
  live.stand(standing)
  live.sit(guest, 4)
  world.step(() => tellSeats(world, live))
  await expect.poll(() => room.seats.seatOfUser(guest)?.position).toBe(4)
  const castle = panel.model.value!.tabs[1]!.gifts.at(-1)!
  room.gifts.openPanelFor(guest, castle)
  expect([panel.selectedGift.value, panel.receivers.ids.value]).toEqual([castle, [guest]])
  const toast = vi.spyOn(toasts, 'showToast')
  // Without a seat there is nobody to choose, so the receivers chosen a moment ago must be gone
  // too.
  room.gifts.openPanelFor(standing, castle)
  expect(panel.receivers.ids.value).toEqual([])
  expect(toast.mock.calls).toEqual([['当前用户不在麦上']])
})

test('who wishes for something before the gifts are there sees them come', async () => {
  const { entered, hold } = await openTestRoom()
  // Holding back the answer keeps the gifts unknown, so the test sees `wishable` change instead of
  // finding it filled.
  const release = hold('/api/v1/gift/panel')
  const { gifts } = await entered()
  const wishable = computed(() => gifts.wishable.value?.length ?? 'not known')
  expect(wishable.value).toBe('not known')
  release()
  await expect.poll(() => wishable.value).toBeGreaterThan(0)
})

test('who leaves the room while a box opens still sees what was inside', async () => {
  const { entered, hold, world, me } = await openTestRoom()
  const { gifts } = await entered()
  world.step(() => world.backpacks.put([me.id, luckyChest.id], 1))
  // The request hangs until `release`, so leaving the room surely falls between asking and the
  // answer.
  const release = hold('/api/v1/luckytree/box/break')
  const opening = gifts.panelHost.panel.room!.openBackpackBox(luckyChest)
  find('RoomManager').leaveRoom()
  release()
  await opening
  await expect.poll(() => top().name).toBe('luck_tree_reward_dialog')
  top().close()
})

test('a box with unreadable prizes is open all the same: nobody is led to use up the next one', async () => {
  const { entered, world, me } = await openTestRoom()
  const { panel } = (await entered()).gifts.panelHost
  world.step(() => world.backpacks.put([me.id, luckyChest.id], 1))
  panel.selectTab(BACKPACK_TAB_ID)
  await expect.poll(() => panel.gifts.value).toHaveLength(1)
  // The request still goes out through the former `fetch`, so the cloud does use up the box; only
  // the answer is swapped for one whose prizes cannot be read.
  const ask = fetch
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    const answer = await ask(address, options)
    return address.includes('/box/break') ? Response.json({ status: 0, data: { prize: 'apple' } }) : answer
  })
  await panel.room!.openBackpackBox(panel.gifts.value[0]!)
  await expect.poll(() => top().arguments).toMatchObject({ prizes: [] })
  await expect.poll(() => panel.gifts.value.filter((gift) => gift.isBox)).toEqual([])
  top().close()
})

test('an open panel knows who stands up and who sits down', async () => {
  const { entered, live, others, world } = await openTestRoom()
  const room = await entered()
  const { receivers } = room.gifts.panelHost.panel
  const [, leaves, comes] = others as [number, number, number]
  const seat = (change: () => void) => {
    change()
    world.step(() => tellSeats(world, live))
  }
  seat(() => {
    live.stand(comes)
    live.sit(leaves, 4)
  })
  await expect.poll(() => room.seats.seatOfUser(leaves)?.position).toBe(4)
  await expect.poll(() => room.seats.seatOfUser(comes)).toBeNull()
  room.gifts.openPanel()
  // Toggled only when needed, so that everybody is chosen whatever the panel began with.
  if (!receivers.areAllChosen.value) receivers.toggleAll()
  expect(receivers.ids.value).toContain(leaves)
  seat(() => {
    live.stand(leaves)
    live.sit(comes, 4)
  })
  // The panel stays open meanwhile: it is the effect in `RoomGiftService` that hands it the new
  // seats.
  await expect.poll(() => receivers.ids.value).not.toContain(leaves)
  expect(receivers.seats.value.map(({ user }) => user?.userId)).toContain(comes)
})

test('banners follow one another; one’s own plays no second animation, and what was given while nobody looked none later', async () => {
  vi.useFakeTimers()
  provideUserStore()
  const played: number[] = []
  const isInView = reactive(false)
  const effects = new RoomEffectService({ playGift: async (id) => void played.push(id) }, isInView)
  const give = (userId: number, animId: number) =>
    effects.onGiftGiven(
      SendGiftInfo.of({ sender: GiftUserInfo.of({ userId }), gift: GiftInfoModel.of({ id: animId, animId }) }),
    )
  // Dropped, as the room is not in view; the next one, with animation 5, is dropped because the
  // app is not seen.
  give(7, 4)
  isInView.value = true
  // `isAppSeen` is shared beyond this test, so it is put back even if an expectation fails.
  onTestFinished(() => void (isAppSeen.value = true))
  isAppSeen.value = false
  give(7, 5)
  isAppSeen.value = true
  // User 0 counts as oneself with this fresh user store: the banner shows, but `played` gets only
  // 2 and 3.
  give(0, 1)
  give(7, 2)
  give(7, 3)
  const shown = () => effects.banner.value && [effects.banner.value.gift.id, effects.banner.value.isExiting]
  expect([shown(), played]).toEqual([
    [1, false],
    [2, 3],
  ])
  await vi.advanceTimersByTimeAsync(3000)
  expect(shown()).toEqual([1, true])
  await vi.advanceTimersByTimeAsync(350)
  expect(shown()).toEqual([2, false])
  // Gifts 2 and 3 each take 3000 + 350 ms, which makes 6700 ms until no banner is left.
  await vi.advanceTimersByTimeAsync(6700)
  expect(shown()).toBeNull()
  effects.dispose()
})
