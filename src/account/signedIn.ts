import { isDomesticChannel } from '../core/device'
import { isFlagOn } from '../core/remoteFlags'
import { find } from '../core/services'

/** Guards the main page: who is signed out, or has to update, sees the login; who is locked as a child, the lock. */
export function signedIn(): string | undefined {
  const user = find('UserStore')
  if (!user.isLoggedIn || isFlagOn('need_force_update')) return '/login'
  if (isTeenModeLocked()) return '/teenagerMode'
  return undefined
}

export const isTeenModeLocked = () =>
  (isDomesticChannel() || isFlagOn('in_china_mainland')) && find('UserStore').myConfig.value?.teenMode === 1
