import { Controller } from '../core/Controller'
import { reactive, untracked } from '../core/reactive'
import { type DatedAnswer, type ServerValue, serverValue } from '../core/serverValue'
import type { ApiResponse } from './ApiResponse'

/** Whether the person likes something, and how many people do. */
interface ToggleState {
  readonly isOn: boolean
  readonly count: number
}

const QUIET_MS = 600

interface Options {
  send: (id: number, isOn: boolean) => Promise<ApiResponse<unknown>>
  /** Called with each answer, unless the login has ended. */
  onAnswer: (answer: ApiResponse<unknown>) => void
}

/**
 * Like buttons by the id of what they belong to: the same on every page. A tap shows at once and is sent once the
 * person has stopped tapping, also when the page has closed by then. Give it to the login to own.
 */
export class OptimisticToggles extends Controller {
  private readonly all = new Map<number, OptimisticToggle>()

  constructor(readonly options: Options) {
    super()
  }

  /** `known` is the state in the record, for a button that is not known yet. */
  of(id: number, known: ToggleState): OptimisticToggle {
    const toggle = this.all.get(id) ?? new OptimisticToggle(this, id, known)
    this.all.set(id, toggle)
    return toggle
  }

  /** Call it with each record that an answer brings. */
  take = (id: number, answer: DatedAnswer<ToggleState>) => this.all.get(id)?.take(answer)

  forget = (id: number) => this.all.delete(id)
  waitForLastTap = (run: () => void) => this.later(QUIET_MS, run)
}

/** One like button. */
export class OptimisticToggle {
  private readonly confirmed: ServerValue<ToggleState>
  /** What the person has tapped last, until the server has answered. */
  private readonly wanted = reactive<boolean | null>(null)
  private isSending = false
  /** What was sent last has no answer yet: it may be done or not. */
  private isUnclear = false
  /** Set while a tap waits to be sent: cancels that. */
  private cancel: (() => void) | null = null

  constructor(
    private owner: OptimisticToggles,
    private id: number,
    known: ToggleState,
  ) {
    // Otherwise a long list would leave thousands in memory.
    const unwatched = () => {
      if (this.wanted.peek() === null && this.confirmed.isUntouched) this.owner.forget(this.id)
    }
    this.confirmed = serverValue(known, { unwatched })
  }

  private get shown() {
    const confirmed = this.confirmed.value
    return turned(confirmed, this.wanted.value ?? confirmed.isOn)
  }
  get isOn() {
    return this.shown.isOn
  }
  get count() {
    return this.shown.count
  }

  toggle() {
    this.wanted.value = !untracked(() => this.isOn)
    this.cancel?.()
    this.cancel = this.owner.waitForLastTap(() => {
      this.cancel = null
      void this.sendWanted()
    })
  }

  take = (answer: DatedAnswer<ToggleState>) => this.confirmed.take(answer)

  private async sendWanted() {
    const wanted = this.wanted.peek()
    // A running request calls this again when it ends.
    if (this.isSending || wanted === null) return
    if (wanted === this.confirmed.peek().isOn && !this.isUnclear) return void (this.wanted.value = null)
    this.isSending = true
    const answer = await this.owner.options.send(this.id, wanted)
    this.isSending = false
    if (this.owner.isClosed) return
    this.isUnclear = answer.later !== null
    // The button shows what is wanted. If that fails in the end, the person is told then.
    if (answer.later) return void answer.later().then((late) => this.settle(wanted, late))
    this.owner.options.onAnswer(answer)
    await this.settle(wanted, answer)
  }

  private async settle(sent: boolean, answer: ApiResponse<unknown>) {
    // Another request has gone out since.
    if (this.owner.isClosed || answer.status === 'cancelled') return
    this.isUnclear = false
    if (answer.isSuccess) this.confirmed.change(turned(this.confirmed.peek(), sent))
    // Newer taps are sent by their own timer.
    if (this.cancel) return
    if (answer.isSuccess) await this.sendWanted()
    else this.wanted.value = null
  }
}

function turned(fact: ToggleState, isOn: boolean): ToggleState {
  if (isOn === fact.isOn) return fact
  return { isOn, count: Math.max(0, fact.count + (isOn ? 1 : -1)) }
}
