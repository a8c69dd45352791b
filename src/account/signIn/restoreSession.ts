import { LocalStore } from '../../core/LocalStore'
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { nowInSeconds } from '../../core/UserStore'
import { UserTokenModel } from '../../models/session'

/** Brings back the login of the last start, unless it has run out. */
export function restoreSession() {
  const stored = LocalStore.get('user_token')
  if (!stored) return
  try {
    const token = UserTokenModel.fromJson(stored)
    if (token.accessToken && nowInSeconds() < token.accessTokenExpireTime) find('UserStore').restore(token)
    else find('UserStore').clearSession()
  } catch (error) {
    logError(`Error loading user token: ${error}`)
  }
}
