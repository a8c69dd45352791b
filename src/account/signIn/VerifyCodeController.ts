import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import type { Layer } from '../../core/layers'
import { backToRoute } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { findOrNull } from '../../core/services'
import { isObject } from '../../models/fieldTypes'
import type { ApiResponse } from '../../net/ApiResponse'
import { showLoading } from '../../ui/loading'
import { successOrToast } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { RESEND_AFTER_SECONDS, requestLogin, sendSmsCode } from '../accountApi'
import { bindPhone } from '../phoneBinding/bindPhone'
import { finishLogin } from './finishLogin'

export const CODE_LENGTH = 6

/** What the code is for: to sign in, or to bind the number to the account. */
type VerifyCodeRouteType = 'verify' | 'bind'
export const routeTypeOf = (value: unknown): VerifyCodeRouteType => (value === 'bind' ? 'bind' : 'verify')

/** Has a code sent to the phone at once, and submits it as soon as all digits are typed. */
export class VerifyCodeController extends Controller {
  readonly phoneNumber: string
  readonly routeType: VerifyCodeRouteType
  readonly code = reactive('')
  /** Until another code may be asked for. */
  readonly countdown = this.own(new Countdown())
  private readonly isSent = reactive(false)
  /** No code could be sent: the page must not say that it was. */
  readonly hasFailed = computed(() => !this.isSent.value && this.countdown.seconds.value === 0)
  readonly resend = computed(() => (this.countdown.seconds.value === 0 ? this.sendCode : null))
  private isSubmitting = false

  constructor(page: Layer) {
    super()
    const input = isObject(page.arguments) ? page.arguments : {}
    this.phoneNumber = typeof input.phoneNumber === 'string' ? input.phoneNumber : ''
    this.routeType = routeTypeOf(input.routeType)
    findOrNull('OneClickLogin')?.destroy() // who types a code signs in without it
    void this.sendCode()
  }

  sendCode = async () => {
    const fresh = this.latest('code')
    this.countdown.seconds.value = RESEND_AFTER_SECONDS
    const answer = await sendSmsCode(this.phoneNumber)
    if (!fresh()) return
    if (answer.isSuccess) this.isSent.value = true
    else showToast(answer.errorMessage)
    this.countdown.start(answer.isSuccess ? RESEND_AFTER_SECONDS : 0)
  }

  submit = async () => {
    const code = this.code.peek()
    // The keyboard stays open under the overlay: its "done" must not send the code again.
    if (code.length !== CODE_LENGTH || this.isSubmitting) return
    await (this.routeType === 'bind' ? this.bind(code) : this.login(code))
  }

  private login(code: string) {
    const proof = { identifier: this.phoneNumber, verifyCode: code }
    return this.ask(requestLogin('phone', proof), (answer) => {
      finishLogin('phone', answer)
      if (answer.isSuccess) this.code.value = '' // who comes back from the next page types another one
    })
  }

  private bind(code: string) {
    return this.ask(bindPhone(this.phoneNumber, code), (answer) => {
      if (successOrToast(this, answer, '操作失败')) backToRoute('/safeSetting')
    })
  }

  private async ask<T>(request: Promise<ApiResponse<T>>, finish: (answer: ApiResponse<T>) => void) {
    this.isSubmitting = true
    const answer = await showLoading(() => request, this)
    this.isSubmitting = false
    if (this.isClosed) return
    finish(answer)
    // The page has no button: without this the whole code would have to be typed again.
    void answer.later?.(this.signal).then((late) => late.status !== 'cancelled' && finish(late))
  }
}
