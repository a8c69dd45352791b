import { registeredThisSession } from '../account/signIn/registration'
import { LocalStore } from '../core/LocalStore'
import { isPage, layers } from '../core/layers'
import { isMainPageOpen, isPageOpen } from '../core/navigation'
import { findOrNull } from '../core/services'
import { permissions } from '../platform/permissions'
import { showNotificationTipsDialog } from './showNotificationTipsDialog'

/** When the person is asked to let messages through: a tab, a chat or a room left behind, a moment that was liked. */
export type NotificationAlertScene = 'chatTab' | 'privateChat' | 'roomInteraction' | 'userFollow'

const MOST_ALERTS = 2
const AFTER_LEAVING_MS = 1000
/** Who has just closed it is not asked again by the next page. */
const REST_MS = 3_600_000

let hasInteracted = false

/** The person wrote to someone, or asked for a seat: leaving now, they may want to hear of the answer. */
export function noteInteraction() {
  hasInteracted = true
}

const isToday = (time: number) => new Date(time).toDateString() === new Date().toDateString()

/** One question at a time: greetings come first, and nothing lies over an offer. */
function isAskedSomething(): boolean {
  const top = layers.peek().at(-1)
  return Boolean(findOrNull('LaunchDialogQueue')?.isRunning || (top && !isPage(top)))
}

function isDue(scene: NotificationAlertScene): boolean {
  // Signed out meanwhile, or behind the child lock.
  if (!isMainPageOpen() || isPageOpen('/teenagerMode') || isAskedSomething()) return false
  if ((LocalStore.get('alert_show_count') ?? 0) >= MOST_ALERTS) return false
  if (Date.now() - (LocalStore.get('alert_last_show_time') ?? 0) < REST_MS) return false
  if (scene !== 'chatTab') return true
  return !registeredThisSession && !isToday(LocalStore.get('chat_tab_last_show_time') ?? 0)
}

/** Asks rarely: twice at most, and on the message tab once a day. */
export async function showNotificationAlertIfDue(scene: NotificationAlertScene) {
  if (!(await permissions.lacksNotifications()) || !isDue(scene)) return
  if (scene === 'chatTab') LocalStore.put('chat_tab_last_show_time', Date.now())
  LocalStore.put('alert_last_show_time', Date.now())
  LocalStore.put('alert_show_count', (LocalStore.get('alert_show_count') ?? 0) + 1)
  void showNotificationTipsDialog()
}

/** For a chat or a room that closes. */
export async function showNotificationAlertAfterInteraction(scene: NotificationAlertScene) {
  if (!hasInteracted || !(await permissions.lacksNotifications())) return
  hasInteracted = false
  setTimeout(() => void showNotificationAlertIfDue(scene), AFTER_LEAVING_MS)
}
