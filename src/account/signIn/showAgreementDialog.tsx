import { tr } from '../../core/translations'
import { AppButton, MainButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { openPrivacyPolicy, openUserAgreement } from './agreements'

/** True: the person agrees and goes on. */
export const showAgreementDialog = () =>
  showDialog<boolean>(
    'user_agreement_accepted_dialog',
    (dialog) => (
      <section class="flex w-scaled-312 flex-col items-center rounded-28 bg-sheet px-24 pt-40 pb-14">
        <h2 class="text-center text-16 font-semibold">{tr('用户协议及隐私保护')}</h2>
        <div class="mt-30 mb-16 w-full text-14 leading-tight">
          <p class="text-[#babbc2]">{tr('我已阅读并同意')}</p>
          <p class="mt-10 flex lang-zh:mt-2 flex-wrap gap-y-10 font-semibold [--touch:28px]">
            <AppButton onTap={openUserAgreement}>{tr('《用户协议》')}</AppButton>
            <span class="whitespace-pre">{tr('、')}</span>
            <AppButton onTap={openPrivacyPolicy}>{tr('《隐私政策》')}</AppButton>
          </p>
        </div>
        <MainButton class="w-scaled-252" onTap={() => dialog.close(true)}>
          {tr('同意并继续使用')}
        </MainButton>
        <AppButton class="mt-6 h-48 w-scaled-160 text-16 font-medium text-muted" onTap={() => dialog.close(false)}>
          {tr('暂不')}
        </AppButton>
      </section>
    ),
    { isDismissible: false },
  )
