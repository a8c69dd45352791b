import { isDomesticChannel } from '../../core/device'
import { LocalStore } from '../../core/LocalStore'
import type { Route } from '../../core/layers'
import { backToMain, clearStackTo, isMainPageOpen, isRouteOnStack, openOverMain } from '../../core/navigation'
import { isFlagOn } from '../../core/remoteFlags'
import { find } from '../../core/services'

const lockedAccounts = () => LocalStore.get('teen_mode_accounts') ?? []

/**
 * Keeps for the next start whether this account is locked: without a network nobody else could tell. It outlives the
 * login, so that signing out and in again opens nothing either.
 */
export function rememberTeenMode(isOn: boolean) {
  const { userId } = find('UserStore')
  const others = lockedAccounts().filter((id) => id !== userId)
  LocalStore.put('teen_mode_accounts', isOn ? [...others, userId] : others)
}

/** Whether the account is locked for a child: by its settings, and until they have come by what is remembered. */
export function isTeenModeOn(): boolean {
  const { myConfig, userId } = find('UserStore')
  return myConfig.value ? myConfig.value.teenMode === 1 : lockedAccounts().includes(userId)
}

/** The lock is offered at home; elsewhere it locks nothing. */
export const hasTeenMode = () => isDomesticChannel() || isFlagOn('in_china_mainland')

export const isTeenModeLocked = () => hasTeenMode() && isTeenModeOn()

const OPEN_TO_CHILDREN = /^\/(teenagerMode|login|splash)/

/** Puts the pages behind the lock: whatever opens one, a link, a message or a room's small window, meets the lock. */
export function behindLock<T extends Record<string, Route>>(routes: T): T {
  const guarded = Object.entries(routes).map(([name, route]): [string, Route] => {
    if (OPEN_TO_CHILDREN.test(name)) return [name, route]
    const guard = (opened: string) => route.guard?.(opened) ?? (isTeenModeLocked() ? '/teenagerMode' : undefined)
    return [name, { ...route, guard }]
  })
  return Object.fromEntries(guarded) as T
}

/** For what stands open when the account's settings come: a guardian may have closed the lock on another device. */
export function redirectToTeenagerModeIfOn() {
  if (isTeenModeLocked() && !isRouteOnStack('/teenagerMode')) void clearStackTo('/teenagerMode')
}

/** The server has closed the lock. */
export function lockApp() {
  find('UserStore').changeMyConfig({ teenMode: 1 })
  rememberTeenMode(true)
  void openOverMain('/teenagerMode')
}

/** The server has opened the lock. */
export function unlockApp() {
  rememberTeenMode(false)
  find('UserStore').changeMyConfig({ teenMode: 0 })
  leaveLock()
}

/** Back to the main page as it was, or to a new one where the lock stood alone. */
export function leaveLock() {
  if (isMainPageOpen()) backToMain()
  else void clearStackTo('/main_no_transition')
}
