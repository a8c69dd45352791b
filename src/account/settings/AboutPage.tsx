/*
 * Shows the app's logo and version, and rows that lead to the agreements, the community rules and
 * the address for reports. It is a plain screen without a controller: the rows call functions
 * directly, and what varies is read from the device, the settings and the user store.
 */
import { deviceConstants } from '../../core/device'
import { navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { settings } from '../../core/settings'
import { tr } from '../../core/translations'
import { copyText } from '../../ui/copyText'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { openPrivacyPolicy, openUserAgreement } from '../signIn/agreements'
import { SettingsRow } from './SettingsRow'

/**
 * Shows the same address that the row displays, but without the invisible break added there, so
 * the copied text is exact.
 */
const showReportByEmailDialog = () =>
  showConfirmDialog('report_to_email_dialog', {
    title: tr('投诉举报'),
    message: `${tr('邮箱地址：')}${settings.supportEmail}`,
    confirmText: tr('复制邮箱'),
    // `void` drops the result of the copying, so the handler hands nothing back to the dialog.
    onConfirm: () => void copyText(settings.supportEmail),
  })

/** Left out where the server names no page with the rules. */
function CommunityRulesRow() {
  // Also undefined while the config has not been loaded. Reading `.value` here, in a component of
  // its own, lets the row appear later without the page around it having to ask for the config.
  const url = find('UserStore').mineConfig.value?.communityRuleUrl
  // Created before the check below, but used only in the row that needs a url, so the web page is
  // not opened without one.
  const open = () => navigateTo('/web', { arguments: { url, show_app_nav_bar: true } })
  return url ? <SettingsRow label={tr('社区公约')} hasArrow onTap={open} /> : null
}

/** Lets a long address break behind its "@". */
const breakable = (address: string) => address.replace('@', '@\u200b')

/**
 * The version falls back to a fixed text when there are no device constants. The address sits in a
 * `min-w-0` span so that it can shrink and wrap beside its label.
 */
export default plainScreen(() => (
  <Page title={tr('关于')}>
    <div class="mt-60 mb-40 flex flex-col items-center gap-16 text-16">
      <div class="rounded-18 border-2 border-[#404047]">
        <AppImage source="assets/icons/logo.png" width={80} height={80} class="rounded-16" />
      </div>
      Lumiq
    </div>
    <div class="mx-16 rounded-16 bg-white/5 px-16">
      <SettingsRow label={tr('当前版本')}>
        <span class="text-14 text-muted">{deviceConstants()?.appVersion ?? '1.0.0'}</span>
      </SettingsRow>
      <SettingsRow label={tr('用户协议')} hasArrow onTap={openUserAgreement} />
      <SettingsRow label={tr('隐私政策')} hasArrow onTap={openPrivacyPolicy} />
      <CommunityRulesRow />
      <SettingsRow label={tr('投诉举报')} hasArrow onTap={showReportByEmailDialog}>
        <span class="min-w-0 text-end text-14 text-muted">{breakable(settings.supportEmail)}</span>
      </SettingsRow>
    </div>
  </Page>
))
