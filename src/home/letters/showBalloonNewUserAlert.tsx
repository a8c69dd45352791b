/*
 * Records that the newcomer alert was shown, then opens it with a single button.
 */
import { LocalStore } from '../../core/LocalStore'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { AppImage } from '../../ui/picture/AppImage'

/** Asks to be kind to a writer who is new here. */
export function showBalloonNewUserAlert() {
  trackEvent('hot_balloon_new_user_show')
  // Stored before the dialog opens, whichever way it is closed. The flag is not read here, so each
  // call shows the alert.
  LocalStore.put('shown_balloon_new_user_alert', true)
  void showConfirmDialog('balloon_new_user_alert', {
    title: <AppImage class="mx-auto" source="assets/icons/tag_noob.png" width={33} height={33} />,
    message: tr('对方是新注册的新用户，还请友善回复多多关照哦~'),
    singleButtonText: tr('好哒，我会多多关照'),
  })
}
