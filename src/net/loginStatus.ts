import { findOrNull } from '../core/services'
import { throttle } from '../core/throttle'

const EXPIRED = 401
const QUIET_MS = 5000

let tell: () => void = () => {}

/** Names who hears that the server has ended the login. */
export function onLoginExpired(hear: () => void) {
  tell = hear
}

/** Only the current login can end: a late answer to an earlier one says nothing about it. */
export function watchLoginStatus(sent: Readonly<Record<string, string>>, status: unknown) {
  if (status !== EXPIRED) return
  const token = sent['Access-Token']
  if (token && token === findOrNull('UserStore')?.accessToken) throttle('expired_token', QUIET_MS, tell)
}
