/*
 * Plays the lucky tree against a test cloud, through the same sheets and controller that the app
 * uses. `openTree` prepares the server's tree, opens the sheet and hands out both sides:
 * `game.tree` is what the app believes, `tree()` what the server holds. The tests then tap, close
 * layers or lose answers, and read the stack of layers to see what is shown. Layers and tracked
 * events are shared by all tests, so the first are closed after each test and the second are
 * compared by difference.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { goldApple } from '../../../cloud/gifts/giftCatalogue'
import { changeTree, treeOf } from '../../../cloud/luckyTree/trees'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { clearStackTo, installRoutes } from '../../core/navigation'
import { ofAccount } from '../../core/ofAccount'
import { atHand, plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackedEvents } from '../../core/tracking'
import { LTPrisesModel, LTPrizesConfgModel } from '../../models/luckyTree'
import type { LuckyTreeController } from './LuckyTreeController'
import { buildRules } from './showLuckTreeGuideDialog'
import type { Reward } from './showLuckTreeRewardDialog'
import { showLuckyTreeSheet } from './showLuckyTreeSheet'

afterEach(() => {
  // Goes from the top down, over a copy, so that closing a layer cannot disturb the loop.
  for (const layer of layers.value.toReversed()) layer.close()
})

const top = () => layers.value.at(-1)!
/**
 * Leaves out the lowest layer, which is the page at '/main'.
 */
const above = () => layers.value.slice(1).map((layer) => layer.name)

async function openTree(has: Parameters<typeof changeTree>[2], diamonds = 0, timeout = 2000, knowsRepeats = true) {
  const cloud = await startTestCloud({ timeout, knowsRepeats })
  const me = await cloud.signIn({ diamonds })
  // The tree is changed before the sheet opens, so that the first load already brings these
  // numbers.
  cloud.world.step(() => changeTree(cloud.world, me.id, has))
  installRoutes({ '/main': { load: atHand(plainScreen(() => null as never)) } })
  void clearStackTo('/main')
  const place = { roomId: 5, isClosed: false, openBackpack: vi.fn(async () => {}) }
  const before = Controller.open
  // Not awaited, since it resolves only when the visit ends. It runs at once up to its first
  // await, so the next line already finds the sheet on top.
  const played = showLuckyTreeSheet(place, '语音房浮窗')
  const game = top().arguments as LuckyTreeController
  await expect.poll(() => game.tree.value).not.toBeNull()
  return { ...cloud, me, place, played, game, before, tree: () => treeOf(cloud.world, me.id) }
}

// Ten draws with double luck lead from 55 to 75, past the gift at 60, and the week's count goes
// from 95 to 105, past the one at 100. That makes three dialogs.
test('what a draw brings shows one after the other: what fell, each gift of luck, and that of the week', async () => {
  const { game, tree } = await openTree({ packs: 20, luck: 55, weeklyDraws: 95 })
  const begun = Date.now()
  await Promise.all([game.draw(10), game.draw(10)])
  // The draw has to last as long as the watering, about a second. The bound is a little lower to
  // leave room for timers.
  expect(Date.now() - begun).toBeGreaterThan(950)
  // The second tap has drawn nothing. The first ten bring twice the luck.
  expect([tree().packs, game.tree.value!.fertilizerNum, game.tree.value!.luck.currentLuckValue]).toEqual([10, 10, 75])
  const seen: unknown[] = []
  while (top().name === 'luck_tree_reward_dialog') {
    const { prizes, featured, isOfWeek } = top().arguments as Reward
    // A dialog without `prizes` must have `featured`. Its `luckValue` is the threshold that was
    // reached, which for the week's gift is a number of draws.
    seen.push(prizes ? 'fallen' : [featured!.luckValue, isOfWeek])
    const shown = top()
    shown.close()
    // Gives the code that waits for this dialog a turn to open the next one.
    await new Promise((go) => setTimeout(go))
    // Without this check, a dialog that stays open would keep the loop running forever.
    expect(top()).not.toBe(shown)
  }
  expect(seen).toEqual(['fallen', [60, undefined], [100, true]])
  expect(above()).toEqual(['luck_tree_sheet'])
})

test('who closes the tree in the second of watering sees what fell all the same', async () => {
  const { game, played } = await openTree({ packs: 20 })
  const drawing = game.draw(10)
  // Closing without a detour ends the loop in `showLuckyTreeSheet`, so the controller is disposed
  // while the draw is still under way.
  top().close()
  await played
  await drawing
  expect(above()).toEqual(['luck_tree_reward_dialog'])
})

test('who has too few packs is led to the water, and who has too few diamonds for it to the top-up', async () => {
  const { game } = await openTree({ packs: 0 }, 30)
  await game.draw(10)
  expect(above()).toEqual(['luck_tree_sheet', 'fertilizer_purchase_sheet'])
  top().close()
  // With this setting the purchase sheet is skipped. Ten draws cost more than the 30 diamonds at
  // hand, a single one does not.
  LocalStore.put('Fertilizer_auto_purchase', true, ofAccount())
  await game.draw(10)
  expect(above()).toEqual(['luck_tree_sheet', 'topup_sheet'])
  top().close()
  await game.draw(1)
  // The missing pack is bought and used within the same draw, so the count is 0 again.
  expect([above().at(-1), game.tree.value!.fertilizerNum]).toEqual(['luck_tree_reward_dialog', 0])
})

test('a draw whose answer is lost shows what fell, once, as soon as the server can say it', async () => {
  const { game, lose, tree } = await openTree({ packs: 7 }, 0, 1000)
  const mend = lose('/api/v1/luckytree/fertilizer')
  await game.draw(1)
  // Asked while the first answer is still owed, this must not count as another draw: 7 packs
  // become 6, not 5, on both sides.
  const again = game.draw(1)
  mend()
  await again
  await expect.poll(() => above()).toEqual(['luck_tree_sheet', 'luck_tree_reward_dialog'])
  expect([game.tree.value!.fertilizerNum, tree().packs]).toEqual([6, 6])
})

test('who never hears what fell sees that the water is used', async () => {
  const { game, lose } = await openTree({ packs: 7 }, 0, 2000, false)
  // The function that would mend the route is dropped, so the 6 below cannot come from the answer
  // to the draw.
  lose('/api/v1/luckytree/fertilizer')
  await game.draw(1)
  await expect.poll(() => game.tree.value!.fertilizerNum).toBe(6)
})

test('a box whose answer is lost shows what was in it, once, also to who has closed the shop', async () => {
  const { lose, tree } = await openTree({ crystals: 100 }, 0, 1000)
  top().close('shop')
  await expect.poll(above).toEqual(['luck_tree_shop_sheet'])
  const shop = (await top().slot.ready) as unknown as { buy(item: LTPrisesModel): Promise<boolean> }
  const apple = LTPrisesModel.of({ id: goldApple.id, blindBoxPrize: [LTPrisesModel.of({})] })
  const mend = lose('/api/v1/luckytree/store/buy')
  expect([await shop.buy(apple), await shop.buy(apple)]).toEqual([false, false])
  top().close()
  mend()
  // Once the shop closes, the tree comes back as well, so the dialog is not the only layer to
  // expect.
  await expect.poll(above).toContain('luck_tree_reward_dialog')
  // Leaves time for a second dialog to appear, which the count below would then reveal.
  await new Promise((go) => setTimeout(go, 50))
  expect(above().filter((name) => name === 'luck_tree_reward_dialog')).toHaveLength(1)
  // Two calls to `buy` have cost the price of one: 3 of 100 crystals.
  expect(tree().crystals).toBe(97)
})

test('a tree that could not be looked at can be looked at again', async () => {
  const { game, lose } = await openTree({ packs: 7 })
  const mend = lose('/api/v1/luckytree/info')
  // Drops what the first load brought, so that the failing load leaves no tree behind.
  game.tree.forget()
  await game.load()
  expect(game.failure.value).toBeTruthy()
  mend()
  await game.draw(1) // draws nothing: nobody has seen yet what there is
  await expect.poll(() => game.tree.value?.fertilizerNum).toBe(7)
  expect(game.failure.value).toBeNull()
})

test('the shop and the backpack give way to the tree again, as it was; closed, it leaves nothing behind', async () => {
  const { game, place, played, before } = await openTree({ packs: 7 })
  const countOf = (event: string) => trackedEvents.value.filter(({ name }) => name === event).length
  const [quits, visits] = [countOf('lucky_tree_quit'), countOf('lucky_tree_page')]
  top().close('shop')
  await expect.poll(above).toEqual(['luck_tree_shop_sheet'])
  top().close()
  await expect.poll(above).toEqual(['luck_tree_sheet'])
  // The backpack's panel has a way to the tree, too.
  place.openBackpack.mockImplementation(async () => void showLuckyTreeSheet(place, '礼物面板'))
  // The call from the backpack returns at once, because the place is still in `open`. Otherwise a
  // second tree would lie over the first.
  top().close('backpack')
  await expect.poll(() => place.openBackpack.mock.calls.length).toBe(1)
  await expect.poll(above).toEqual(['luck_tree_sheet'])
  // The same controller serves the sheet before and after a detour, so no quit is tracked in
  // between.
  expect([top().arguments, game.isClosed, countOf('lucky_tree_quit') - quits]).toEqual([game, false, 0])
  top().close()
  await played
  expect([countOf('lucky_tree_quit') - quits, countOf('lucky_tree_page') - visits, game.isClosed]).toEqual([1, 0, true])
  expect(Controller.open).toBe(before)
})

test('a sign-out ends the visit while it still belongs to somebody', async () => {
  const { played } = await openTree({ packs: 7 })
  const quits = () => trackedEvents.value.filter(({ name }) => name === 'lucky_tree_quit').length
  const before = quits()
  find('UserStore').clearSession()
  // Checked without an await: the event has to go out during `clearSession` itself.
  expect(quits() - before).toBe(1)
  top().close()
  await played
  expect(quits() - before).toBe(1)
})

test('who leaves the shop for another page does not find the tree there', async () => {
  const { game } = await openTree({ packs: 7 })
  top().close('shop')
  await expect.poll(above).toEqual(['luck_tree_shop_sheet'])
  void clearStackTo('/main')
  // The shop closes with its page. `showLuckyTreeSheet` then finds another front page, leaves its
  // loop and disposes the controller instead of opening the tree again.
  await expect.poll(() => game.isClosed).toBe(true)
  expect(above()).toEqual([])
})

test('the rules name what luck and the week bring', () => {
  const apple = LTPrisesModel.of({ luckValue: 120, name: '金苹果', num: 2 })
  const luck = LTPrizesConfgModel.of({
    totalLuckValue: 200,
    luckValuePrize: [apple, apple.with({ luckValue: 20, name: '玫瑰 *3' })],
  })
  // Both prizes have `num` 2, but the second name already carries its own count and gets no other.
  // The week's line comes last and is left out here.
  expect(buildRules(luck).slice(0, 3)).toEqual([
    '幸运值一直累计，每次累计至200后重新开始累计。',
    '幸运值达到120时，额外赠送金苹果 *2；',
    '幸运值达到20时，额外赠送玫瑰 *3；',
  ])
})
