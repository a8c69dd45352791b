import { fetchSelfInfo } from '../../account/accountApi'
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { type Actions, actionWithAnswer, TAG } from './action'

/** Tells the server, for its statistics, that a web page asked. */
const FROM_WEB_PAGE = 3

/** Tells a page who is signed in, so that nobody has to sign in there again. */
export const userActions: Actions = {
  async getUserInfo({ call }) {
    try {
      const { data } = await fetchSelfInfo(FROM_WEB_PAGE)
      if (data) call('onGetUserInfoSuccess', data)
      else call('onGetUserInfoError', '用户信息不存在')
    } catch (error) {
      logError(`获取用户信息失败: ${error}`, TAG)
      call('onGetUserInfoError', '获取用户信息失败')
    }
  },

  getUserToken: actionWithAnswer({
    callback: 'onGetUserTokenResponse',
    whenMissing: '获取用户Token请求参数不完整',
    run() {
      const token = find('UserStore').token.peek()
      return token ? { success: true, data: token } : { success: false, message: '用户Token不存在' }
    },
    whenFailed: { log: '获取用户Token失败', answer: () => ({ success: false, message: '获取用户Token失败' }) },
  }),
}
