import { logError } from '../core/log'
import { OneShot } from '../core/OneShot'
import { serverState } from '../core/reachability'
import { find, findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { type ImMessage, ImRemoval } from '../models/im'
import { ApiResponse } from '../net/ApiResponse'
import { isUnanswered } from '../net/isUnanswered'
import { serverNow } from '../platform/serverClock'

/**
 * Messages that are being sent. Those to one person go out one after another, also when their page has closed. One that
 * gets no answer is shown as failed, and goes out again once the connection stands: before all that was written after it.
 * Only for a photo that its store does not take nothing waits any more.
 */
export class SendQueue {
  private readonly session = find('UserStore').session
  /** What goes out next, by lane. */
  private readonly queues = new Map<string, Entry[]>()
  private readonly runs = new Map<string, Promise<void>>()
  private unanswered: readonly Entry[] = []
  private readonly sending = new Map<string, Entry>()
  /** The number of the last message to each person that has arrived. */
  private readonly lastArrived = new Map<number, number>()
  private chances = 0
  private count = 0

  constructor(private transport: MessageTransport) {}

  all = (): ImMessage[] => [...this.sending.values()].map(({ message }) => message)
  to = (peer: number): ImMessage[] => this.all().filter(({ receiver }) => receiver === peer)

  /** Settles at once for a message that is not being sent. */
  waitUntilSent = async (id: string) => void (await this.runs.get(this.sending.get(id)?.lane ?? ''))

  /** Settles with the first answer. The hub tells open pages of each step. */
  send(message: ImMessage, check: PreSendCheck): Promise<Answer> {
    const sending = message.with({ status: 'sending', time: serverNow() })
    this.forget([message.id])
    const entry = {
      number: ++this.count,
      lane: `to ${message.receiver}`,
      message: sending,
      kept: this.transport.keep(sending),
      check,
      firstAnswer: new OneShot<Answer>(),
      triesLeft: TRIES,
    }
    this.note(entry)
    this.queueIn(entry.lane).push(entry)
    this.start(entry.lane)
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
      this.note(entry)
      const queue = this.queueIn(entry.lane)
      queue.push(entry)
      queue.sort((one, other) => one.number - other.number)
    }
    for (const { lane } of unanswered) this.start(lane)
  }

  private queueIn(lane: string): Entry[] {
    const queue = this.queues.get(lane) ?? []
    this.queues.set(lane, queue)
    return queue
  }

  private start(lane: string) {
    if (!this.runs.has(lane)) this.runs.set(lane, this.run(lane))
  }

  private async run(lane: string) {
    const queue = this.queueIn(lane)
    while (queue.length > 0) {
      const isConnected = await this.transport.connect(queue[0]!.message.time + PATIENCE_MS - serverNow())
      const entry = queue.shift()! // maybe another one: older ones have gone before it
      const { chances } = this
      const afterArrival: (() => void)[] = []
      const answer = isConnected ? await this.trySending(entry, afterArrival).catch(giveUp) : noAnswer()
      if (!this.isOver) await this.finish(entry, answer, afterArrival)
      // Nothing goes out from the next account.
      if (this.isOver) for (const { firstAnswer } of [entry, ...queue.splice(0)]) firstAnswer.complete(null)
      else if (isMissing(answer) && entry.triesLeft > 0) {
        this.unanswered = [...this.unanswered, entry]
        if (chances !== this.chances) this.sendUnanswered()
      }
    }
    this.runs.delete(lane)
    this.queues.delete(lane)
  }

  private get isOver() {
    return this.session?.isClosed ?? false
  }

  private async trySending(entry: Entry, afterArrival: (() => void)[]): Promise<Answer> {
    entry.triesLeft--
    const checked = await entry.check(entry.message, (run) => afterArrival.push(run))
    if (!checked || this.isOver) return null
    const hasChanged = checked !== entry.message
    entry.message = checked
    if (hasChanged) this.note(entry)
    const uploaded = await this.transport.upload(checked)
    // The server answers, and only the store is silent.
    if (isMissing(uploaded) && serverState.peek() === 'here') entry.lane = checked.id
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
    entry.firstAnswer.complete(answer)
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
  /** Uploads its photo or voice, and returns it with the new address. */
  upload(message: ImMessage): Promise<ApiResponse<ImMessage>>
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
  /** Messages of one lane go out one after another: all to one person, but a photo that its store does not take alone. */
  lane: string
  /** As it will be sent next: what has been uploaded stays so. */
  message: ImMessage
  /** As this device has stored it. */
  readonly kept: Promise<ImMessage>
  readonly check: PreSendCheck
  readonly firstAnswer: OneShot<Answer>
  /** A message that ends each connection must not do so for ever. */
  triesLeft: number
}

/** How long a message may wait for a connection, from when it was written. Then it is shown as failed. */
const PATIENCE_MS = 15_000
const TRIES = 5

const noAnswer = () => new ApiResponse<ImMessage>({ status: 'networkError' })
const isMissing = (answer: Answer) => answer !== null && isUnanswered(answer)

function giveUp(error: unknown) {
  logError(`Error sending message: ${error}`)
  return noAnswer()
}

const show = (message: ImMessage) => find('ImMessageHub').dispatchMessage(message, false)
const hide = ({ id, receiver }: ImMessage) =>
  find('ImMessageHub').events.onRemoved([ImRemoval.of({ peer: receiver, ids: [id] })])
