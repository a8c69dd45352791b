import { drawAsSignal, Reactive, type ReadonlySignal } from './reactive'

/** A value that the server has as well. It can't be set: either the person changes it, or an answer brings it. */
export interface ServerValue<T> extends ReadonlySignal<T> {
  /**
   * Sets what the person has done, once the server has agreed, or what a message has told. Answers to earlier questions
   * no longer count. Where it shows before the server has agreed, call it again then: the function that it returns is
   * true until the next change.
   */
  change(value: T): () => boolean
  /**
   * For a message that tells only a part of it: an answer to an earlier question still brings the rest, and is edited as
   * well. It may know of the edit already.
   */
  edit(edit: (value: T) => T): void
  /** Takes over what the server has answered, unless the value is newer than the question. */
  take(answer: DatedAnswer<T>): void
  /** The value has changed since this question. */
  isNewerThan(answer: DatedAnswer<unknown>): boolean
  /** Neither the person nor an answer has touched it yet. */
  readonly isUntouched: boolean
}

/** Counts requests and changes in their order. */
let moments = 0
let lastLoginEndedAt = 0

/** When a request or a change began: to be compared with others, no time of day. */
export const nextMoment = () => ++moments

/** Call when a login ends: whatever was asked in it says nothing about the next one. */
export const dropOldAnswers = () => void (lastLoginEndedAt = nextMoment())

/** What the server has answered: any `ApiResponse`. */
export interface DatedAnswer<T> {
  /** Null: the request failed, or the answer says nothing of it. */
  readonly data: T | null
  /** When the question was asked. */
  readonly askedAt: number
}

/** Nobody hears of more while a request is under way. */
const MOST_EDITS = 100

/** What was changed here: answers to earlier questions do not undo it. */
export class Edits<T> {
  private edits: { edit: (value: T) => T; at: number }[] = []

  /** Each edit may run again, over an answer that knows of it already: that it leaves alone. */
  add(edit: (value: T) => T) {
    this.edits = [...this.edits.slice(1 - MOST_EDITS), { edit, at: nextMoment() }]
  }

  /** Gives what the server has answered, with all that was changed since it was asked. */
  addTo = (answer: T, askedAt: number): T =>
    this.edits.reduce<T>((value, { edit, at }) => (at > askedAt ? edit(value) : value), answer)
}

class ChangingValue<T> extends Reactive<T> implements ServerValue<T> {
  private changedAt = 0
  private readonly edits = new Edits<T>()
  /** When the question was asked that the value answers, or when it was changed. */
  private knownAt = 0

  get isUntouched() {
    return this.knownAt === 0
  }

  change(value: T) {
    const at = nextMoment()
    this.changedAt = at
    this.knownAt = at
    this.value = value
    return () => this.changedAt === at
  }

  edit(edit: (value: T) => T) {
    this.edits.add(edit)
    this.value = edit(this.peek())
  }

  isNewerThan({ askedAt }: DatedAnswer<unknown>) {
    return askedAt < Math.max(this.knownAt, lastLoginEndedAt)
  }

  take(answer: DatedAnswer<T>) {
    const { data, askedAt } = answer
    if (data === null || this.isNewerThan(answer)) return
    this.knownAt = askedAt
    this.value = this.edits.addTo(data, askedAt)
  }
}

drawAsSignal(ChangingValue)

export const serverValue = <T>(initial: T, options?: ConstructorParameters<typeof Reactive<T>>[1]): ServerValue<T> =>
  new ChangingValue(initial, options)

interface Model {
  with(changes: object): this
}
type Fields<M extends Model> = Parameters<M['with']>[0]

/** The same for a record, of which each field can change by itself: an older answer still brings the others. */
export interface ServerRecord<M extends Model> extends ReadonlySignal<M | null> {
  change(fields: Fields<M>): void
  take(answer: DatedAnswer<M>): void
  /** Shows a record from another page, or from the last start, until the server has answered. */
  showMeanwhile(record: M | null): void
  /** Call when the login ends. */
  forget(): void
}

class ChangingRecord<M extends Model> extends Reactive<M | null> implements ServerRecord<M> {
  private changes = new Map<string, { value: unknown; at: number }>()
  private knownAt = 0

  change(fields: Fields<M>) {
    const at = nextMoment()
    for (const [name, value] of Object.entries(fields)) this.changes.set(name, { value, at })
    this.value = this.peek()?.with(fields) ?? null
  }

  take({ data, askedAt }: DatedAnswer<M>) {
    if (!data || askedAt < Math.max(this.knownAt, lastLoginEndedAt)) return
    this.knownAt = askedAt
    const newer = [...this.changes].filter(([, { at }]) => at > askedAt)
    this.value =
      newer.length > 0 ? data.with(Object.fromEntries(newer.map(([name, { value }]) => [name, value]))) : data
  }

  showMeanwhile(record: M | null) {
    if (!this.peek()) this.value = record
  }

  forget() {
    this.changes.clear()
    this.value = null
  }
}

drawAsSignal(ChangingRecord)

export const serverRecord = <M extends Model>(): ServerRecord<M> => new ChangingRecord<M>(null)
