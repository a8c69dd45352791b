import { clearStackTo, currentRoute } from '../core/navigation'
import { find, findOrNull } from '../core/services'
import { endTrackingAccount } from '../core/tracking'
import { tr } from '../core/translations'
import { showToast } from '../ui/toast'
import { configureCrashScope } from './crashScope'

/** Ends the login and leads to the next. */
export function logout() {
  findOrNull('OneClickLogin')?.renewPreGetToken()
  endLogin()
  if (!currentRoute()?.startsWith('/login')) void clearStackTo('/login')
}

/** Nothing is waited for. A feature adds its step, at its place, when it is built. */
export function endLogin() {
  findOrNull('RoomManager')?.closeFromFloatWindow()
  findOrNull('FlyBannerQueue')?.clear()
  find('UserStore').clearSession()
  find('FollowStatusStore').clear()
  find('UploadManager').credentials.forget()
  endTrackingAccount()
  configureCrashScope('')
  void findOrNull('PushService')?.unregister()
}

/** The server has ended the login. */
export function endExpiredLogin() {
  showToast(tr('请重新登录'))
  logout()
}
