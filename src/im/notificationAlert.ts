import { registeredThisSession } from '../account/signIn/registration'
import { LocalStore } from '../core/LocalStore'
import { isPage, layers } from '../core/layers'
import { isMainPageOpen, isPageOpen } from '../core/navigation'
import { findOrNull } from '../core/services'
import { permissions } from '../platform/permissions'
import { deviceNow, isToday, passedSince } from '../platform/serverClock'
import { showNotificationTipsDialog } from './showNotificationTipsDialog'

/** Asks to allow notifications, twice at most, and on the message tab once a day. */
export async function showNotificationAlertIfDue(scene: NotificationAlertScene) {
  if (!(await permissions.lacksNotifications()) || !isDue(scene)) return
  if (scene === 'chatTab') LocalStore.put('chat_tab_last_show_time', deviceNow())
  LocalStore.put('alert_last_show_time', deviceNow())
  LocalStore.put('alert_show_count', (LocalStore.get('alert_show_count') ?? 0) + 1)
  void showNotificationTipsDialog()
}

/** What the person did before they are asked: opened the message tab, left a chat or a room, liked a moment. */
type NotificationAlertScene = 'chatTab' | 'privateChat' | 'roomInteraction' | 'userFollow'

const MAX_ALERTS = 2
const AFTER_LEAVING_MS = 1000
/** Whoever has just closed the question is not asked again on the next page. */
const MIN_PAUSE_MS = 3_600_000

let hasInteracted = false

/** Call when the person wrote to someone or asked for a seat: once they leave, they may want to hear of the answer. */
export function noteInteraction() {
  hasInteracted = true
}

/** Two questions at once would cover each other: launch dialogs come first, and so does any open sheet. */
function isAskedSomething(): boolean {
  const top = layers.peek().at(-1)
  return Boolean(findOrNull('LaunchDialogQueue')?.isRunning || (top && !isPage(top)))
}

function isDue(scene: NotificationAlertScene): boolean {
  // Signed out meanwhile, or behind the child lock.
  if (!isMainPageOpen() || isPageOpen('/teenagerMode') || isAskedSomething()) return false
  if ((LocalStore.get('alert_show_count') ?? 0) >= MAX_ALERTS) return false
  if (passedSince(LocalStore.get('alert_last_show_time')) < MIN_PAUSE_MS) return false
  if (scene !== 'chatTab') return true
  return !registeredThisSession && !isToday(LocalStore.get('chat_tab_last_show_time'))
}

/** Call when a chat or a room closes: asks only if the person did something there (`noteInteraction`). */
export async function showNotificationAlertAfterInteraction(scene: NotificationAlertScene) {
  if (!hasInteracted || !(await permissions.lacksNotifications())) return
  hasInteracted = false
  setTimeout(() => void showNotificationAlertIfDue(scene), AFTER_LEAVING_MS)
}
