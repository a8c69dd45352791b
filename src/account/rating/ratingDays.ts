import { formatEpochMillis } from '../../core/formatEpochMillis'
import { LocalStore } from '../../core/LocalStore'
import { today } from '../../platform/serverClock'

const MOST_A_WEEK = 3

const dayOf = (time: number) => formatEpochMillis(time, 'yyyy-MM-dd')

function mondayOf(time: number): string {
  const day = new Date(time)
  return dayOf(day.setDate(day.getDate() - ((day.getDay() + 6) % 7)))
}

const shownThisWeek = () =>
  LocalStore.get('app_review_week_start_date') === mondayOf(today())
    ? (LocalStore.get('app_review_week_show_count') ?? 0)
    : 0

/** Once a day at most, and three times a week. */
export const canShowRatingPrompt = () =>
  LocalStore.get('app_review_last_show_date') !== dayOf(today()) && shownThisWeek() < MOST_A_WEEK

export function recordRatingPromptShown() {
  LocalStore.put('app_review_week_show_count', shownThisWeek() + 1)
  LocalStore.put('app_review_week_start_date', mondayOf(today()))
  LocalStore.put('app_review_last_show_date', dayOf(today()))
}
