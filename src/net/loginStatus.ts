import { findOrNull } from '../core/services'
import { throttle } from '../core/throttle'

const EXPIRED = 401
const QUIET_MS = 5000

let onExpired: () => void = () => {}

/** Sets what runs when the server has ended the login. */
export function onLoginExpired(run: () => void) {
  onExpired = run
}

/** Call with each request's headers and the status of its answer. Late answers to an earlier login are ignored. */
export function watchLoginStatus(sent: Readonly<Record<string, string>>, status: unknown) {
  if (status !== EXPIRED) return
  const token = sent['Access-Token']
  if (token && token === findOrNull('UserStore')?.accessToken) throttle('expired_token', QUIET_MS, onExpired)
}
