import { find, findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import type { Session } from '../core/UserStore'
import type { ImMessage } from '../models/im'
import type { ApiResponse } from '../net/ApiResponse'

/** Gives the message as it may go out; null: it may not. */
export type Check = (message: ImMessage) => Promise<ImMessage | null>

/** What is on its way. Messages to one person leave one after another, also when their page has gone. */
export class Outgoing {
  private turns = new Map<number, Promise<unknown>>()
  private leaving = new Map<string, ImMessage>()

  to = (peer: number): ImMessage[] => [...this.leaving.values()].filter(({ receiver }) => receiver === peer)

  /** Settles with how it went; null: the check has refused it. Whoever shows the message hears of each step. */
  send(message: ImMessage, check: Check): Promise<ApiResponse<ImMessage> | null> {
    const { id, receiver } = message
    const sending = message.with({ status: 'sending' })
    this.leaving.set(id, sending)
    this.show(sending)
    void find('ImConversationService').insertLocalMessage(sending)
    const { session } = find('UserStore')
    const turn = (this.turns.get(receiver) ?? Promise.resolve()).then(() => this.leave(sending, check, session))
    this.turns.set(receiver, turn)
    return turn
  }

  private async leave(message: ImMessage, check: Check, session: Session | null) {
    const service = find('ImConversationService')
    const checked = session?.isClosed ? null : await check(message).catch(() => null)
    if (checked && checked !== message) this.show(checked)
    const answer = checked && !session?.isClosed ? await service.sendMessage(checked) : null
    this.leaving.delete(message.id)
    if (session?.isClosed) return null // the next account has a line of its own
    if (answer?.data) {
      this.show(answer.data)
      findOrNull('UserMotionStatistics')?.onMessageSent()
      trackEvent('send_message', { receiver_user: message.receiver, message_type: message.elementType })
    } else {
      const failed = (checked ?? message).with({ status: 'failed' })
      this.show(failed)
      void service.insertLocalMessage(failed)
    }
    return answer
  }

  private show = (message: ImMessage) => find('ImMessageHub').dispatchMessage(message, false)
}
