import { LocalStore } from '../../core/LocalStore'
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { nowInSeconds } from '../../core/UserStore'
import { UserTokenModel } from '../../models/session'
import { restoreOwnUser } from '../ownUser'

/** Who was signed in when the app was last open. Whether they still are is known only after `restoreSession`. */
export const storedUserId = () => Number(LocalStore.get('user_token')?.user_id) || null

/** Brings back the login of the last start. One that has run out is kept: the clock may be wrong, and be set right. */
export function restoreSession() {
  const stored = LocalStore.get('user_token')
  if (!stored) return
  try {
    const token = UserTokenModel.fromJson(stored)
    if (!token.accessToken) find('UserStore').clearSession()
    else if (nowInSeconds() < token.accessTokenExpireTime) {
      find('UserStore').restore(token)
      restoreOwnUser()
    }
  } catch (error) {
    logError(`Error loading user token: ${error}`)
  }
}
