import { Controller } from '../core/Controller'
import { type Reactive, reactive } from '../core/reactive'
import type { ApiResponse } from './ApiResponse'

/** Whether a heart is lit, and how many have lit it. */
export interface Toggled {
  readonly isOn: boolean
  readonly count: number
}

const QUIET_MS = 600

interface Options {
  send: (id: number, isOn: boolean) => Promise<ApiResponse<unknown>>
  /** Tells the person, while they are still signed in. */
  onAnswer: (answer: ApiResponse<unknown>) => void
}

/**
 * Hearts by the id of what they stand on: one truth, on whatever page they are. A tap shows at once; the wish goes out
 * when the taps have come to rest, also when the page has gone by then. It ends with the login that owns this.
 */
export class OptimisticToggles extends Controller {
  private readonly all = new Map<number, OptimisticToggle>()
  private changes = 0

  constructor(readonly options: Options) {
    super()
  }

  /** `known` is what a record tells, for a heart that nobody has seen yet. */
  of(id: number, known: Toggled): OptimisticToggle {
    const toggle = this.all.get(id) ?? new OptimisticToggle(this, id, known)
    this.all.set(id, toggle)
    return toggle
  }

  /** Call it before a request, and what it gives for each record that comes: older news than a tap is dropped. */
  listen() {
    const askedAt = this.changes
    return (id: number, known: Toggled) => this.all.get(id)?.hear(known, askedAt)
  }

  forget = (id: number) => this.all.delete(id)
  waitForQuiet = (run: () => void) => this.later(QUIET_MS, run)
  noteChange = () => ++this.changes
}

export class OptimisticToggle {
  private readonly shown: Reactive<Toggled>
  /** How new it is. Before 0 it is what its record says. */
  private changedAt = -1
  private isSending = false
  /** Forgets the wish that waits for the taps to end. */
  private cancel: (() => void) | null = null

  constructor(
    private owner: OptimisticToggles,
    private id: number,
    /** What the server has confirmed. */
    private fact: Toggled,
  ) {
    // A long list would hold thousands that nobody sees any more.
    const unwatched = () => void (this.changedAt < 0 && this.owner.forget(this.id))
    this.shown = reactive(fact, { unwatched })
  }

  get isOn() {
    return this.shown.value.isOn
  }
  get count() {
    return this.shown.value.count
  }

  toggle() {
    this.changedAt = this.owner.noteChange()
    this.shown.value = turned(this.fact, !this.shown.peek().isOn)
    this.cancel?.()
    this.cancel = this.owner.waitForQuiet(() => {
      this.cancel = null
      void this.settle()
    })
  }

  hear(known: Toggled, askedAt: number) {
    if (this.changedAt > askedAt) return
    this.changedAt = askedAt
    this.fact = known
    const hasWish = this.cancel || this.isSending
    this.shown.value = hasWish ? turned(known, this.shown.peek().isOn) : known
  }

  private async settle() {
    const { isOn } = this.shown.peek()
    // One that is on its way looks again when it ends.
    if (this.isSending || isOn === this.fact.isOn) return
    this.isSending = true
    const answer = await this.owner.options.send(this.id, isOn)
    this.isSending = false
    if (this.owner.isClosed) return
    this.owner.options.onAnswer(answer)
    this.changedAt = this.owner.noteChange()
    if (answer.isSuccess) this.fact = turned(this.fact, isOn)
    // Taps that came meanwhile have a wish of their own.
    if (this.cancel) return
    if (answer.isSuccess) await this.settle()
    else this.shown.value = this.fact
  }
}

function turned(fact: Toggled, isOn: boolean): Toggled {
  if (isOn === fact.isOn) return fact
  return { isOn, count: Math.max(0, fact.count + (isOn ? 1 : -1)) }
}
