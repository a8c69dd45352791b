import { LOGIN } from '../account/accountApi'
import { clearStackTo, currentRoute } from '../core/navigation'
import { find, findOrNull } from '../core/services'
import { tr } from '../core/translations'
import { AppRequest } from '../net/AppRequest'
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
  void findOrNull('ImageCache')?.clear()
  configureCrashScope('')
  void findOrNull('PushService')?.unregister()
}

/** Signs out once the server has refused the login. */
export function endExpiredLogin() {
  // Who has deleted their account, and got no answer, must not bring it back unawares.
  const mayBeDeleted = AppRequest.hasOpen(LOGIN) || find('UserStore').session?.mayBeDeleted
  const why = mayBeDeleted ? tr('账号应该已经注销了，重新登录会恢复') : tr('请重新登录')
  logout()
  // After whoever has asked: their toast that it has failed would stand in place of the reason.
  setTimeout(() => showToast(why))
}
