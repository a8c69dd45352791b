import { LocalStore } from './LocalStore'
import { ofAccount } from './ofAccount'

/** True once in an account's life on this device: whoever asks again is too late. */
export function isFirstForAccount(key: 'did_first_chat' | 'did_first_pay' | 'did_show_relationship_tip'): boolean {
  if (LocalStore.get(key, ofAccount())) return false
  LocalStore.put(key, true, ofAccount())
  return true
}
