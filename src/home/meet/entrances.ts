/*
 * Opens the three features and tracks a click for each; the event does not wait for the dialog or
 * page to open, so it counts taps rather than successful openings.
 */
import { navigateTo } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { openDialog } from '../../ui/layers/open'

const fateDialog = () => import('./FateMatchingDialog')

/** Opens the dialog that suggests three people. */
export function openFateMatching() {
  void openDialog('fate_matching_dialog', fateDialog, undefined, { isDismissible: false, barrierOpacity: 0.7 })
  trackEvent('fate_click')
}

export function openHandpicked() {
  void navigateTo('/homeHandpick')
  trackEvent('meet_love_click')
}

export function openKitchen() {
  trackEvent('emoji_kitchen_click')
  void navigateTo('/emojiKitchen')
}
