import { assetUrl } from '../../core/assets'
import { Controller } from '../../core/Controller'
import { isDomesticChannel } from '../../core/device'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { navigateTo } from '../../core/navigation'
import { effect, reactive, untracked } from '../../core/reactive'
import { isFlagOn } from '../../core/remoteFlags'
import { findOrNull } from '../../core/services'
import { settings } from '../../core/settings'
import { tr } from '../../core/translations'
import type { OneClickPageConfig, OneClickResult } from '../../platform/OneClickLogin'
import type { WeChatResponse } from '../../platform/WeChatLogin'
import { showToast } from '../../ui/toast'
import { requestLogin } from '../accountApi'
import { bundledAgreement, bundledPrivacyPolicy } from './agreements'
import { finishLogin } from './finishLogin'
import { showAgreementDialog } from './showAgreementDialog'
import { showForceUpdateDialog } from './showForceUpdateDialog'

const LONGEST_HOLD_MS = 1000

/** Three ways in: one click, WeChat, and a phone number with a code. */
export class LoginController extends Controller {
  readonly agreementAccepted = reactive(false)
  /** The person left the one-click page for another number, and may go back to it. */
  readonly showBackToOneClick = reactive(false)
  /** The one-click page may come at once: until then this one would only flash up. */
  readonly isHeldBack = reactive(false)

  constructor(
    private page: Layer,
    private oneClick = findOrNull('OneClickLogin'),
    private weChat = findOrNull('WeChatLogin'),
  ) {
    super()
    // The server may ask for an update, or take that back, only after this page has opened.
    this.own(effect(() => untracked(isFlagOn('need_force_update') ? this.askToUpdate : this.beginLogin)))
  }

  /** Gives the function that ends it, as `beginLogin` does. */
  private askToUpdate = () => {
    const demand = new AbortController()
    void showForceUpdateDialog(demand.signal)
    return () => demand.abort()
  }

  private beginLogin = () => {
    const { weChat, oneClick } = this
    const stopListening = weChat?.addListener(this.onWeChatResponse)
    if (oneClick) oneClick.onSwitchButtonClick = this.onSwitchToOtherNumber
    void this.requestOneClickLogin()
    return () => {
      stopListening?.()
      oneClick?.dismissAuthView()
    }
  }

  private async requestOneClickLogin() {
    if (!this.oneClick) return
    this.page.onBack = this.oneClick.dismissAuthView
    this.isHeldBack.value = true
    this.later(LONGEST_HOLD_MS, this.show)
    const result = await this.oneClick.requestToken(oneClickPageConfig())
    this.show()
    this.page.onBack = null
    if (!this.isClosed) await this.onOneClickResult(result)
    this.oneClick.dismissAuthView()
  }

  // Any other status: the person left the page, or the carrier refused. They can sign in with WeChat or a code.
  private async onOneClickResult(result: OneClickResult) {
    if (result.status !== 200) return
    const { token = null, process_id: processId, authcode } = result
    const answer = await requestLogin('onkey', { identifier: token, processId, authcode })
    if (!this.isClosed) finishLogin('onkey', answer)
  }

  private show = () => {
    this.isHeldBack.value = false
  }

  private onSwitchToOtherNumber = () => {
    this.showBackToOneClick.value = true
    this.oneClick?.dismissAuthView()
  }

  backToOneClick = () => {
    this.showBackToOneClick.value = false
    this.oneClick?.renewPreGetToken() // the page for a code has ended it
    void this.requestOneClickLogin()
  }

  toggleAgreement = () => {
    this.agreementAccepted.value = !this.agreementAccepted.peek()
  }

  /** False: the agreement is asked for first, and the person has to tap again. */
  private ensureAgreement(): boolean {
    if (!isDomesticChannel() || this.agreementAccepted.peek()) return true
    void showAgreementDialog().then((isAccepted) => {
      this.agreementAccepted.value = isAccepted === true
    })
    return false
  }

  loginWithPhone = () => {
    if (!this.ensureAgreement()) return
    this.oneClick?.dismissAuthView()
    void navigateTo('/phoneNumber')
  }

  loginWithWeChat = async () => {
    if (!this.ensureAgreement() || !this.weChat) return
    this.oneClick?.dismissAuthView()
    try {
      await this.weChat.registerApp(settings.weChatAppId)
    } catch (error) {
      return logError(String(error))
    }
    const isOpened = await this.weChat.sendAuth({ scope: 'snsapi_userinfo', state: 'state' })
    if (!isOpened) showToast(tr('微信登录发起失败'))
  }

  private onWeChatResponse = async (response: WeChatResponse) => {
    if (response.errCode !== 0) return showToast(tr('微信登录失败'))
    const answer = await requestLogin('wechat', { identifier: response.code ?? null })
    if (!this.isClosed) finishLogin('wechat', answer)
  }
}

const oneClickPageConfig = (): OneClickPageConfig => ({
  background: assetUrl('assets/images/login/launch_full_image.png'),
  authText: tr('一键登录'),
  switchText: tr('其他号码登录'),
  askText: tr('请先勾选同意'),
  agree: tr('同意 '),
  and: tr('、'),
  terms: [
    { name: tr('用户协议'), url: import.meta.env.BASE_URL + bundledAgreement() },
    { name: tr('隐私政策'), url: import.meta.env.BASE_URL + bundledPrivacyPolicy() },
  ],
  checkedImage: assetUrl('assets/icons/login_checked.png'),
  uncheckedImage: assetUrl('assets/icons/login_uncheck.png'),
})
