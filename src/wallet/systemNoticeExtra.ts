import { dataOf } from '../im/kinds/dataOf'
import { type ImMessage, ServiceAccount } from '../models/im'

/** What a system notice is about: the `business_type` in its extra data. */
export const BusinessType = { topUp: 1, vip: 2, newDress: 3 } as const

export const isFromSystem = ({ sender }: ImMessage) => sender === ServiceAccount.system

/** The extra data of a system notice. Empty for all other messages: nobody but the system can change the app. */
export const systemNoticeExtra = (message: ImMessage): Readonly<Record<string, unknown>> =>
  (isFromSystem(message) && dataOf('system_notice', message)?.extra) || {}
