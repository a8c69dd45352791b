import { isFlagOn } from '../../core/remoteFlags'
import { find } from '../../core/services'

/** Guards the main page: who is signed out, or has to update, sees the login. */
export function signedIn(): string | undefined {
  const user = find('UserStore')
  return !user.isLoggedIn || isFlagOn('need_force_update') ? '/login' : undefined
}
