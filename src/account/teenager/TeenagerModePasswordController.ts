import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { whenDone } from '../../net/whenDone'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { setTeenMode } from './teenagerApi'
import { lockApp, unlockApp } from './teenMode'

export const PASSWORD_LENGTH = 4

/** To choose a password, to repeat it, and to switch the lock off with it. */
export type TeenagerPasswordPageKind = 'create' | 'confirm' | 'close'

const KINDS: Readonly<Record<string, TeenagerPasswordPageKind>> = {
  '/teenagerModeSetPwd': 'create',
  '/teenagerModeConfirm': 'confirm',
  '/teenagerModeClose': 'close',
}

/** One page for three steps: choosing, repeating and entering the password of the child lock. */
export class TeenagerModePasswordController extends Controller {
  readonly kind = KINDS[this.page.path]!
  readonly password = reactive('')
  private isSending = false

  constructor(private page: Layer) {
    super()
  }

  submitIfComplete = async () => {
    const password = this.password.peek()
    if (password.length !== PASSWORD_LENGTH || this.isSending) return
    if (this.kind === 'create') void navigateTo('/teenagerModeConfirm', { arguments: password })
    else if (this.kind === 'close') await this.switchLock(false, password)
    else if (password === this.page.arguments) await this.switchLock(true, password)
    else this.startAgain(tr('两次输入的密码不一致'))
  }

  private startAgain(reason: string) {
    this.password.value = ''
    showToast(reason)
  }

  // The answer counts even if the person has left the page: the server has switched the lock.
  private async switchLock(isOn: boolean, password: string) {
    this.isSending = true
    const request = () =>
      whenDone(setTeenMode(isOn, password), () => {
        find('UserStore').myConfig.change({ teenMode: isOn ? 1 : 0 })
        void (isOn ? lockApp() : unlockApp())
      })
    const answer = await showLoading(request)
    this.isSending = false
    if (answer.isSuccess) return
    if (isOn) showToast(answer.errorMessage)
    else this.startAgain(answer.errorMessage)
  }
}
