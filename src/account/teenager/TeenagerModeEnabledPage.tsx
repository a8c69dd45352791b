/*
 * Shows what a locked account gets instead of the app, and offers two ways on: signing out, or the
 * page that asks for the password. It keeps no state and does not look at the lock itself; the
 * route guards and `teenMode.ts` bring it up and take it away.
 */
import { navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton, MainButton } from '../../ui/AppButton'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { logout } from '../signIn/sessionRoutines'

/** Opens in place of every other page while the child lock is on. */
export default plainScreen(() => <TeenagerModeEnabledPage />)

/**
 * There is no back button, as a main page may lie underneath. Signing out does not lift the lock,
 * since the device remembers it by user id.
 */
const TeenagerModeEnabledPage = () => (
  <Page
    showBack={false}
    isText
    actions={
      <AppButton class="h-40 px-6 text-14 text-muted" onTap={logout}>
        {tr('退出登录')}
      </AppButton>
    }
    foot={
      <div class="flex justify-center pt-12 pb-safe">
        <MainButton class="w-scaled-335 rounded-16!" onTap={() => navigateTo('/teenagerModeClose')}>
          {tr('关闭青少年模式')}
        </MainButton>
      </div>
    }
  >
    <div class="flex flex-col items-center px-32 pt-24 text-14 leading-snug">
      <h2 class="text-32 font-semibold">{tr('青少年模式已开启')}</h2>
      <AppImage source="assets/images/teenager_mode_img.png" width={159} height={128} class="my-32" />
      <dl class="w-full">
        <dt class="mb-8 font-semibold">{tr('模式限制')}</dt>
        <dd class="mb-24">{tr('青少年模式开启后，无法使用所有功能。')}</dd>
        <dt class="mb-8 font-semibold">{tr('使用方法')}</dt>
        <dd>
          {tr(
            '开启青少年模式需要设置独立4位密码，请您牢记密码，输入密码后即可关闭青少年模式；如果您忘记密码可通过身份验证进行重置。',
          )}
        </dd>
      </dl>
    </div>
  </Page>
)
