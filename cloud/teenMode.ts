import { answer, refuse, type Subject, signedIn } from './http'

/** A child's lock: who set four digits opens it with the same ones. */
export const teenMode: Subject = {
  serve(api, world) {
    api.post('/v1/user/teen_mode', signedIn(world), (c) => {
      const me = c.get('me')
      const { action_type, password } = c.get('body')
      if (!/^[0-9a-f]{32}$/.test(password)) return refuse('密码格式错误')
      if (me.teenLock && me.teenLock !== password) return refuse('密码错误，请重新输入')
      me.teenLock = action_type === 1 ? password : ''
      return answer()
    })
  },
}
