import { logDebug, logError } from '../core/log'
import { provide } from '../core/services'
import { readJson } from '../models/json'
import { isObject, print } from '../models/kinds'
import { ElementType, type ImMessage } from '../platform/messages'

declare module '../core/services' {
  interface Services {
    ImMessageHub: ImMessageHub
  }
}

type Payload = Readonly<Record<string, unknown>>

export interface ImMessageListener {
  /** Kinds of messages that it takes; custom ones unless said otherwise. */
  elementTypes?: readonly number[]
  /** Commands of custom messages that it takes; all of them unless said otherwise. */
  cmds?: readonly string[]
  onNewMessage(message: ImMessage, payload: Payload | null, cmd: string | null): void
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

  dispatchMessage = (message: ImMessage) => {
    try {
      const payload = message.elementType === ElementType.custom ? readPayload(message) : null
      const cmd = typeof payload?.cmd === 'string' ? payload.cmd : null
      for (const listener of this.listeners) {
        if (!(listener.elementTypes ?? CUSTOM_ONLY).includes(message.elementType)) continue
        if (cmd && listener.cmds?.length && !listener.cmds.includes(cmd)) continue
        this.tell(listener, message, payload, cmd)
      }
    } catch (error) {
      logError(`Error in message dispatch: ${error}`)
    }
  }

  private tell(listener: ImMessageListener, message: ImMessage, payload: Payload | null, cmd: string | null) {
    try {
      listener.onNewMessage(message, payload, cmd)
    } catch (error) {
      logError(`Error dispatching message to listener: ${error}`)
    }
  }
}

function readPayload(message: ImMessage): Payload {
  const payload = readJson(message.data)
  if (!isObject(payload)) throw new TypeError('a custom message is no object')
  logDebug(() => `receive custom message: ${print(payload)}`, 'im')
  return payload
}

export const provideImMessageHub = () => provide('ImMessageHub', new ImMessageHub())
