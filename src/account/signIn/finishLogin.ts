import { logError } from '../../core/log'
import { clearStackTo } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { isObject } from '../../models/fieldTypes'
import type { UserTokenModel } from '../../models/session'
import type { ApiResponse } from '../../net/ApiResponse'
import { showToast } from '../../ui/toast'
import type { LoginTypeName } from '../accountApi'
import { startRegistration } from './registration'
import { runPostLoginTasks } from './sessionRoutines'
import { showBanNotice } from './showBanNotice'

const BANNED = 6050

/** Handles the answer to any login request: goes on to the main page or to registration, or says what failed. */
export function finishLogin(type: LoginTypeName, answer: ApiResponse<UserTokenModel>) {
  const { data: token } = answer
  // Without both, registration would begin and the server would refuse it.
  if (token?.accessToken && token.userId) handleLoginSuccess(token, type)
  else showLoginFailure(answer, type)
}

function handleLoginSuccess(token: UserTokenModel, type: LoginTypeName) {
  find('UserStore').setToken(token)
  if (!token.finishFillInfo) return startRegistration(type)
  void runPostLoginTasks(type)
  void clearStackTo('/main')
}

function showLoginFailure(answer: ApiResponse<UserTokenModel>, type: LoginTypeName) {
  const failed = tr('登录失败')
  // Whoever got no answer is not in, for certain: they can try again with the same code.
  if (answer.status === 'timeout') showToast(tr('网络连接失败，请检查网络设置'))
  else if (type === 'phone') {
    logError(answer.errorMessage)
    showToast(answer.errorMessage ? `${failed}: ${answer.errorMessage}` : failed)
  } else {
    showToast(answer.message || failed)
  }
  if (answer.code === BANNED) showBan(answer.rawData)
}

function showBan(body: unknown) {
  const extra = isObject(body) ? body.extra : null
  if (!isObject(extra) || !Number.isInteger(extra.ban_time) || typeof extra.email !== 'string') {
    return logError('the notice of a ban cannot be read', 'login')
  }
  void showBanNotice(extra.email, extra.ban_time as number)
}
