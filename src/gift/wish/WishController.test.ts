/*
 * Checks the wish controller against a test cloud: creating and deleting, news of a helped wish,
 * news that arrives during a load, and a room restored from its small window. `openRoom` prepares
 * the first three with a controller that has finished loading. Since lists may follow an action
 * later, many checks poll instead of reading once.
 */
import { expect, test } from 'vitest'
import { residentIds } from '../../../cloud/people/seededPeople'
import { openTestRoom } from '../../../testing/openTestRoom'
import { startTestCloud } from '../../../testing/startTestCloud'
import { find } from '../../core/services'
import { fetchGiftPanel } from '../giftApi'
import { WishController } from './WishController'
import { fetchWishInfo } from './wishApi'

const wisher = residentIds[2]!

async function openRoom() {
  const { world, signIn, hold } = await startTestCloud()
  const me = await signIn()
  const gifts = (await fetchGiftPanel('private', 1)).data!.tabs[0]!.gifts
  const wishes = new WishController({
    roomId: world.whereabouts.get(wisher)!,
    // Fails the test if the controller asks the room for its gifts, which these cases do not
    // expect.
    gifts: () => expect.fail(),
    openGift() {},
  })
  wishes.load()
  // Waits for both lists, so that a test does not mistake the first load for the effect of its own
  // action.
  await expect.poll(() => wishes.wishes.value?.map((wish) => wish.user.userId)).toEqual([wisher])
  await expect.poll(() => wishes.myWish.value).not.toBeNull()
  return { wishes, gifts, me, hold }
}

test('a gift is wished for once', async () => {
  const { wishes, gifts } = await openRoom()
  expect(await wishes.createWish(gifts[0]!, 1, 5)).toBe(true)
  await expect.poll(() => wishes.myWish.value?.wishGifts).toHaveLength(1)
  // Another place does not help: the gift wished for at place 1 is refused at place 2.
  expect(await wishes.createWish(gifts[0]!, 2, 5)).toBe(false)
  await wishes.deleteWish(gifts[0]!)
  await expect.poll(() => wishes.myWish.value?.wishGifts).toEqual([])
  wishes.dispose()
})

test('what the room tells of a helped wish shows wherever it is looked at', async () => {
  const { wishes, me } = await openRoom()
  await wishes.loadWishInfo(wisher)
  // Reads the single user's view, while the assertion below also reads the room's list; one
  // message has to reach both.
  const shown = () => wishes.userWish.value!.data!.wishGifts![0]!.currentCnt
  const before = wishes.wishes.value![0]!
  // The count of 7 is made up here, so seeing it proves that it came from the message and not from
  // the loaded data.
  const helped = before.with({ wishGift: before.wishGift!.with({ currentCnt: 7 }) })
  wishes.onGiftProcess(helped)
  // The one that follows is the wisher's wish from now on.
  expect([shown(), wishes.wishes.value![0]!.wishGift]).toEqual([7, before.nextWishGift])

  const mine = (await fetchWishInfo(me.id)).data!
  wishes.onGiftProcess(mine)
  // A wish that was not in the list yet is put in front, before the one of the resident.
  expect(wishes.wishes.value?.map((wish) => wish.user.userId)).toEqual([me.id, wisher])
  wishes.dispose()
})

test('a gift for one wish, told while all of them load, hides none', async () => {
  const { wishes, me, hold } = await openRoom()
  const mine = (await fetchWishInfo(me.id)).data!
  const place = { roomId: wishes.place.roomId, gifts: () => expect.fail(), openGift() {} }
  // A second controller for the same room that has loaded nothing, so the message can reach it
  // before its first answers.
  const entered = new WishController(place)
  // Holds back both answers until released, which fixes the order: requests go out, the message
  // comes in, the answers arrive.
  const releases = [hold('/api/v1/room/wish_task/list'), hold('/api/v1/room/wish_task/info')]
  const loads = [entered.wishes.load(), entered.loadWishInfo(wisher)]
  entered.onGiftProcess(mine)
  for (const release of releases) release()
  await Promise.all(loads)
  // The late list must add the resident without dropping the wish told in between.
  expect(entered.wishes.value?.map((wish) => wish.user.userId)).toEqual([me.id, wisher])
  // The message was about another person, so it must not take the place of the wish being looked
  // at.
  expect(entered.userWish.value?.data?.user.userId).toBe(wisher)
  for (const one of [wishes, entered]) one.dispose()
})

test('a wish shows at once, also in a room that came back from its small window', async () => {
  const { entered, enter } = await openTestRoom()
  const { wishes } = await entered()
  // Minimizes the room and enters again before any wish is made, so the same controller has to go
  // on working after the return.
  find('RoomManager').minimizeToFloatWindow()
  enter()
  await expect.poll(() => wishes.myWish.value?.wishGifts).toEqual([])
  const [gift] = (await fetchGiftPanel('private', 1)).data!.tabs[0]!.gifts
  await wishes.createWish(gift!, 1, 5)
  // Polls without asking for a load, so the new wish has to show up by itself.
  await expect.poll(() => wishes.myWish.value?.wishGifts).toHaveLength(1)
})
