/*
 * Shows a dialog with a picture, a short text and a button that leads to the system's question
 * about notifications. Both the close button and the main button end it through `onClose`.
 */
import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'
import { showDialog } from '../ui/layers/open'
import { WithClose } from '../ui/layers/WithClose'
import { AppImage } from '../ui/picture/AppImage'
import { requestPermission } from '../ui/requestPermission'

/** Asks the person to allow notifications. */
export const showNotificationTipsDialog = () =>
  showDialog('center_notification_tips', (dialog) => <NotificationTipsView onClose={dialog.close} />, {
    isDismissible: false,
    barrierOpacity: 0.7,
  })

function NotificationTipsView({ onClose }: { onClose: () => void }) {
  const allow = () => {
    // The dialog goes before the question comes. Nothing here waits for the answer or depends on
    // it.
    onClose()
    void requestPermission('notification')
  }
  // The picture is taken out of the flow and `justify-end` moves the text to the bottom. The text
  // block is `relative` so that it is painted over the picture, not under it.
  return (
    <WithClose class="pt-60" icon="assets/icons/notification_tips_close.png" onClose={onClose}>
      <section class="relative flex h-scaled-345 w-scaled-303 flex-col justify-end overflow-hidden rounded-20 bg-white text-center">
        <AppImage source="assets/images/notification_alert_content.png" class="absolute inset-x-0 top-0 w-full" />
        <div class="relative flex flex-col items-center px-20 py-24">
          <h2 class="text-18 font-bold text-page">{tr('开启推送通知')}</h2>
          <p class="mt-10 text-14 text-muted">{tr('不错过他的消息，第一时间查看～')}</p>
          <AppButton class="mt-20 h-40 w-183 rounded-16 bg-accent text-16 font-semibold text-white" onTap={allow}>
            {tr('去开启')}
          </AppButton>
        </div>
      </section>
    </WithClose>
  )
}
