/*
 * Walks one account through WeChat login, phone binding and phone login, and compares the user ids
 * at both ends. The three bind attempts build on each other: two refusals must leave the account
 * unbound, or the last could not succeed.
 */
import { expect, test } from 'vitest'
import { requestLogin } from '../src/account/accountApi'
import { AppRequest } from '../src/net/AppRequest'
import { startTestCloud } from '../testing/startTestCloud'
import { EVERYONES_CODE } from './account'

test('a number bound to a WeChat account leads to it from then on; a taken one is refused', async () => {
  const { signIn, user, world } = await startTestCloud()
  const other = await signIn()
  world.step(() => world.vouchers.put('ticket', ['weChat', 'wx9']))
  user.setToken((await requestLogin('wechat', { identifier: 'ticket' })).data!)
  const { userId } = user
  const bind = async (phone: string, code = EVERYONES_CODE) => {
    const data = { country_code: '86', phone_number: phone, verify_code: code }
    return (await AppRequest.post('/api/v1/user/phone/bind', { data })).failure?.message ?? 'bound'
  }
  // The code is right here, so the refusal can only come from the number, which belongs to other.
  expect(await bind(other.phone)).toBe('该手机号已被其他账号绑定')
  expect(await bind('13700000001', '000000')).toBe('验证码错误')
  expect(await bind('13700000001')).toBe('bound')
  // The same id shows that binding extended the WeChat account: a second account would have an id
  // of its own.
  const login = await requestLogin('phone', { identifier: '13700000001', verifyCode: EVERYONES_CODE })
  expect(login.data!.userId).toBe(userId)
})
