import { isFlagOn } from '../../core/remoteFlags'
import { find } from '../../core/services'

/** Guards the main page: sends whoever is signed out, or has to update, to the login page. */
export function requireLogin(): string | undefined {
  const user = find('UserStore')
  return !user.isLoggedIn || isFlagOn('need_force_update') ? '/login' : undefined
}
