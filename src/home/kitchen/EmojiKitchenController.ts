import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { replaceWith } from '../../core/navigation'
import { retryOnceReachable } from '../../core/reachability'
import { batch, computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { EmojiKitchenMatcher, type EmojiKitchenResult } from '../../models/kitchen'
import { loadable } from '../../net/loadable'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showToast } from '../../ui/toast'
import { isPriceSeen } from '../../wallet/isPriceSeen'
import { orOfferTopup } from '../../wallet/orOffer'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import { ingredients, isForbiddenPair } from './emojiPairs'
import { forgetDish, keptDish } from './keptDish'
import { checkEmojiKitchen, matchEmojiKitchen, mergeEmojiKitchen } from './kitchenApi'

const DICE_MS = 1500
const SCENE = '表情厨房'

/** Two emoji are cooked into one mood, which is then matched with somebody else's. */
export class EmojiKitchenController extends Controller {
  readonly status = reactive<'picking' | 'composing' | 'matching'>('picking')
  readonly left = reactive<string | null>(null)
  readonly right = reactive<string | null>(null)
  /** What the next dish costs, in diamonds; null while nobody knows. */
  readonly cost = this.own(
    loadable(checkEmojiKitchen, { onKnown: () => this.showKeptDish(), on: ['dishes'], isDaily: true }),
  )
  /** Why nobody knows, in the server's words. */
  readonly costFailure = computed(() => this.cost.failure.value?.errorMessage ?? null)
  readonly result = reactive<EmojiKitchenResult | null>(null)
  readonly isCooking = reactive(false)
  readonly isRolling = reactive(false)
  /** Why the search for a match has failed. */
  readonly matchFailure = reactive<string | null>(null)
  private matchId: number | null = null
  /** Matches that arrive before the request for one has its answer. */
  private earlyMatches: EmojiKitchenMatcher[] = []

  constructor(private page: Layer) {
    super()
    // Asks before a cooked dish is given up. Whoever only waits for a match may simply go.
    page.onBack = () => (this.status.peek() === 'composing' ? void this.leave() : this.close())
    void this.cost.load()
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

  /** One that was cooked and not matched yet, wherever the person went meanwhile. */
  private showKeptDish() {
    const dish = keptDish()
    if (dish && this.status.peek() === 'picking') this.showDish(dish.left, dish.right, dish.result)
  }

  /** What the large button does: first it cooks, then it looks for a match. */
  cookOrMatch = async () => {
    if (this.status.peek() === 'composing') {
      trackEvent('emoji_kitchen_match_click')
      return this.startMatch()
    }
    const [left, right] = [this.left.peek(), this.right.peek()]
    if (!left || !right) return showToast(tr('请先选择表情'))
    this.isCooking.value = true
    const isSeen = await isPriceSeen(this.cost.peek() ?? 0, this.askPrice)
    // Another tab may have cooked meanwhile: its dish stands here now.
    if (isSeen && this.status.peek() === 'picking') await this.cook(left, right)
    this.isCooking.value = false
  }

  private askPrice = async () => {
    const answer = await this.cost.load()
    if (answer === null || answer.isSuccess) return this.cost.peek()
    showToast(answer.errorMessage)
    return null
  }

  private async cook(left: string, right: string) {
    const { session } = find('UserStore')
    const answer = await orOfferTopup(mergeEmojiKitchen(left, right), SCENE)
    if (session?.isClosed) return
    if (answer.data) updateDiamondBalance(answer.map(({ diamondBalance }) => diamondBalance))
    if (this.isClosed) return answer.data && showToast(tr('做好啦，下次打开表情厨房就能看到'))
    if (answer.data) this.showDish(left, right, answer.data)
    else showToast(answer.errorMessage)
  }

  private showDish(left: string, right: string, result: EmojiKitchenResult) {
    trackEvent('emoji_kitchen_comments_page_show')
    batch(() => {
      this.left.value = left
      this.right.value = right
      this.result.value = result
      this.status.value = 'composing'
    })
  }

  private startMatch = async () => {
    this.matchId = null
    this.matchFailure.value = null
    this.status.value = 'matching'
    const fresh = this.latest('match')
    void find('ImManager').comeBack() // the match comes as a message, to the device that has the account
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
    showToast(tr('匹配成功'), 'below-bar') // whom one has been matched with stands in the bar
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
    forgetDish()
    batch(() => {
      this.left.value = null
      this.right.value = null
      this.status.value = 'picking'
    })
  }
}
