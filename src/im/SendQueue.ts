import { logError } from '../core/log'
import { OneShot } from '../core/OneShot'
import { find, findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { type ImMessage, ImRemoval } from '../models/im'
import { ApiResponse } from '../net/ApiResponse'
import { isUnanswered } from '../net/isUnanswered'
import { serverNow } from '../platform/serverClock'

/**
 * Messages that are being sent. Those to one person go out one after another, also when their page has closed. One that
 * gets no answer is shown as failed, and goes out again once the connection stands: before all that was written after it.
 * Only for a photo whose store is silent nothing waits.
 */
export class SendQueue {
  private readonly session = find('UserStore').session
  /** What goes out next to each person. */
  private readonly queues = new Map<number, Entry[]>()
  private unanswered: readonly Entry[] = []
  private readonly sending = new Map<string, Entry>()
  /** The number of the last message to each person that has arrived. */
  private readonly lastArrived = new Map<number, number>()
  private chances = 0
  private count = 0

  constructor(private transport: MessageTransport) {}

  all = (): ImMessage[] => [...this.sending.values()].map(({ message }) => message)
  to = (peer: number): ImMessage[] => this.all().filter(({ receiver }) => receiver === peer)

  /**
   * Call before a message is deleted: one that has not gone out yet does not any more. Settles once it has arrived, or
   * never will.
   */
  async withdraw(id: string) {
    const entry = this.sending.get(id)
    if (!entry) return
    const queue = this.queues.get(entry.message.receiver) ?? []
    const isWaiting = queue.includes(entry)
    if (isWaiting) queue.splice(queue.indexOf(entry), 1)
    entry.withdrawal.abort()
    if (isWaiting) await this.finish(entry, null, [])
    await entry.attempt.done
  }

  /** Settles with the first answer. The hub tells open pages of each step. */
  send(message: ImMessage, check: PreSendCheck): Promise<Answer> {
    const sending = message.with({ status: 'sending', time: serverNow() })
    this.forget([message.id])
    const entry = {
      number: ++this.count,
      message: sending,
      kept: this.transport.keep(sending),
      check,
      firstAnswer: new OneShot<Answer>(),
      attempt: new OneShot(),
      withdrawal: new AbortController(),
      triesLeft: TRIES,
    }
    this.queueUp(entry)
    return entry.firstAnswer.done
  }

  /** Call for failed messages that were deleted. */
  forget(ids: readonly string[]) {
    this.unanswered = this.unanswered.filter(({ message }) => !ids.includes(message.id))
  }

  /** Call each time that there may be an answer now. */
  sendUnanswered() {
    this.chances++
    const { unanswered } = this
    this.unanswered = []
    for (const entry of unanswered) {
      entry.attempt = new OneShot()
      this.queueUp(entry)
    }
  }

  private queueUp(entry: Entry) {
    this.note(entry)
    const { receiver } = entry.message
    const queue = this.queues.get(receiver) ?? []
    queue.push(entry)
    queue.sort((one, other) => one.number - other.number)
    if (this.queues.has(receiver)) return
    this.queues.set(receiver, queue)
    void this.run(receiver, queue)
  }

  private async run(receiver: number, queue: Entry[]) {
    while (queue.length > 0) {
      const isConnected = await this.transport.connect(queue[0]!.message.time + PATIENCE_MS - serverNow())
      const entry = queue.shift() // maybe another one: older ones have gone before it
      if (!entry) break // withdrawn
      await new Promise<void>((goOn) => void this.deliver(entry, isConnected, goOn).then(goOn))
      // Nothing goes out from the next account.
      if (this.isOver) for (const left of queue.splice(0)) end(left, null)
    }
    this.queues.delete(receiver)
  }

  private async deliver(entry: Entry, isConnected: boolean, letOthersPass: () => void) {
    const { chances } = this
    const afterArrival: (() => void)[] = []
    const stepAside = () => {
      letOthersPass()
      // Nobody tells when its store is back.
      setTimeout(() => this.isOver || this.sendUnanswered(), STORE_PAUSE_MS)
    }
    const answer = isConnected ? await this.trySending(entry, afterArrival, stepAside).catch(giveUp) : noAnswer()
    if (!this.isOver) await this.finish(entry, answer, afterArrival)
    if (this.isOver) end(entry, null)
    else if (isMissing(answer) && entry.triesLeft > 0) {
      this.unanswered = [...this.unanswered, entry]
      if (chances !== this.chances) this.sendUnanswered()
    }
  }

  private get isOver() {
    return this.session?.isClosed ?? false
  }

  private async trySending(entry: Entry, afterArrival: (() => void)[], stepAside: () => void): Promise<Answer> {
    entry.triesLeft--
    const checked = await entry.check(entry.message, (run) => afterArrival.push(run))
    if (!checked || this.isOver) return null
    const hasChanged = checked !== entry.message
    entry.message = checked
    if (hasChanged) this.note(entry)
    const uploaded = await this.transport.upload(checked, stepAside, entry.withdrawal.signal)
    if (entry.withdrawal.signal.aborted) return null
    if (!uploaded.data || this.isOver) return uploaded
    entry.message = uploaded.data
    return this.transport.post(uploaded.data)
  }

  private async finish(entry: Entry, answer: Answer, afterArrival: readonly (() => void)[]) {
    const { message } = entry
    const settled = answer?.data ?? (await this.fail(message, await entry.kept))
    this.sending.delete(message.id)
    if (answer?.data?.number === 0) hide(settled)
    else show(settled)
    if (answer?.data) {
      this.lastArrived.set(message.receiver, answer.data.number)
      for (const run of afterArrival) run()
      findOrNull('UserMotionStatistics')?.onMessageSent()
      trackEvent('send_message', { receiver_user: message.receiver, message_type: settled.elementType })
    }
    end(entry, answer)
  }

  /** It keeps its place: above what came meanwhile, and below what was written before it. */
  private fail(message: ImMessage, kept: ImMessage) {
    const after = Math.max(kept.after, this.lastArrived.get(message.receiver) ?? 0)
    return this.transport.keep(message.with({ after, status: 'failed' }))
  }

  private note(entry: Entry) {
    this.sending.set(entry.message.id, entry)
    show(entry.message)
  }
}

/**
 * Returns the message as it may be sent; null: it may not. It throws when nobody can tell now. What `afterwards` is given
 * runs once the message has arrived.
 */
export type PreSendCheck = (message: ImMessage, afterwards: (run: () => void) => void) => Promise<ImMessage | null>

export interface MessageTransport {
  /** Waits up to `ms` for a connection to the message service. */
  connect(ms: number): Promise<boolean>
  /**
   * Uploads its photo or voice, and returns it with the new address. Calls `onSilence` if only its store is silent. The
   * `signal` ends it.
   */
  upload(message: ImMessage, onSilence: () => void, signal: AbortSignal): Promise<ApiResponse<ImMessage>>
  /** Sends it to the message service. */
  post(message: ImMessage): Promise<ApiResponse<ImMessage>>
  /** Stores it on this device alone. */
  keep(message: ImMessage): Promise<ImMessage>
}

/** The service's answer; null: the message was not allowed to go. */
type Answer = ApiResponse<ImMessage> | null

interface Entry {
  /** Its place among what goes out: a counter. */
  readonly number: number
  /** As it will be sent next: what has been uploaded stays so. */
  message: ImMessage
  /** As this device has stored it. */
  readonly kept: Promise<ImMessage>
  readonly check: PreSendCheck
  readonly firstAnswer: OneShot<Answer>
  /** Done once the present try has ended. */
  attempt: OneShot
  readonly withdrawal: AbortController
  /** A message that ends each connection must not do so for ever. */
  triesLeft: number
}

/** How long a message may wait for a connection, from when it was written. Then it is shown as failed. */
const PATIENCE_MS = 15_000
const TRIES = 5
const STORE_PAUSE_MS = 20_000

function end({ firstAnswer, attempt }: Entry, answer: Answer) {
  firstAnswer.complete(answer)
  attempt.complete()
}

const noAnswer = () => new ApiResponse<ImMessage>({ status: 'networkError' })
const isMissing = (answer: Answer) => answer !== null && isUnanswered(answer)

function giveUp(error: unknown) {
  logError(`Error sending message: ${error}`)
  return noAnswer()
}

const show = (message: ImMessage) => find('ImMessageHub').dispatchMessage(message, false)
const hide = ({ id, receiver }: ImMessage) =>
  find('ImMessageHub').events.onRemoved([ImRemoval.of({ peer: receiver, ids: [id] })])
