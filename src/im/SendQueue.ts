import { logError } from '../core/log'
import { find, findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { type ImMessage, ImRemoval } from '../models/im'
import type { ApiResponse } from '../net/ApiResponse'
import { serverNow } from '../platform/serverClock'

/** Returns the message as it may be sent; null: it may not. What `afterwards` is given runs once it has arrived. */
export type PreSendCheck = (message: ImMessage, afterwards: (run: () => void) => void) => Promise<ImMessage | null>

export interface MessageTransport {
  /** Uploads its photo or voice, and returns it with the new address. */
  upload(message: ImMessage): Promise<ApiResponse<ImMessage>>
  /** Sends it to the message service. */
  post(message: ImMessage): Promise<ApiResponse<ImMessage>>
  /** Stores it on this device alone. */
  keep(message: ImMessage): Promise<ImMessage>
}

/** Messages that are being sent. Those to one person go out one after another, also when their page has closed. */
export class SendQueue {
  private lastSends = new Map<number, Promise<unknown>>()
  private sending = new Map<string, ImMessage>()
  /** The number of the last message to each person that has arrived. */
  private lastArrived = new Map<number, number>()

  constructor(private transport: MessageTransport) {}

  all = (): ImMessage[] => [...this.sending.values()]
  to = (peer: number): ImMessage[] => this.all().filter(({ receiver }) => receiver === peer)

  waitUntilSent = async (peer: number) => void (await this.lastSends.get(peer))

  /** Settles with the service's answer; null: it was not allowed to go. The hub tells open pages of each step. */
  send(message: ImMessage, check: PreSendCheck): Promise<ApiResponse<ImMessage> | null> {
    const sending = message.with({ status: 'sending', time: serverNow() })
    this.note(sending)
    const kept = this.transport.keep(sending)
    const { session } = find('UserStore')
    const isOver = () => session?.isClosed ?? false
    const before = this.lastSends.get(message.receiver) ?? Promise.resolve()
    const send = before.then(() => (isOver() ? null : this.sendNow(sending, kept, check, isOver)))
    this.lastSends.set(message.receiver, send)
    return send
  }

  private async sendNow(message: ImMessage, kept: Promise<ImMessage>, check: PreSendCheck, isOver: () => boolean) {
    const afterArrival: (() => void)[] = []
    const checked = await check(message, (run) => afterArrival.push(run)).catch(giveUp)
    if (isOver()) return null // nothing goes out from the next account
    if (checked && checked !== message) this.note(checked)
    const uploaded = checked && (await this.transport.upload(checked))
    if (isOver()) return null
    const answer = uploaded?.data ? await this.transport.post(uploaded.data) : uploaded
    if (isOver()) return null
    // The uploaded form is stored: trying again does not upload the photo a second time.
    const settled = answer?.data ?? (await this.fail(uploaded?.data ?? checked ?? message, await kept))
    this.sending.delete(message.id)
    if (answer?.data?.number === 0) hide(settled)
    else show(settled)
    if (answer?.data) {
      this.lastArrived.set(message.receiver, answer.data.number)
      for (const run of afterArrival) run()
      findOrNull('UserMotionStatistics')?.onMessageSent()
      trackEvent('send_message', { receiver_user: message.receiver, message_type: settled.elementType })
    }
    return answer
  }

  /** It keeps its place: above what came meanwhile, and below what was written before it. */
  private fail(message: ImMessage, kept: ImMessage) {
    const after = Math.max(kept.after, this.lastArrived.get(message.receiver) ?? 0)
    return this.transport.keep(message.with({ after, status: 'failed' }))
  }

  private note(message: ImMessage) {
    this.sending.set(message.id, message)
    show(message)
  }
}

function giveUp(error: unknown): null {
  logError(`Error sending message: ${error}`)
  return null
}

const show = (message: ImMessage) => find('ImMessageHub').dispatchMessage(message, false)
const hide = ({ id, receiver }: ImMessage) =>
  find('ImMessageHub').events.onRemoved([ImRemoval.of({ peer: receiver, ids: [id] })])
