import { Listeners } from '../core/Listeners'
import { logDebug } from '../core/log'
import { provide } from '../core/services'
import { ElementType, type ImConversation, type ImMessage, type ImRemoval, type ImUnread } from '../models/im'
import { type Payload, payloadOf } from './payloadOf'

/** Hands each message that arrives to all listeners for its kind. One that throws does not stop the next. */
export class ImMessageHub {
  private listeners = new Listeners<ImMessageListener>('Error dispatching message to listener')

  /** Returns the function that removes the listener. */
  register = (listener: ImMessageListener) => this.listeners.add(listener)

  dispatchMessage = (message: ImMessage, isNew = true) => {
    const payload = payloadOf(message)
    const { cmd } = payload
    // Never log what people write.
    logDebug(() => `receive message: ${message.id} ${message.elementType} ${cmd ?? ''}`, 'im')
    this.listeners.tell((listener) => {
      if (!(listener.elementTypes ?? CUSTOM_ONLY).includes(message.elementType)) return
      if (cmd && listener.cmds?.length && !listener.cmds.includes(cmd)) return
      if (isNew) listener.onNewMessage?.(message, payload, cmd)
      else listener.onMessageModified?.(message, payload, cmd)
    })
  }

  /** Called by the connection to the message service. */
  readonly events = {
    onMessage: this.dispatchMessage,
    onConversations: (changed: readonly ImConversation[]) =>
      this.listeners.tell((one) => one.onConversations?.(changed)),
    onRemoved: (removals: readonly ImRemoval[]) => this.listeners.tell((one) => one.onRemoved?.(removals)),
    onMissedTooMuch: () => this.listeners.tell((one) => one.onMissedTooMuch?.()),
    onUnread: (unread: ImUnread) => this.listeners.tell((one) => one.onUnread?.(unread)),
  }
}

export interface ImMessageListener {
  /** Which kinds of messages it gets. Default: custom ones only. */
  elementTypes?: readonly number[]
  /** Which custom messages it gets, by their `cmd`. Default: all. */
  cmds?: readonly string[]
  onNewMessage?(message: ImMessage, payload: Payload, cmd: string | null): void
  /** A letter was answered, a text was taken back, an own message was sent from another tab. */
  onMessageModified?(message: ImMessage, payload: Payload, cmd: string | null): void
  /** Conversations that were read, pinned or written in, as they are now. */
  onConversations?(changed: readonly ImConversation[]): void
  onRemoved?(removals: readonly ImRemoval[]): void
  /** Too much was missed to tell it one by one: load again what is shown. */
  onMissedTooMuch?(): void
  onUnread?(unread: ImUnread): void
}

const CUSTOM_ONLY = [ElementType.custom]

export const provideImMessageHub = () => provide('ImMessageHub', new ImMessageHub())
