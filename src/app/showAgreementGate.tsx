import { LocalStore } from '../core/LocalStore'
import { OneShot } from '../core/OneShot'
import { showPage } from '../ui/layers/open'
import { AgreementGatePage } from './AgreementGatePage'

/** Shows the privacy terms before anything that collects data begins. Settles once the person agrees. */
export async function showAgreementGate(): Promise<void> {
  const agreed = new OneShot()
  const agreeToStoreRule = () => {
    LocalStore.put('agree_android_store_rule', true)
    agreed.complete()
  }
  void showPage('agreement_gate', () => <AgreementGatePage onAgree={agreeToStoreRule} />, { transition: 'none' })
  await agreed.done
}
