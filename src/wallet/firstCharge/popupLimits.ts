import { dayText, mondayText } from '../../core/dayTexts'
import { LocalStore } from '../../core/LocalStore'

/** True if the dialog may come up by itself: at most twice a day and five times a week. */
export function canPopFirstChargeDialog(): boolean {
  resetStalePopupCounters()
  return count('first_charge_daily_popup_count') < MOST_A_DAY && count('first_charge_weekly_popup_count') < MOST_A_WEEK
}

const MOST_A_DAY = 2
const MOST_A_WEEK = 5

const count = (key: 'first_charge_daily_popup_count' | 'first_charge_weekly_popup_count') => LocalStore.get(key) ?? 0

/** Sets the counts back to 0 on a new day, and in a new week. */
function resetStalePopupCounters() {
  if (LocalStore.get('first_charge_last_popup_date') !== dayText()) LocalStore.put('first_charge_daily_popup_count', 0)
  if (LocalStore.get('first_charge_week_start_date') === mondayText()) return
  LocalStore.put('first_charge_weekly_popup_count', 0)
  LocalStore.put('first_charge_week_start_date', mondayText())
}

export function countFirstChargePopup() {
  resetStalePopupCounters()
  LocalStore.put('first_charge_daily_popup_count', count('first_charge_daily_popup_count') + 1)
  LocalStore.put('first_charge_weekly_popup_count', count('first_charge_weekly_popup_count') + 1)
  LocalStore.put('first_charge_last_popup_date', dayText())
}
