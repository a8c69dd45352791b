/*
 * Holds what is typed in the phone binding dialog and offers its two actions as computed values,
 * which are a function when a tap may act and null when it may not. Asking for a code starts the
 * countdown that blocks asking again. Binding sends both fields and closes the dialog with true,
 * which tells the opener that it may go on.
 */
import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { whenDone } from '../../net/whenDone'
import { showToast } from '../../ui/toast'
import { RESEND_AFTER_SECONDS, sendSmsCode } from '../accountApi'
import { phoneDigits } from '../signIn/phoneNumber'
import { bindPhone } from './bindPhone'

export class PhoneBindController extends Controller {
  readonly phoneField = reactive('')
  readonly codeField = reactive('')
  /** Until another code may be asked for. */
  readonly countdown = this.own(new Countdown())
  private readonly phone = computed(() => phoneDigits(this.phoneField.value))
  private readonly code = computed(() => this.codeField.value.trim())
  private readonly isSending = reactive(false)
  private readonly isBinding = reactive(false)

  /**
   * An empty number does not make this null: the tap goes through, and requestCode answers it with
   * a toast.
   */
  readonly sendCode = computed(() =>
    this.isSending.value || this.countdown.seconds.value > 0 ? null : this.requestCode,
  )
  readonly submit = computed(() => (this.phone.value && this.code.value && !this.isBinding.value ? this.bind : null))

  constructor(private dialog: Layer<undefined, true>) {
    super()
  }

  close = () => this.dialog.close()

  private requestCode = async () => {
    const phone = this.phone.peek()
    if (!phone) return showToast(tr('请先输入手机号'))
    this.isSending.value = true
    const answer = await sendSmsCode(phone)
    // The dialog may have been closed during the request; then neither a countdown nor a toast is
    // wanted.
    if (this.isClosed) return
    this.isSending.value = false
    // After a refusal the countdown stays at zero, so another code can be asked for at once.
    if (answer.isSuccess) this.countdown.start(RESEND_AFTER_SECONDS)
    showToast(answer.isSuccess ? tr('验证码已发送') : answer.errorMessage)
  }

  private bind = async () => {
    this.isBinding.value = true
    const answer = await whenDone(bindPhone(this.phone.peek(), this.code.peek()), () => this.dialog.close(true))
    this.isBinding.value = false
    if (!answer.isSuccess) showToast(answer.errorMessage)
  }
}
