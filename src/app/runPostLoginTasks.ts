import { LOGIN, type LoginTypeName } from '../account/accountApi'
import {
  fetchUserInfo,
  loadUserTags,
  refreshMineConfig,
  refreshMyConfig,
  refreshSelfInfo,
  saveToken,
  storeOwnUser,
} from '../account/ownUser'
import { logError } from '../core/log'
import { effect } from '../core/reactive'
import { find } from '../core/services'
import { setAnalyticsUserProperties, trackAppLogin, trackedTime } from '../core/tracking'
import type { Session } from '../core/UserStore'
import { isAppSeen, openSeenWhile, upToDate } from '../core/upToDate'
import { deleteSentFiles } from '../im/media/unsentFiles'
import { tellOwnProfile } from '../im/tellOwnProfile'
import { AppRequest } from '../net/AppRequest'
import { serverNow } from '../platform/serverClock'
import { refreshDressConfig } from '../wallet/dressUp/dressCatalogue'
import { configureCrashScope } from './crashScope'
import { tellUntoldAnswers } from './tellLateAnswers'

/** Starts everything that depends on the account, once for each login. */
export async function runPostLoginTasks(loginType: LoginTypeName | '') {
  const { session } = find('UserStore')
  if (!session || session.isPostLoginStarted) return
  session.isPostLoginStarted = true
  try {
    await runSteps(session, loginType)
  } catch (error) {
    logError(`登录后任务失败: ${error}`)
  }
  // Others wait for it: one broken step must not hold them for ever.
  if (!session.isClosed) session.postLogin.complete()
}

/** The steps in their order. A new feature adds its own here. */
async function runSteps(session: Session, loginType: LoginTypeName | '') {
  const user = find('UserStore')
  const userId = String(user.userId)
  refreshAfterLogin()
  AppRequest.resume(loginType ? LOGIN : null)
  tellUntoldAnswers()
  session.keep(storeOwnUser())
  if (loginType) trackAppLogin(loginType)
  // Before any step that waits for the network: the chats on this device can be read without it.
  session.keep(find('ImManager').login(user.userId, user.token.peek()?.imToken ?? ''))
  session.keep(tellOwnProfile())
  void deleteSentFiles()
  // Other devices and tabs change them, too.
  const loadSettings = openSeenWhile(isAppSeen, () => upToDate(refreshMyConfig, { on: ['settings'] }))
  session.keep(loadSettings)
  await loadSettings()
  if (session.isClosed) return
  session.keep(retryUntilSettingsCome(loadSettings))
  setAnalyticsUserProperties({
    last_login_time: trackedTime(serverNow()),
    phone: user.myConfig.peek()?.phoneNumber ?? null,
  })
  session.keep(find('PushService').register())
  void session.selfInfo.done.then(() => {
    if (!session.isClosed) configureCrashScope(userId)
  })
}

// Longer than a request may take: a new request drops the answer to the last.
const ASK_AGAIN_MS = 15_000

/** The settings say whether a guardian has closed the child lock on another device: asks until there is an answer. */
const retryUntilSettingsCome = (load: () => unknown) =>
  effect(() => {
    if (find('UserStore').myConfig.value) return
    const timer = setInterval(load, ASK_AGAIN_MS)
    return () => clearInterval(timer)
  })

function refreshAfterLogin() {
  saveToken()
  void refreshSelfInfo()
  void fetchUserInfo(find('UserStore').userId)
  void refreshMineConfig()
  void refreshDressConfig()
  void loadUserTags()
}
