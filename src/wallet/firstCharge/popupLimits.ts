import { LocalStore } from '../../core/LocalStore'

const MOST_A_DAY = 2
const MOST_A_WEEK = 5

const twoDigits = (value: number) => String(value).padStart(2, '0')
const dateText = (day: Date) => `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`

/** The local Monday. */
function weekStart(day: Date): Date {
  const monday = new Date(day)
  monday.setDate(day.getDate() - ((day.getDay() + 6) % 7))
  return monday
}

const count = (key: 'first_charge_daily_popup_count' | 'first_charge_weekly_popup_count') => LocalStore.get(key) ?? 0

/** A new day and a new week begin at nothing. */
function forgetOldCounts(today: Date) {
  if (LocalStore.get('first_charge_last_popup_date') !== dateText(today))
    LocalStore.put('first_charge_daily_popup_count', 0)
  const monday = dateText(weekStart(today))
  if (LocalStore.get('first_charge_week_start_date') === monday) return
  LocalStore.put('first_charge_weekly_popup_count', 0)
  LocalStore.put('first_charge_week_start_date', monday)
}

/** The offer comes by itself twice a day and five times a week at most. */
export function mayPopUp(): boolean {
  forgetOldCounts(new Date())
  return count('first_charge_daily_popup_count') < MOST_A_DAY && count('first_charge_weekly_popup_count') < MOST_A_WEEK
}

export function countPopup() {
  const today = new Date()
  forgetOldCounts(today)
  LocalStore.put('first_charge_daily_popup_count', count('first_charge_daily_popup_count') + 1)
  LocalStore.put('first_charge_weekly_popup_count', count('first_charge_weekly_popup_count') + 1)
  LocalStore.put('first_charge_last_popup_date', dateText(today))
}
