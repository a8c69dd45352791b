import { isObject } from '../models/fieldTypes'

/** What our server wraps its answers in. */
const ENVELOPE = ['status', 'code', 'msg', 'message', 'data']

/**
 * Whether our server itself has answered. A gateway that can't reach it, or the page of a public network, tells nothing of
 * what it has done: then there is no answer.
 */
export function isFromServer({ status, data }: { status: number; data: unknown }): boolean {
  if (isGatewayError(status)) return false
  if (isObject(data)) return ENVELOPE.some((key) => key in data)
  return typeof data !== 'string' || !/^\s*</.test(data)
}

export const isGatewayError = (status: number) => status >= 502 && status <= 504
