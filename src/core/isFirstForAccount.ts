import { LocalStore } from './LocalStore'
import { ofAccount } from './ofAccount'

/** True on the first call for an account on this device, and false from then on. */
export function isFirstForAccount(key: 'did_first_chat' | 'did_first_pay' | 'did_show_relationship_tip'): boolean {
  if (LocalStore.get(key, ofAccount())) return false
  LocalStore.put(key, true, ofAccount())
  return true
}
