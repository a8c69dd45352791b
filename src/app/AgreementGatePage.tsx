/*
 * Draws the page that asks for consent to the privacy policy and the user agreement before the app
 * goes on. Agreeing calls `onAgree`, which the caller supplies; refusing opens a dialog that asks
 * once more, where agreeing ends in the same callback and refusing closes the app.
 */
import { openBundledAgreement, openBundledPrivacyPolicy } from '../account/signIn/agreements'
import { type AppText, tr } from '../core/translations'
import { exitApp } from '../platform/exitApp'
import { AppButton, MainButton } from '../ui/AppButton'
import { showConfirmDialog } from '../ui/layers/showConfirmDialog'
import { AppImage } from '../ui/picture/AppImage'

/**
 * The texts stay untranslated here and pass through `tr` on drawing, so the language is not fixed
 * when the module loads. Each text is the key of its paragraph as well, so no two may be equal.
 */
const POINTS: readonly AppText[] = [
  '1. 为了你能安全地使用 Lumiq，我们将会申请手机设备信息权限以收集移动网络信息和通话状态，用于识别设备进行安全风控。',
  '2. 为了帮助你更好地体验部分产品功能，我们会向你询问所需的相关权限（如：相册、麦克风等），你有权拒绝，开启或撤回授权。',
  '3. 未经你的同意，我们不会从第三方获取、共享或对外提供你的信息。',
  '4. 你可以访问、更正、删除你的个人信息，我们也将提供注销、投诉方式。',
]

/**
 * Only the middle part scrolls: `min-h-0` lets it shrink below the height of its text, which keeps
 * the links and both buttons in view on a low screen. Its `tabIndex` lets the keyboard reach and
 * scroll it.
 */
export const AgreementGatePage = ({ onAgree }: { onAgree: () => void }) => (
  <div class="flex h-full flex-col px-32 pt-safe text-14 leading-[1.57] text-white/80">
    <header class="mt-20 flex items-start justify-between">
      <div>
        <h1 class="text-32 leading-tight font-semibold text-white">{tr('欢迎使用')}</h1>
        <AppImage source="assets/images/pre_main_label.png" height={33} class="mt-8" alt="Lumiq" />
      </div>
      <AppImage source="assets/images/pre_main_corner.png" width={116} height={116} class="-mr-16" />
    </header>
    <div class="scroll-area min-h-0 flex-1 pt-20 pb-24 mask-b-from-[calc(100%-24px)]" tabIndex={0}>
      <p class="mb-20 font-semibold">
        {tr('Lumiq 非常重视您的个人信息和隐私保护，在您探索之前请仔细阅读 Lumiq《隐私政策》和《用户协议》:')}
      </p>
      {POINTS.map((point) => (
        <p key={point} class="mb-12">
          {tr(point)}
        </p>
      ))}
    </div>
    <p class="flex flex-wrap items-center gap-x-4 gap-y-6 [--touch:28px]">
      {tr('查看完整版')}
      <AppButton class="font-semibold text-accent" onTap={openBundledAgreement}>
        {tr('《用户协议》')}
      </AppButton>
      <span class="lang-zh:hidden">{tr('、')}</span>
      <AppButton class="font-semibold text-accent" onTap={openBundledPrivacyPolicy}>
        {tr('《隐私政策》')}
      </AppButton>
    </p>
    <MainButton class="mt-20 w-full" onTap={onAgree}>
      {tr('同意并进入')}
    </MainButton>
    <AppButton class="mt-4 mb-22 h-48 w-full text-16 text-white/60" onTap={() => showDisagreeDialog(onAgree)}>
      {tr('不同意')}
    </AppButton>
  </div>
)

const showDisagreeDialog = (onAgree: () => void) =>
  showConfirmDialog('pre_main_page_disagree', {
    title: tr('用户隐私提示说明'),
    message: (
      <>
        {tr('Lumiq仅将您的信息用于提供服务和改善体验，我们将全力保障您的信息安全和隐私，请在同意后开始使用。')}
        <br />
        {tr('若您不同意本隐私政策，很遗憾我们将无法为您提供完整的产品功能和服务。')}
      </>
    ),
    cancelText: tr('不同意并退出'),
    confirmText: tr('同意'),
    // Wrapped in a function so that the app closes on the tap, not while the options of the dialog
    // are put together.
    onCancel: () => exitApp(tr('Lumiq 已关闭')),
    onConfirm: onAgree,
  })
