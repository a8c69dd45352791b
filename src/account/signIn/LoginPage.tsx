/*
 * Draws the login page on top of a `LoginController`, which holds all state and does the work of
 * each tap. The phone button is there for everybody, WeChat and the agreement checkbox only on a
 * domestic channel. The buttons hide while the one-click page may still come, and a back button
 * appears once the person has left that page for another number.
 */
import { isDomesticChannel } from '../../core/device'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { BackButton } from '../../ui/AppNavBar'
import { Logo } from '../../ui/Logo'
import { AppImage } from '../../ui/picture/AppImage'
import { openPrivacyPolicy, openUserAgreement } from './agreements'
import { LoginController } from './LoginController'

export default screen(
  (page: Layer) => new LoginController(page),
  (login) => <LoginPage login={login} />,
)

/**
 * `invisible` keeps the place of the buttons and blocks taps, so nothing jumps when they appear.
 * The logo stays in sight meanwhile.
 */
const LoginPage = ({ login }: { login: LoginController }) => (
  <div class="relative flex h-full flex-col justify-end">
    <Logo />
    <div class={`relative flex flex-col gap-20 px-32 pb-safe ${login.isHeldBack.value ? 'invisible' : ''}`}>
      <AppButton class="h-56 w-full rounded-20 bg-accent text-16 font-semibold" onTap={login.loginWithPhone}>
        {tr('手机号登录')}
      </AppButton>
      {isDomesticChannel() && (
        <ImageButton
          source="assets/icons/login_wechat_icon.png"
          label={tr('微信登录')}
          class="mx-auto"
          imageSize={56}
          onTap={login.loginWithWeChat}
        />
      )}
      <AgreementLine login={login} />
    </div>
    {login.showBackToOneClick.value && (
      <div class="absolute top-0 left-6 pt-safe">
        <BackButton onTap={login.backToOneClick} />
      </div>
    )}
  </div>
)

/**
 * Outside the domestic channel the words stand without a checkbox, which fits the controller:
 * there `ensureAgreement` lets everybody pass. The two documents are buttons beside the checkbox
 * and not inside it, so that opening one does not tick the box.
 */
function AgreementLine({ login }: { login: LoginController }) {
  const isAccepted = login.agreementAccepted.value
  return (
    <div class="mb-12 flex min-h-32 flex-wrap items-center justify-center gap-x-4 gap-y-2 text-12 text-white/50 [--touch:28px]">
      {isDomesticChannel() ? (
        <button
          type="button"
          class="flex h-32 items-center gap-4"
          role="checkbox"
          aria-checked={isAccepted}
          onClick={login.toggleAgreement}
        >
          <AppImage
            source={isAccepted ? 'assets/icons/login_checked.png' : 'assets/icons/login_uncheck.png'}
            width={16}
            height={16}
          />
          {tr('阅读并同意')}
        </button>
      ) : (
        tr('阅读并同意')
      )}
      <AppButton class="font-semibold text-white/80" onTap={openUserAgreement}>
        {tr('《用户协议》')}
      </AppButton>
      <span class="lang-zh:hidden">{tr('、')}</span>
      <AppButton class="font-semibold text-white/80" onTap={openPrivacyPolicy}>
        {tr('《隐私政策》')}
      </AppButton>
    </div>
  )
}
