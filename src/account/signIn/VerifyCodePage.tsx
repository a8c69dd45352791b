/*
 * Takes the code that was sent to the phone. The controller sends one as soon as it is created,
 * and the boxes call its `submit` when they are full, so there is no button for that. Beside the
 * number stands either the countdown or the button for another code.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { CodeBoxes } from '../../ui/input/CodeBoxes'
import { Page } from '../../ui/Page'
import { CODE_LENGTH, VerifyCodeController } from './VerifyCodeController'

export default screen(
  (page: Layer) => new VerifyCodeController(page),
  (verify) => <VerifyCodePage verify={verify} />,
)

const VerifyCodePage = ({ verify }: { verify: VerifyCodeController }) => (
  <Page>
    <div class="px-32 pt-24">
      <h2 class="text-32 font-semibold">{tr('请输入验证码')}</h2>
      <p class="mt-12 mb-32 flex items-center gap-12 font-number text-14 text-white/60">
        {verify.hasFailed.value ? tr('未能发送至手机') : tr('已发送至手机')} {verify.phoneNumber}
        <Resend verify={verify} />
      </p>
      <CodeBoxes code={verify.code} length={CODE_LENGTH} label={tr('请输入验证码')} onComplete={verify.submit} />
    </div>
  </Page>
)

function Resend({ verify }: { verify: VerifyCodeController }) {
  const resend = verify.resend.value
  // `resend` is null as long as the count is not zero, which includes the time when a request is
  // still under way.
  if (!resend) return <span class="text-white">{verify.countdown.seconds}s</span>
  return (
    <AppButton class="text-accent" onTap={resend}>
      {tr('重新发送')}
    </AppButton>
  )
}
