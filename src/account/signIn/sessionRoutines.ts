import { find } from '../../core/services'
import type { LoginTypeName } from '../accountApi'

/** Signing in and out concerns many features: `src/app/` holds the steps, and pages start them from here. */
export interface SessionRoutines {
  /** Once a login, when the profile is complete: brings up whatever depends on the account. */
  runPostLoginTasks(loginType: LoginTypeName | ''): Promise<void>
  /** The one way a login ends. It returns at once. */
  logout(): void
}

export const runPostLoginTasks = (loginType: LoginTypeName | '') => find('SessionRoutines').runPostLoginTasks(loginType)
export const logout = () => find('SessionRoutines').logout()
