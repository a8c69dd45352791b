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

function keepLock(isOn: boolean) {
  const { userId } = find('UserStore')
  const others = lockedAccounts().filter((id) => id !== userId)
  LocalStore.put('teen_mode_accounts', isOn ? [...others, userId] : others)
}

/** The lock is offered at home; elsewhere it locks nothing. */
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

/** Takes over what the account's settings say. Only a clear "off" opens the lock. */
export function takeTeenMode(teenMode: number | null) {
  if (teenMode === 0 || teenMode === 1) keepLock(teenMode === 1)
  followLock()
}

/** For what stands open when the lock turns elsewhere: on a guardian's device, or in another tab of this one. */
export function followLock() {
  const isInFront = isRouteOnStack('/teenagerMode')
  if (isTeenModeLocked() && !isInFront) {
    findOrNull('RoomManager')?.leaveRoom()
    void clearStackTo('/teenagerMode')
  } else if (!isTeenModeOn() && isInFront) leaveLock()
}

/** The server has closed the lock. */
export function lockApp() {
  keepLock(true)
  findOrNull('RoomManager')?.leaveRoom()
  void openOverMain('/teenagerMode')
}

/** The server has opened the lock. */
export function unlockApp() {
  keepLock(false)
  leaveLock()
}

/** Back to the main page as it was, or to a new one where the lock stood alone. */
function leaveLock() {
  if (isMainPageOpen()) backToMain()
  else void clearStackTo('/main_no_transition')
}
