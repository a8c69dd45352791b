import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { onceReached } from '../../core/reach'
import { reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { FATE_SCENE } from '../../im/chat/greetingFor'
import { type FateMatchingUserModel, NO_DRAWS_LEFT } from '../../models/meet'
import { showToast } from '../../ui/toast'
import { orOfferVip } from '../../wallet/offerOn'
import { fetchFateMatches } from './meetApi'

export const SLOTS = 3

/** How far a draw has come, and after how long. */
const STEPS_MS = { title: 500, card: 1200, buttons: 1850 }
/** From the card to the hop of those who are on it. */
const HOP_AFTER_MS = { known: 200, awaited: 500 }

const percentage = () => 80 + Math.floor(18 * Math.random())

/** Draws three people whom fate may have meant. */
export class FateMatchingController extends Controller {
  readonly candidates = reactive<readonly FateMatchingUserModel[]>([])
  readonly percentages = reactive<readonly number[]>([])
  readonly isDrawing = reactive(false)
  readonly step = reactive<'start' | keyof typeof STEPS_MS>('start')
  /** Counts the hops: at each new one the people on the card hop again. */
  readonly hops = reactive(0)
  /** Counts the draws: each begins with its own show. */
  readonly draws = reactive(0)

  constructor(private dialog: Layer) {
    super()
    this.startFateMatching()
  }

  private startFateMatching() {
    this.draws.value++
    this.step.value = 'start'
    void this.fetchFateMatches()
    for (const [step, ms] of Object.entries(STEPS_MS)) {
      this.later(ms, () => {
        this.step.value = step as keyof typeof STEPS_MS
      })
    }
    this.later(STEPS_MS.card, () => {
      const isKnown = this.candidates.peek().length > 0
      this.later(HOP_AFTER_MS[isKnown ? 'known' : 'awaited'], () => void this.hops.value++)
    })
  }

  /** Who was drawn before stays where the new draw fails. */
  private async fetchFateMatches() {
    this.percentages.value = Array.from({ length: SLOTS }, percentage)
    this.isDrawing.value = true
    const fresh = this.latest('draw')
    const answer = await orOfferVip(fetchFateMatches(), NO_DRAWS_LEFT, '缘分速配次数不够')
    if (!fresh()) return
    const isRefused = answer.status === 'error'
    // The places on the card go on waiting, and the draw that nobody heard of is made once somebody does.
    this.isDrawing.value = answer.failure !== null && !isRefused && this.candidates.peek().length === 0
    if (this.isDrawing.peek()) this.own(onceReached(() => fresh() && this.fetchFateMatches()))
    if (answer.failure) showToast(answer.errorMessage || tr('未知错误'))
    else if (answer.data) this.candidates.value = answer.data
  }

  greet = ({ userId }: FateMatchingUserModel) => {
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: FATE_SCENE } })
    trackEvent('fate_sayhi_click', { user_id: userId })
  }

  drawAgain = () => {
    this.startFateMatching()
    trackEvent('fate_change_click')
  }

  close = () => {
    this.dialog.close()
    trackEvent('fate_off_click')
  }
}
