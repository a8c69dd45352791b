/*
 * A tab with one fixed text: each `onShown` records a page event and starts the notification alert
 * check without waiting for it, so the view never depends on it.
 */
import { Controller } from '../core/Controller'
import { screen } from '../core/Slot'
import { trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { StatusView } from '../ui/StatusView'
import { showNotificationAlertIfDue } from './notificationAlert'

export class MessageTabController extends Controller {
  onShown = () => {
    trackEvent('ev_message_page')
    void showNotificationAlertIfDue('chatTab')
  }
}

export default screen(
  () => new MessageTabController(),
  () => <StatusView kind="good" text={tr('敬请期待')} />,
)
