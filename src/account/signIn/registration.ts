import { navigateTo } from '../../core/navigation'
import { trackAppRegister, trackEvent } from '../../core/tracking'
import type { LoginTypeName } from '../accountApi'

/** Call when an account without a profile has signed in: asks for the profile. */
export function startRegistration(type: LoginTypeName) {
  trackEvent('register_start', { reg_type: type })
  trackAppRegister(type)
  void navigateTo('/registerInfo')
}

/** Somebody has registered since the app started: newcomers are not met with dialogs at once. */
export let registeredThisSession = false

export function markRegistered() {
  trackEvent('register_finish')
  registeredThisSession = true
}
