import { logError } from '../core/log'
import { find, findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { type ImMessage, ImRemoval } from '../models/im'
import type { ApiResponse } from '../net/ApiResponse'

/** Gives a message as it may go out; null: it may not. What `afterwards` is given runs once the message has arrived. */
export type Check = (message: ImMessage, afterwards: (run: () => void) => void) => Promise<ImMessage | null>

export interface Road {
  /** Brings its photo or voice to the web first. */
  upload(message: ImMessage): Promise<ApiResponse<ImMessage>>
  /** To the service. */
  post(message: ImMessage): Promise<ApiResponse<ImMessage>>
  /** On this device alone. */
  keep(message: ImMessage): Promise<ImMessage>
}

/** What is on its way. Messages to one person leave one after another, also when their page has gone. */
export class Outgoing {
  private turns = new Map<number, Promise<unknown>>()
  private leaving = new Map<string, ImMessage>()

  constructor(private road: Road) {}

  all = (): ImMessage[] => [...this.leaving.values()]
  to = (peer: number): ImMessage[] => this.all().filter(({ receiver }) => receiver === peer)

  allLeft = async (peer: number) => void (await this.turns.get(peer))

  /** Settles with how it went; null: it was not to go. Whoever shows the message hears of each step. */
  send(message: ImMessage, check: Check): Promise<ApiResponse<ImMessage> | null> {
    const sending = message.with({ status: 'sending', time: Date.now() })
    this.note(sending)
    const kept = this.road.keep(sending)
    const { session } = find('UserStore')
    const isOver = () => session?.isClosed ?? false
    const before = this.turns.get(message.receiver) ?? Promise.resolve()
    const turn = before.then(() => (isOver() ? null : this.leave(sending, kept, check, isOver)))
    this.turns.set(message.receiver, turn)
    return turn
  }

  private async leave(message: ImMessage, kept: Promise<ImMessage>, check: Check, isOver: () => boolean) {
    const toDo: (() => void)[] = []
    const checked = await check(message, (run) => toDo.push(run)).catch(giveUp)
    if (isOver()) return null // the next account has a line of its own
    if (checked && checked !== message) this.note(checked)
    const uploaded = checked && (await this.road.upload(checked))
    if (isOver()) return null
    const answer = uploaded?.data ? await this.road.post(uploaded.data) : uploaded
    if (isOver()) return null
    // A photo that has arrived is not sent again with its message.
    const settled = answer?.data ?? (await this.fail(uploaded?.data ?? checked ?? message, await kept))
    this.leaving.delete(message.id)
    if (answer?.data?.number === 0) hide(settled)
    else show(settled)
    if (answer?.data) {
      for (const run of toDo) run()
      findOrNull('UserMotionStatistics')?.onMessageSent()
      trackEvent('send_message', { receiver_user: message.receiver, message_type: settled.elementType })
    }
    return answer
  }

  /** It stays where it was written, whatever came meanwhile. */
  private fail = (message: ImMessage, { after }: ImMessage) => this.road.keep(message.with({ after, status: 'failed' }))

  private note(message: ImMessage) {
    this.leaving.set(message.id, message)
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
