import { Controller } from '../core/Controller'
import { type Reactive, reactive } from '../core/reactive'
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
  private changes = 0

  constructor(readonly options: Options) {
    super()
  }

  /** `known` is the state in the record, for a button that is not known yet. */
  of(id: number, known: ToggleState): OptimisticToggle {
    const toggle = this.all.get(id) ?? new OptimisticToggle(this, id, known)
    this.all.set(id, toggle)
    return toggle
  }

  /** Call before a request, and its result for each record in the answer: those older than a tap are ignored. */
  listen() {
    const askedAt = this.changes
    return (id: number, known: ToggleState) => this.all.get(id)?.setConfirmed(known, askedAt)
  }

  forget = (id: number) => this.all.delete(id)
  waitForLastTap = (run: () => void) => this.later(QUIET_MS, run)
  noteChange = () => ++this.changes
}

/** One like button. */
export class OptimisticToggle {
  private readonly shown: Reactive<ToggleState>
  /** When it last changed, as `changes` counts. Below 0: never since its record came. */
  private changedAt = -1
  private isSending = false
  /** Set while a tap waits to be sent: cancels that. */
  private cancel: (() => void) | null = null

  constructor(
    private owner: OptimisticToggles,
    private id: number,
    /** What the server has confirmed. */
    private confirmed: ToggleState,
  ) {
    // Otherwise a long list would leave thousands in memory.
    const unwatched = () => void (this.changedAt < 0 && this.owner.forget(this.id))
    this.shown = reactive(confirmed, { unwatched })
  }

  get isOn() {
    return this.shown.value.isOn
  }
  get count() {
    return this.shown.value.count
  }

  toggle() {
    this.changedAt = this.owner.noteChange()
    this.shown.value = turned(this.confirmed, !this.shown.peek().isOn)
    this.cancel?.()
    this.cancel = this.owner.waitForLastTap(() => {
      this.cancel = null
      void this.sendTap()
    })
  }

  setConfirmed(known: ToggleState, askedAt: number) {
    if (this.changedAt > askedAt) return
    this.changedAt = askedAt
    this.confirmed = known
    const hasTap = this.cancel || this.isSending
    this.shown.value = hasTap ? turned(known, this.shown.peek().isOn) : known
  }

  private async sendTap() {
    const { isOn } = this.shown.peek()
    // A running request calls this again when it ends.
    if (this.isSending || isOn === this.confirmed.isOn) return
    this.isSending = true
    const answer = await this.owner.options.send(this.id, isOn)
    this.isSending = false
    if (this.owner.isClosed) return
    this.owner.options.onAnswer(answer)
    this.changedAt = this.owner.noteChange()
    if (answer.isSuccess) this.confirmed = turned(this.confirmed, isOn)
    // Newer taps are sent by their own timer.
    if (this.cancel) return
    if (answer.isSuccess) await this.sendTap()
    else this.shown.value = this.confirmed
  }
}

function turned(fact: ToggleState, isOn: boolean): ToggleState {
  if (isOn === fact.isOn) return fact
  return { isOn, count: Math.max(0, fact.count + (isOn ? 1 : -1)) }
}
