/*
 * Serves the request that closes or opens a user's teen lock, keeping the code itself as the lock.
 */
import { int, text } from '../../src/models/Model'
import { answer, type CloudModule, refuse } from '../server/http'

/** The child lock: the four digits that closed it open it. */
export const teenMode: CloudModule = {
  serve(api, world) {
    api.post('/v1/user/teen_mode', { action_type: int, password: text }, (me, { actionType, password }) => {
      // Expects 32 lower-case hex characters, for opening as well as closing.
      if (!/^[0-9a-f]{32}$/.test(password)) return refuse('密码格式错误')
      if (me.teenLock && me.teenLock !== password) return refuse('密码错误，请重新输入')
      world.people.change(me.id, { teenLock: actionType === 1 ? password : '' })
      return answer()
    })
  },
}
