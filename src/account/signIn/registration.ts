import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { setAnalyticsUser, setAttributionUser, trackAppRegister, trackEvent } from '../../core/tracking'
import type { LoginTypeName } from '../accountApi'

/** An account without a profile has just signed in. */
export function startRegistration(type: LoginTypeName) {
  const userId = String(find('UserStore').userId)
  setAttributionUser(userId)
  setAnalyticsUser(userId)
  trackEvent('register_start', { reg_type: type })
  trackAppRegister(type)
  void navigateTo('/registerInfo')
}

/** Whether this start has seen a registration: newcomers are not asked for more at once. */
export let registeredThisSession = false

export function markRegistered() {
  trackEvent('register_finish')
  registeredThisSession = true
}
