import { Controller } from '../core/Controller'
import type { Layer } from '../core/layers'
import { computed, reactive } from '../core/reactive'
import { findOrNull } from '../core/services'
import { isObject } from '../models/kinds'
import { showLoading } from '../ui/loading'
import { showToast } from '../ui/toast'
import { requestLogin, sendSmsCode } from './accountApi'
import { finishLogin } from './loginOutcome'

export const CODE_LENGTH = 6
const RESEND_AFTER_MS = 60_000

/** What the code is for: to sign in, or to bind the number to the account. */
export type VerifyCodeRouteType = 'verify' | 'bind'
export const routeTypeOf = (value: unknown): VerifyCodeRouteType => (value === 'bind' ? 'bind' : 'verify')

/** Asks for a code at once, and sends it off as soon as it is whole. */
export class VerifyCodeController extends Controller {
  readonly phoneNumber: string
  readonly routeType: VerifyCodeRouteType
  readonly code = reactive('')
  /** Seconds until another code may be asked for. */
  readonly countdown = reactive(RESEND_AFTER_MS / 1000)
  readonly resend = computed(() => (this.countdown.value === 0 ? this.sendCode : null))
  private resendFrom = 0

  constructor(page: Layer) {
    super()
    const input = isObject(page.arguments) ? page.arguments : {}
    this.phoneNumber = typeof input.phoneNumber === 'string' ? input.phoneNumber : ''
    this.routeType = routeTypeOf(input.routeType)
    findOrNull('OneClickLogin')?.destroy() // who types a code has chosen another way
    void this.sendCode()
  }

  sendCode = async () => {
    const fresh = this.latest('code')
    this.countdown.value = RESEND_AFTER_MS / 1000
    const answer = await sendSmsCode(this.phoneNumber)
    if (!fresh()) return
    if (answer.isSuccess) {
      this.resendFrom = Date.now() + RESEND_AFTER_MS
      this.tick()
    } else {
      showToast(answer.errorMessage)
      this.countdown.value = 0
    }
  }

  // By the clock: in a hidden tab the ticks come late.
  private tick = () => {
    this.countdown.value = Math.max(0, Math.ceil((this.resendFrom - Date.now()) / 1000))
    if (this.countdown.peek() > 0) this.later(1000, this.tick)
  }

  submit = async () => {
    const code = this.code.peek()
    if (code.length !== CODE_LENGTH) return
    const answer = await showLoading(() => requestLogin('phone', { identifier: this.phoneNumber, verifyCode: code }))
    if (!this.isClosed) finishLogin('phone', answer)
  }
}
