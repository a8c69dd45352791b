import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { replaceWith } from '../../core/navigation'
import { oncePerLogin } from '../../core/oncePerLogin'
import { retryOnceReachable } from '../../core/reach'
import { batch, effect, reactive } from '../../core/reactive'
import { serverValue } from '../../core/serverValue'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { EmojiKitchenResult } from '../../models/kitchen'
import { EmojiKitchenMatcher } from '../../models/messages'
import type { ApiResponse } from '../../net/ApiResponse'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showToast } from '../../ui/toast'
import { orOfferTopup } from '../../wallet/orOffer'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import { emojiMergeKey, ingredients, isForbiddenPair } from './emojiPairs'
import { checkEmojiKitchenCost, matchEmojiKitchen, mergeEmojiKitchen } from './kitchenApi'

const DICE_MS = 1500
const SCENE = '表情厨房'

/** Cooked and paid for, but not seen yet: whoever has left the kitchen finds it there the next time. */
const readyDish = oncePerLogin(() =>
  serverValue<{ left: string; right: string; result: EmojiKitchenResult } | null>(null),
)

/** Two emoji are cooked into one mood, which is then matched with somebody else's. */
export class EmojiKitchenController extends Controller {
  readonly status = reactive<'picking' | 'composing' | 'matching'>('picking')
  readonly left = reactive<string | null>(null)
  readonly right = reactive<string | null>(null)
  /** In diamonds; null while nobody knows. */
  readonly cost = reactive<number | null>(null)
  readonly result = reactive<EmojiKitchenResult | null>(null)
  readonly isCooking = reactive(false)
  readonly isRolling = reactive(false)
  /** Why the search for a match has failed. */
  readonly matchFailure = reactive<string | null>(null)
  private readonly ready = readyDish()
  private matchId: number | null = null
  /** Matches that arrive before the request for one has its answer. */
  private earlyMatches: EmojiKitchenMatcher[] = []

  constructor(private page: Layer) {
    super()
    // Asks before a cooked dish is given up. Whoever only waits for a match may simply go.
    page.onBack = () => (this.status.peek() === 'composing' ? void this.leave() : this.close())
    void this.refreshCost()
    this.own(effect(this.showReadyDish))
    this.own(
      find('ImMessageHub').register({
        cmds: ['emoji_match_result'],
        onNewMessage: (_, { data }) => this.openMatch(EmojiKitchenMatcher.fromJson(data)),
      }),
    )
  }

  /** The emoji that decides which others can be picked. */
  private get anchor() {
    return this.left.value ?? this.right.value
  }
  isExcluded = (one: string) => isForbiddenPair(this.anchor, one)

  pickEmoji = (one: string) => {
    if (this.isExcluded(one)) return
    trackEvent('emoji_kitchen_emoji_click', { click_content: '表情点击' })
    if (this.left.peek()) return void (this.right.value = one)
    this.left.value = one
    if (isForbiddenPair(one, this.right.peek())) this.right.value = null
  }

  clearPick = (side: 'left' | 'right') => {
    if (this.status.peek() === 'picking') this[side].value = null
  }

  /** Several quick taps count as one roll. */
  rollDice = () => {
    trackEvent('emoji_kitchen_emoji_click', { click_content: '随机按钮点' })
    navigator.vibrate?.(30)
    this.isRolling.value = true
    const isLast = this.latest('dice')
    this.later(DICE_MS, () => isLast() && this.drawPair())
  }

  private drawPair() {
    const oneOf = (all: readonly string[]) => all[Math.floor(Math.random() * all.length)] ?? null
    batch(() => {
      this.isRolling.value = false
      const first = oneOf(ingredients)
      this.left.value = first
      this.right.value = oneOf(ingredients.filter((one) => !isForbiddenPair(first, one)))
    })
  }

  private refreshCost = async () => {
    const fresh = this.latest('cost')
    const answer = await checkEmojiKitchenCost()
    if (!fresh()) return answer
    this.cost.value = answer.data
    if (!answer.isSuccess) this.own(retryOnceReachable(() => fresh() && this.refreshCost()))
    return answer
  }

  /** What the large button does: first it cooks, then it looks for a match. */
  cookOrMatch = async () => {
    if (this.status.peek() === 'composing') {
      trackEvent('emoji_kitchen_match_click')
      return this.startMatch()
    }
    const [left, right] = [this.left.peek(), this.right.peek()]
    if (!left || !right) return showToast(tr('请先选择表情'))
    // Nobody pays a price that they have not seen.
    if (this.cost.peek() === null) return void this.toastFailure(await this.refreshCost())
    this.isCooking.value = true
    const { session } = find('UserStore')
    const answer = await orOfferTopup(mergeEmojiKitchen(emojiMergeKey(left), emojiMergeKey(right)), SCENE)
    if (session?.isClosed) return
    this.isCooking.value = false
    void this.refreshCost()
    if (!answer.data) return void (this.isClosed || this.toastFailure(answer))
    updateDiamondBalance(answer.data.diamondBalance)
    this.ready.change({ left, right, result: answer.data })
    if (this.ready.peek()) showToast(tr('做好啦，下次打开表情厨房就能看到'))
  }

  private showReadyDish = () => {
    const dish = this.ready.value
    if (!dish || this.status.value !== 'picking') return
    trackEvent('emoji_kitchen_comments_page_show')
    batch(() => {
      this.ready.change(null)
      this.left.value = dish.left
      this.right.value = dish.right
      this.result.value = dish.result
      this.status.value = 'composing'
    })
  }

  private toastFailure = ({ isSuccess, errorMessage }: ApiResponse<unknown>) =>
    void (isSuccess || showToast(errorMessage))

  private startMatch = async () => {
    this.earlyMatches = []
    this.matchId = null
    this.matchFailure.value = null
    this.status.value = 'matching'
    const fresh = this.latest('match')
    const answer = await matchEmojiKitchen(this.result.peek()!.mergeId)
    if (!fresh()) return
    if (!answer.isSuccess) {
      this.matchFailure.value = answer.errorMessage
      // A dish that was paid for is not lost.
      this.own(retryOnceReachable(() => this.matchFailure.peek() && this.startMatch()))
      return
    }
    this.matchId = answer.data
    for (const match of this.earlyMatches) this.openMatch(match)
  }

  private openMatch(match: EmojiKitchenMatcher) {
    if (this.matchId === null) return void this.earlyMatches.push(match)
    if (match.matchId !== this.matchId) return
    const isSender = match.sender.userId === find('UserStore').userId
    const { userId } = isSender ? match.receiver : match.sender
    void replaceWith('/chatDetails', { arguments: userId, parameters: { scene: SCENE } }, this.page)
    showToast(tr('匹配成功'))
  }

  close = () => this.page.close()

  leave = async () => {
    if (this.status.peek() === 'picking') return this.close()
    const isSure = await showConfirmDialog('emojikc_page_back_alert', {
      title: tr('确定退出吗？'),
      message: tr('还差一点就可以完成啦，可以认识更多有趣的朋友呢~'),
      messageAlign: 'start',
      cancelText: tr('退出'),
      confirmText: tr('继续'),
      onCancel: () => true,
      onConfirm: () => false,
    })
    if (!isSure || this.isClosed) return
    if (this.status.peek() === 'matching') return this.close()
    batch(() => {
      this.left.value = null
      this.right.value = null
      this.status.value = 'picking'
    })
  }
}
