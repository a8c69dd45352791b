/*
 * Offers customer service, account deletion and, at the foot, logout. Both ways out of the account
 * pass through a confirm dialog first. Logout hangs on the dialog's `onConfirm`, while deletion
 * waits for the dialog's answer and then runs the request, with `logout` as the step for when it
 * is done.
 */
import { navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { whenDone } from '../../net/whenDone'
import { AppButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { Page } from '../../ui/Page'
import { runAction } from '../../ui/runAction'
import { destroyAccount } from '../accountApi'
import { logout } from '../signIn/sessionRoutines'
import { SettingsRow } from './SettingsRow'

const CUSTOMER_SERVICE = '100'

const openCustomerService = () => void navigateTo('/customerService', { arguments: CUSTOMER_SERVICE })

const confirmLogout = () =>
  showConfirmDialog('setting_logout_alert', { title: tr('确定要退出登录吗？'), onConfirm: logout })

// The coloured button keeps the account: the one that deletes it must be looked for.
async function confirmAccountDeletion() {
  // The roles of the buttons are swapped here: `cancelText` carries the deletion, so the answer
  // false is the one that deletes. The strict comparison below matters, because an undefined
  // answer must not count as consent.
  const isKept = await showConfirmDialog('setting_delete_account_alert', {
    title: tr('注销账号'),
    message: tr('注销后30天内未重新登录，我们将销毁您的所有账号数据。'),
    cancelText: tr('注销账号'),
    confirmText: tr('我再想想'),
  })
  // Not while the dialog still stands: the loading overlay would go with it.
  if (isKept === false) void runAction(null, () => whenDone(destroyAccount(), logout), '注销失败')
}

export default plainScreen(() => (
  <Page
    title={tr('其他设置')}
    foot={
      <div class="px-32 pt-12 pb-safe">
        <AppButton class="mb-12 h-48 w-full rounded-24 bg-white/10 text-16" onTap={confirmLogout}>
          {tr('退出登录')}
        </AppButton>
      </div>
    }
  >
    <div class="mx-16 mt-12 rounded-16 bg-white/5 px-16">
      <SettingsRow label={tr('客服中心')} hasArrow onTap={openCustomerService} />
      <SettingsRow label={tr('申请注销')} hasArrow onTap={confirmAccountDeletion} />
    </div>
  </Page>
))
