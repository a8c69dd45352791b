import { isDomesticChannel } from '../core/device'
import { clearStackTo } from '../core/navigation'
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

/** After a start from the stored login the lock is known only once the account's settings have come. */
export async function redirectToTeenagerModeIfOn() {
  const { session } = find('UserStore')
  await session?.postLogin.done
  if (session && !session.isClosed && isTeenModeLocked()) void clearStackTo('/teenagerMode')
}
