import { dataOf } from '../im/kinds/dataOf'
import { type ImMessage, ServiceAccount } from '../models/im'

/** What a notice asks the app to change; the system's own account alone can ask. */
export const Business = { topUp: 1, vip: 2, newDress: 3 } as const

export const isFromSystem = ({ sender }: ImMessage) => sender === ServiceAccount.system

export const businessOf = (message: ImMessage): Readonly<Record<string, unknown>> =>
  (isFromSystem(message) && dataOf('system_notice', message)?.extra) || {}
