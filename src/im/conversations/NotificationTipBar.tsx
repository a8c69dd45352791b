import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessageTabController } from './MessageTabController'

/** Offers to turn notifications on. Once closed, it comes back the next day. */
export const NotificationTipBar = ({ tab }: { tab: MessageTabController }) => (
  <aside class="absolute inset-x-0 bottom-0 flex h-60 items-center gap-8 bg-sheet pr-8 pl-20">
    <AppImage source="assets/icons/notification_icon.png" width={20} height={20} />
    <p class="min-w-0 flex-1 text-12 text-white/80">{tr('打开消息通知，不错过他的消息')}</p>
    <AppButton class="h-44 px-8 text-14 whitespace-nowrap text-accent" onTap={tab.allowNotifications}>
      {tr('开启')}
    </AppButton>
    <ImageButton
      class="size-44"
      source="assets/icons/notification_tips_close.png"
      imageSize={20}
      label={tr('关闭')}
      onTap={tab.closeNotificationTips}
    />
  </aside>
)
