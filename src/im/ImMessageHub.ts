import { logDebug, logError } from '../core/log'
import { provide } from '../core/services'
import { ElementType, type ImConversation, type ImMessage, type ImRemoval, type ImUnread } from '../models/im'
import { type Payload, payloadOf } from './payloadOf'

declare module '../core/services' {
  interface Services {
    ImMessageHub: ImMessageHub
  }
}

export interface ImMessageListener {
  /** Kinds of messages that it takes; custom ones unless said otherwise. */
  elementTypes?: readonly number[]
  /** Commands of custom messages that it takes; all of them unless said otherwise. */
  cmds?: readonly string[]
  onNewMessage?(message: ImMessage, payload: Payload, cmd: string | null): void
  /** A letter was answered, a text was taken back, an own message was sent from another tab. */
  onMessageModified?(message: ImMessage, payload: Payload, cmd: string | null): void
  /** Read, pinned, written in: the conversations as they are now. */
  onConversations?(changed: readonly ImConversation[]): void
  onRemoved?(removals: readonly ImRemoval[]): void
  /** Too much was missed: what is shown has to be asked for again. */
  onAnew?(): void
  onUnread?(unread: ImUnread): void
}

const CUSTOM_ONLY = [ElementType.custom]

/** Where messages enter the app. Each goes to all who asked for its kind, and one's failure does not stop the next. */
export class ImMessageHub {
  private listeners: readonly ImMessageListener[] = []

  /** The answer takes the listener away again. */
  register(listener: ImMessageListener): () => void {
    if (!this.listeners.includes(listener)) this.listeners = [...this.listeners, listener]
    return () => {
      this.listeners = this.listeners.filter((other) => other !== listener)
    }
  }

  dispatchMessage = (message: ImMessage, isNew = true) => {
    const payload = payloadOf(message)
    const { cmd } = payload
    // What people say is nobody's business.
    logDebug(() => `receive message: ${message.id} ${message.elementType} ${cmd ?? ''}`, 'im')
    this.tell((listener) => {
      if (!(listener.elementTypes ?? CUSTOM_ONLY).includes(message.elementType)) return
      if (cmd && listener.cmds?.length && !listener.cmds.includes(cmd)) return
      if (isNew) listener.onNewMessage?.(message, payload, cmd)
      else listener.onMessageModified?.(message, payload, cmd)
    })
  }

  /** What the line tells. */
  readonly events = {
    onMessage: this.dispatchMessage,
    onConversations: (changed: readonly ImConversation[]) => this.tell((one) => one.onConversations?.(changed)),
    onRemoved: (removals: readonly ImRemoval[]) => this.tell((one) => one.onRemoved?.(removals)),
    onAnew: () => this.tell((one) => one.onAnew?.()),
    onUnread: (unread: ImUnread) => this.tell((one) => one.onUnread?.(unread)),
  }

  private tell(say: (listener: ImMessageListener) => void) {
    for (const listener of this.listeners) {
      try {
        say(listener)
      } catch (error) {
        logError(`Error dispatching message to listener: ${error}`)
      }
    }
  }
}

export const provideImMessageHub = () => provide('ImMessageHub', new ImMessageHub())
