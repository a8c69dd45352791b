import type { LoginTypeName } from '../account/accountApi'
import {
  fetchUserInfo,
  loadUserTags,
  refreshMineConfig,
  refreshMyConfig,
  refreshSelfInfo,
  saveToken,
} from '../account/ownUser'
import { find } from '../core/services'
import { setAnalyticsUser, setAnalyticsUserProperties, setAttributionUser, trackAppLogin } from '../core/tracking'
import { configureCrashScope } from './crashScope'

/** Brings up what depends on the account, once a login. A feature adds its step, at its place, when it is built. */
export async function runPostLoginTasks(loginType: LoginTypeName | '') {
  const user = find('UserStore')
  const { session } = user
  if (!session || session.isPostLoginStarted) return
  session.isPostLoginStarted = true
  const userId = String(user.userId)

  refreshAfterLogin()
  setAttributionUser(userId)
  if (loginType) trackAppLogin(loginType)
  await refreshMyConfig()
  if (session.isClosed) return
  setAnalyticsUser(userId)
  setAnalyticsUserProperties({
    last_login_time: new Date().toISOString(),
    phone: user.myConfig.peek()?.phoneNumber ?? null,
  })
  await find('ImManager').login(userId, user.token.peek()?.imToken ?? '')
  if (session.isClosed) return
  void session.selfInfo.done.then(() => {
    if (!session.isClosed) configureCrashScope(userId)
  })
  session.postLogin.complete()
}

function refreshAfterLogin() {
  saveToken()
  void refreshSelfInfo()
  void fetchUserInfo(find('UserStore').userId)
  void refreshMineConfig()
  void loadUserTags()
}
