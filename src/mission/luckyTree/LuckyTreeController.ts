import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { ofAccount } from '../../core/ofAccount'
import { computed, reactive } from '../../core/reactive'
import { serverRecord } from '../../core/serverValue'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { type LuckTreeModel, type LuckyTreeDrawResult, TOO_FEW_PACKS } from '../../models/luckyTree'
import { TOO_FEW_DIAMONDS } from '../../models/payment'
import { serverNow } from '../../platform/serverClock'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { showTopupSheet } from '../../wallet/topup/showTopupSheet'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import { drawFertilizer, fetchLuckyTreeInfo, type Rotation } from './luckyTreeApi'
import { showFertilizerPurchaseSheet } from './showFertilizerPurchaseSheet'
import { showLuckTreeRewardDialog } from './showLuckTreeRewardDialog'
import type { TreePlace } from './TreePlace'

/** How long the tree is watered at least, however quick the answer is. */
export const DRAW_MS = 1000

/** One visit to the lucky tree. It outlives its sheet, which closes for the shop and the backpack, and opens again. */
export class LuckyTreeController extends Controller {
  /** The prizes that the tree showed last. */
  private static rotation: Rotation = { giftId: 0, timestamp: serverNow() }

  readonly tree = serverRecord<LuckTreeModel>()
  /** Why the tree is not known, in the server's words. */
  readonly failure = reactive<string | null>(null)
  // Computed, since a draw changes the tree but neither of these: what shows them is not drawn again.
  readonly prizes = computed(() => this.tree.value?.prizes ?? [])
  readonly notice = computed(() => this.tree.value?.notice ?? [])
  readonly isDrawing = reactive(false)

  constructor(
    readonly place: TreePlace,
    source: string,
  ) {
    super()
    void this.own(upToDate(this.load))()
    void refreshDiamondBalance()
    this.later(0, () => trackEvent('lucky_tree_page', { enter_type: source }))
    this.own(() => trackEvent('lucky_tree_quit'))
    // Its sheet closes only after a sign-out: the end would be reported under nobody, or under who signs in next.
    find('UserStore').session?.signal.addEventListener('abort', () => this.dispose(), { signal: this.signal })
  }

  get roomId(): number {
    return this.place.isClosed ? 0 : this.place.roomId
  }

  /** Resolves to the tree as it is now, even after the game has closed. */
  load = async (): Promise<LuckTreeModel | null> => {
    const fresh = this.latest('load')
    this.failure.value = null
    const answer = await fetchLuckyTreeInfo(LuckyTreeController.rotation)
    const { data, errorMessage } = answer
    if (!fresh()) return data
    if (!data) {
      if (this.tree.peek()) showToast(errorMessage)
      else this.failure.value = errorMessage
      return null
    }
    LuckyTreeController.rotation = { giftId: data.rotatingGiftId, timestamp: data.rotatingTimestamp }
    this.tree.take(answer)
    return data
  }

  /** Fertilises so many times at once. */
  draw = async (times: number) => {
    trackEvent('lucky_tree_draw_click', { click_content: `${times}次` })
    const tree = this.tree.peek()
    if (!tree) {
      showToast(tr('数据加载中...'))
      return void this.load()
    }
    if (this.isDrawing.peek()) return
    this.isDrawing.value = true
    const watered = new Promise((go) => setTimeout(go, DRAW_MS))
    const autoBuy = LocalStore.get('Fertilizer_auto_purchase', ofAccount()) ?? false
    const { session } = find('UserStore')
    const fresh = this.latest('draw')
    const answer = await drawFertilizer(times, autoBuy, tree.rotatingGiftId, this.roomId)
    if (answer.data) updateDiamondBalance(answer.map(({ diamondBalance }) => diamondBalance))
    await watered
    if (session?.isClosed) return
    this.isDrawing.value = false
    if (answer.data) {
      trackEvent('lucky_tree_draw_success', { click_content: `${times}次` })
      endFirstDrawBuff(times)
      // Even if the tree was closed while it was watered.
      return void this.showResult(answer.data)
    }
    if (this.isClosed) return
    showToast(answer.errorMessage)
    if (answer.code === TOO_FEW_PACKS) void showFertilizerPurchaseSheet(this)
    else if (answer.code === TOO_FEW_DIAMONDS) void showTopupSheet()
    else if (answer.status === 'error') void this.load() // its prizes may be those of another day
    // Who taps again meanwhile sees the same result.
    void answer.later?.().then(({ data }) => {
      if (data && fresh()) void this.showResult(data)
    })
  }

  setFertilizer = (fertilizerNum: number) => this.tree.change({ fertilizerNum })

  private async showResult(result: LuckyTreeDrawResult) {
    const { weeklyDrawCount, currentLuckValue, prize, luckValuePrize, drawPrize } = result
    const luck = this.tree.peek()!.luck.with({ currentLuckValue })
    this.tree.change({ fertilizerNum: result.fertilizerNum, weeklyDrawCount, luck })
    const dialogs = [
      ...(prize.length > 0 ? [{ prizes: prize }] : []),
      ...luckValuePrize.map((featured) => ({ featured })),
      ...(drawPrize.length > 1 ? [{ prizes: drawPrize }] : drawPrize.map((featured) => ({ featured, isOfWeek: true }))),
    ]
    for (const dialog of dialogs) await showLuckTreeRewardDialog(this.roomId, dialog)
  }
}

/** The first draw of each size has a bonus: once it is made, its button no longer says so. */
function endFirstDrawBuff(times: number) {
  const { mineConfig } = find('UserStore')
  const { firstDrawBuff } = mineConfig.peek() ?? {}
  if (firstDrawBuff) mineConfig.change({ firstDrawBuff: firstDrawBuff.filter((size) => size !== times) })
}
