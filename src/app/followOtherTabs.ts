import { restoreSession } from '../account/signIn/restoreSession'
import { updateLockPage } from '../account/teenager/teenMode'
import { LocalStore } from '../core/LocalStore'
import { clearStackTo } from '../core/navigation'
import { find } from '../core/services'
import { shareChanges } from '../core/upToDate'
import { openTabConnection } from '../platform/tabs'
import { endLogin, logout } from './logout'
import { runPostLoginTasks } from './runPostLoginTasks'

/** Follows what other browser tabs change: the tabs of a device share one login, one child lock and fresh data. */
export function followOtherTabs() {
  LocalStore.watch('user_token', followLogin)
  LocalStore.watch('teen_mode_accounts', updateLockPage)
  shareChanges(openTabConnection('changes'))
}

function followLogin() {
  const user = find('UserStore')
  const stored = LocalStore.get('user_token')?.access_token ?? null
  // A login is stored only once its account is registered: one that is registering here goes on.
  const isRegistering = user.session?.isPostLoginStarted === false
  if (isRegistering || stored === user.accessToken) return
  if (!stored) return logout()
  if (user.session) endLogin()
  restoreSession()
  void runPostLoginTasks('')
  void clearStackTo('/main')
}
