import { isDomesticChannel } from '../../core/device'
import { LocalStore } from '../../core/LocalStore'
import type { Route } from '../../core/layers'
import { backToMain, clearStackTo, isMainPageOpen, isRouteOnStack, openOverMain } from '../../core/navigation'
import { isFlagOn } from '../../core/remoteFlags'
import { find, findOrNull } from '../../core/services'

const lockedAccounts = () => LocalStore.get('teen_mode_accounts') ?? []

/**
 * Whether the account is locked for a child. This device keeps it: without a network nobody else could tell. It
 * outlives the login, so that signing out and in again opens nothing either.
 */
export const isTeenModeOn = () => lockedAccounts().includes(find('UserStore').userId)

function storeLock(isOn: boolean) {
  const { userId } = find('UserStore')
  const others = lockedAccounts().filter((id) => id !== userId)
  LocalStore.put('teen_mode_accounts', isOn ? [...others, userId] : others)
}

/** The lock is offered in mainland China, and to whoever has the app from a store there; elsewhere it locks nothing. */
export const hasTeenMode = () => isDomesticChannel() || isFlagOn('in_china_mainland')

export const isTeenModeLocked = () => hasTeenMode() && isTeenModeOn()

const OPEN_TO_CHILDREN = /^\/(teenagerMode|login|splash)/

/** Puts the pages behind the lock: whatever opens one, a link, a message or a room's small window, meets the lock. */
export function behindLock<T extends Record<string, Route>>(routes: T): T {
  const guarded = Object.entries(routes).map(([name, route]): [string, Route] => {
    if (OPEN_TO_CHILDREN.test(name)) return [name, route]
    const guard = () => route.guard?.() ?? (isTeenModeLocked() ? '/teenagerMode' : undefined)
    return [name, { ...route, guard }]
  })
  return Object.fromEntries(guarded) as T
}

/** Applies what the account's settings say. */
export function applyTeenMode(teenMode: number) {
  storeLock(teenMode === 1)
  updateLockPage()
}

/** Opens or leaves the lock page after the lock has changed elsewhere: on another device, or in another tab. */
export function updateLockPage() {
  const isInFront = isRouteOnStack('/teenagerMode')
  if (isTeenModeLocked() && !isInFront) {
    findOrNull('RoomManager')?.leaveRoom()
    void clearStackTo('/teenagerMode')
  } else if (!isTeenModeOn() && isInFront) leaveLock()
}

/** Call once the server has switched the lock on. */
export function lockApp() {
  storeLock(true)
  findOrNull('RoomManager')?.leaveRoom()
  void openOverMain('/teenagerMode')
}

/** Call once the server has switched the lock off. */
export function unlockApp() {
  storeLock(false)
  leaveLock()
}

/** Back to the main page as it was, or to a new one where the lock stood alone. */
function leaveLock() {
  if (isMainPageOpen()) backToMain()
  else void clearStackTo('/main_no_transition')
}
