/*
 * Shows whether a phone number is bound and the real name certified, both read from the signed-in
 * user's config in `UserStore`. A row whose result is the empty string starts its flow when
 * tapped; any other result makes it a plain display. Each flow is awaited and then followed by a
 * refresh of the user's own info, which nobody waits for.
 */
import { plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { Page } from '../../ui/Page'
import { certifyRealName } from '../certifyRealName'
import { refreshSelfInfo } from '../ownUser'
import { openPhoneBinding } from '../phoneBinding/bindPhone'
import { maskPhoneNumber } from '../signIn/phoneNumber'
import { SettingsRow } from './SettingsRow'

async function openPhoneBindFromSafeSettings() {
  await openPhoneBinding()
  // Runs however the binding ended, also when the person gave up, as long as the promise did not
  // reject.
  void refreshSelfInfo()
}

async function openRealNameCertification() {
  await certifyRealName()
  void refreshSelfInfo()
}

export default plainScreen(() => <SafeSettingsPage />)

function SafeSettingsPage() {
  // Without a config both results pass its null on, so the rows show no text and can't be tapped.
  // With one, a `finishRealname` of 1 reads as certified, and any other value gives '' and opens
  // the row.
  const config = find('UserStore').myConfig.value
  return (
    <Page title={tr('安全设置')}>
      <div class="mx-16 mt-12 rounded-16 bg-white/5 px-16">
        <CheckedRow
          label={tr('手机号')}
          result={config && maskPhoneNumber(config.phoneNumber)}
          onComplete={openPhoneBindFromSafeSettings}
        />
        <CheckedRow
          label={tr('实名认证')}
          result={config && (config.finishRealname === 1 ? tr('已认证') : '')}
          onComplete={openRealNameCertification}
        />
      </div>
    </Page>
  )
}

interface Check {
  label: string
  /** Empty: it is still to be done. Null: nobody knows yet. */
  result: string | null
  onComplete: () => unknown
}

/** Can be tapped only while it is still to be done. */
const CheckedRow = ({ label, result, onComplete }: Check) => (
  <SettingsRow label={label} hasArrow={result === ''} onTap={result === '' ? onComplete : null}>
    <span class={`text-14 ${result ? 'text-[#a9a9ad]' : 'text-accent'}`}>{result === '' ? tr('待完善') : result}</span>
  </SettingsRow>
)
