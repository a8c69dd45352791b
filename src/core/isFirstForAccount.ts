import { LocalStore } from './LocalStore'
import { find } from './services'

/** True once in an account's life on this device: whoever asks again is too late. */
export function isFirstForAccount(key: 'did_first_chat' | 'did_first_pay' | 'did_show_relationship_tip'): boolean {
  const about = { about: `_${find('UserStore').userId}` }
  if (LocalStore.get(key, about)) return false
  LocalStore.put(key, true, about)
  return true
}
