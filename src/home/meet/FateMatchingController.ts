import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { retryOnceReachable } from '../../core/reachability'
import { reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { FATE_SCENE } from '../../im/chat/greetingFor'
import { type FateMatchingUserModel, NO_DRAWS_LEFT } from '../../models/meet'
import { showToast } from '../../ui/toast'
import { orOfferVip } from '../../wallet/orOffer'
import { fetchFateMatches } from './meetApi'

export const CANDIDATES = 3

/** When each part of the dialog appears. */
const STEPS_MS = { title: 500, card: 1200, buttons: 1850 }
/** When the people on the card hop, counted from its appearance: later where they are still loading. */
const HOP_AFTER_MS = { known: 200, awaited: 500 }

const percentage = () => 80 + Math.floor(18 * Math.random())

/** Suggests three people at a time, drawn by the server. */
export class FateMatchingController extends Controller {
  readonly candidates = reactive<readonly FateMatchingUserModel[]>([])
  readonly percentages = reactive<readonly number[]>([])
  readonly isDrawing = reactive(false)
  /** Why there is nobody to show, in the server's words. */
  readonly failure = reactive<string | null>(null)
  readonly step = reactive<'start' | keyof typeof STEPS_MS>('start')
  /** Counts up each time the people on the card are to hop. */
  readonly hops = reactive(0)
  /** Counts the draws: each restarts the opening animation. */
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

  /** If the new draw fails, the people of the last one stay. */
  private async fetchFateMatches() {
    this.percentages.value = Array.from({ length: CANDIDATES }, percentage)
    this.isDrawing.value = true
    this.failure.value = null
    const fresh = this.latest('draw')
    const answer = await orOfferVip(fetchFateMatches(), NO_DRAWS_LEFT, '缘分速配次数不够')
    if (!fresh()) return
    // Without an answer a draw may be used up: the person decides whether to make another.
    const isOver = answer.status === 'error' || answer.status === 'unclear'
    const isEmpty = this.candidates.peek().length === 0
    // Without a connection the card goes on waiting, and the draw is made as soon as there is one.
    this.isDrawing.value = !answer.isSuccess && !isOver && isEmpty
    if (this.isDrawing.peek()) this.own(retryOnceReachable(() => fresh() && this.fetchFateMatches()))
    if (isOver && isEmpty) this.failure.value = answer.errorMessage
    else if (!answer.isSuccess) showToast(answer.errorMessage)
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
