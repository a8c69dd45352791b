import { clearStackTo, currentRoute } from '../core/navigation'
import { find, findOrNull } from '../core/services'
import { endTrackingAccount } from '../core/tracking'
import { tr } from '../core/translations'
import { showToast } from '../ui/toast'
import { configureCrashScope } from './crashScope'

/** Signs out and opens the login page. */
export function logout() {
  findOrNull('OneClickLogin')?.renewPreGetToken()
  endLogin()
  if (!currentRoute()?.startsWith('/login')) void clearStackTo('/login')
}

/** Ends all that belongs to the signed-in account, without waiting for anything. A new feature adds its step here. */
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

/** Signs out once the server has refused the login. */
export function endExpiredLogin() {
  showToast(tr('请重新登录'))
  logout()
}
