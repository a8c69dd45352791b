/*
 * Draws the dialog for binding a phone number and leaves the decisions to its controller. The
 * fields write straight into the controller's signals, and its computed values come back as the
 * taps of the two buttons. The default export joins the controller and the view, and is loaded
 * when the dialog is opened.
 */
import type { ComponentChildren } from 'preact'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { WithClose } from '../../ui/layers/WithClose'
import { groupPhoneNumber } from '../signIn/phoneNumber'
import { PhoneBindController } from './PhoneBindController'

/**
 * The controller gets the layer itself, because it closes the dialog with a result.
 */
export default screen(
  (dialog: Layer<undefined, true>) => new PhoneBindController(dialog),
  (binding) => <PhoneBindDialog binding={binding} />,
)

const FIELD = 'h-full flex-1 font-number text-14 placeholder:text-white/38'

/**
 * The country code is only drawn beside the field and is no part of its text. The number is
 * grouped for reading, 15900001234 as 159 0000 1234, and the controller passes it through
 * phoneDigits before it uses it.
 */
const PhoneBindDialog = ({ binding }: { binding: PhoneBindController }) => (
  <WithClose class="max-h-full" icon="assets/images/personal/phone_bind_close_icon.png" onClose={binding.close}>
    <section class="scroll-area min-h-0 w-scaled-312 rounded-24 bg-sheet p-24">
      <h2 class="text-center text-16 font-semibold">{tr('绑定电话号码')}</h2>
      <p class="mt-16 mb-20 text-14 leading-[1.3] text-white/70">
        {tr('应国家法律法规要求，进行该操作需绑定手机号，保障账号安全，防止账号被非法盗用及违规使用。')}
      </p>
      <Row>
        <span class="font-number text-14 font-semibold">+86</span>
        <span class="h-20 w-px bg-white/24" />
        <TextField
          value={binding.phoneField}
          shape={groupPhoneNumber}
          placeholder={tr('请输入手机号')}
          inputMode="tel"
          class={FIELD}
        />
      </Row>
      <Row>
        <TextField value={binding.codeField} placeholder={tr('请输入验证码')} inputMode="numeric" class={FIELD} />
        <SendButton binding={binding} />
      </Row>
      <SubmitButton binding={binding} />
    </section>
  </WithClose>
)

const Row = ({ children }: { children: ComponentChildren }) => (
  <div class="mb-12 flex h-48 items-center gap-12 rounded-24 bg-white/10 px-16">{children}</div>
)

/**
 * Label and tap follow different values: at 42 seconds the label ends in 42s, while during the
 * request itself the countdown is still 0, so the first label stays although the tap is already
 * null.
 */
function SendButton({ binding }: { binding: PhoneBindController }) {
  const { seconds } = binding.countdown
  const send = binding.sendCode.value
  return (
    <AppButton class="h-full text-13 text-white disabled:text-white/70" onTap={send}>
      {seconds.value === 0 ? (
        tr('获取验证码')
      ) : (
        <>
          {tr('再次发送')}
          {seconds}s
        </>
      )}
    </AppButton>
  )
}

const SubmitButton = ({ binding }: { binding: PhoneBindController }) => (
  <AppButton
    class="mt-20 h-48 w-full rounded-24 bg-accent text-16 font-medium disabled:opacity-50"
    onTap={binding.submit.value}
  >
    {tr('开启派对')}
  </AppButton>
)
