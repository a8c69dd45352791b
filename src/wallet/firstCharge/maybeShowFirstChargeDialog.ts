import { isTeenModeLocked } from '../../account/teenager/teenMode'
import { find } from '../../core/services'
import { firstChargeOffer } from './firstChargeOffer'
import { canPopFirstChargeDialog, countFirstChargePopup } from './popupLimits'
import { importFirstChargeDialog, isFirstChargeOpen, showFirstChargeDialog } from './showFirstChargeDialog'

/**
 * Shows the offer for a first top-up if this trigger is due, and it has not come too often. Null: there is nothing to
 * offer; false: not for this trigger. Settles once the dialog has closed.
 */
export async function maybeShowFirstChargeDialog(trigger: FirstChargePopupTrigger): Promise<boolean | null> {
  if (!firstChargeOffer() || !find('UserStore').isLoggedIn || isTeenModeLocked() || isFirstChargeOpen()) return null
  if (!isDue(trigger) || !canPopFirstChargeDialog()) return false
  await importFirstChargeDialog() // loaded first, so that the dialog opens complete
  countFirstChargePopup()
  await showFirstChargeDialog()
  return true
}

export type FirstChargePopupTrigger = 'appLaunch' | 'messageSent' | 'roomTime' | 'giftNoMoney'

const LEAST_MESSAGES = 20
const LEAST_ROOM_SECONDS = 30

function isDue(trigger: FirstChargePopupTrigger): boolean {
  const { appLaunchCount, messageSentCount, roomSeconds, shortOfDiamonds, doneOnce } = find('UserMotionStatistics')
  // Once in a run of the app, even if the day's limit then keeps the dialog away.
  const isFirst = () => !doneOnce.has(trigger) && Boolean(doneOnce.add(trigger))
  if (trigger === 'appLaunch') return appLaunchCount.peek() >= 1
  if (trigger === 'messageSent') return messageSentCount.peek() >= LEAST_MESSAGES
  if (trigger === 'roomTime') return roomSeconds.peek() >= LEAST_ROOM_SECONDS && isFirst()
  return shortOfDiamonds.peek() && isFirst()
}
