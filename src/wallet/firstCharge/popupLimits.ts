import { formatEpochMillis } from '../../core/formatEpochMillis'
import { LocalStore } from '../../core/LocalStore'
import { today } from '../../platform/serverClock'

const MOST_A_DAY = 2
const MOST_A_WEEK = 5

const popupDateText = (day: number) => formatEpochMillis(day, 'yyyy-MM-dd')

function popupWeekStartText(time: number): string {
  const day = new Date(time)
  return popupDateText(day.setDate(day.getDate() - ((day.getDay() + 6) % 7)))
}

const count = (key: 'first_charge_daily_popup_count' | 'first_charge_weekly_popup_count') => LocalStore.get(key) ?? 0

/** Sets the counts back to 0 on a new day, and in a new week. */
function resetStalePopupCounters() {
  if (LocalStore.get('first_charge_last_popup_date') !== popupDateText(today()))
    LocalStore.put('first_charge_daily_popup_count', 0)
  const monday = popupWeekStartText(today())
  if (LocalStore.get('first_charge_week_start_date') === monday) return
  LocalStore.put('first_charge_weekly_popup_count', 0)
  LocalStore.put('first_charge_week_start_date', monday)
}

/** True if the dialog may come up by itself: at most twice a day and five times a week. */
export function canPopFirstChargeDialog(): boolean {
  resetStalePopupCounters()
  return count('first_charge_daily_popup_count') < MOST_A_DAY && count('first_charge_weekly_popup_count') < MOST_A_WEEK
}

export function countFirstChargePopup() {
  resetStalePopupCounters()
  LocalStore.put('first_charge_daily_popup_count', count('first_charge_daily_popup_count') + 1)
  LocalStore.put('first_charge_weekly_popup_count', count('first_charge_weekly_popup_count') + 1)
  LocalStore.put('first_charge_last_popup_date', popupDateText(today()))
}
