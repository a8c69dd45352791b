/*
 * Keeps the rating prompts rare with three stored values: the last day, the week's Monday and its
 * count. Callers ask canShowRatingPrompt() first and record right before showing.
 */
import { dayText, mondayText } from '../../core/dayTexts'
import { LocalStore } from '../../core/LocalStore'

const MOST_A_WEEK = 3

/**
 * A count stored under another Monday is out of date and reads as 0.
 */
const shownThisWeek = () =>
  LocalStore.get('app_review_week_start_date') === mondayText()
    ? (LocalStore.get('app_review_week_show_count') ?? 0)
    : 0

/** Once a day at most, and three times a week. */
export const canShowRatingPrompt = () =>
  LocalStore.get('app_review_last_show_date') !== dayText() && shownThisWeek() < MOST_A_WEEK

export function recordRatingPromptShown() {
  // Must come before the new Monday is stored. After a week with 3 prompts this writes 1; the
  // other way round, the old 3 would pass for this week's and become 4.
  LocalStore.put('app_review_week_show_count', shownThisWeek() + 1)
  LocalStore.put('app_review_week_start_date', mondayText())
  LocalStore.put('app_review_last_show_date', dayText())
}
