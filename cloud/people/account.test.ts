/*
 * Checks accounts from the outside: the app's own client functions call a cloud started for the
 * test, and `world` shows what the server has kept. Each test starts its own cloud, so no accounts
 * or codes carry over. Deadlines are tested by turning the clock forward or storing a time that
 * has passed, not by waiting.
 */
import { expect, test } from 'vitest'
import { destroyAccount, fetchUserDetail, requestLogin, sendSmsCode } from '../../src/account/accountApi'
import { AppRequest } from '../../src/net/AppRequest'
import { UserStatus } from '../../src/net/reportUserStatus'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { putBond, unionIdOf } from '../intimacy/bonds'
import { turnForward } from '../residents/clock'
import { DAY_MS } from '../time'
import { EVERYONES_CODE } from './account'

test('a number bound to a WeChat account leads to it from then on; a taken one is refused', async () => {
  const { signIn, user, world } = await startTestCloud()
  const other = await signIn()
  // Puts in the voucher that the next line trades for a sign-in, which creates the account 'wx9'.
  world.step(() => world.vouchers.put('ticket', ['weChat', 'wx9']))
  user.setToken((await requestLogin('wechat', { identifier: 'ticket' })).data!)
  const { userId } = user
  const bind = async (phone: string, code = EVERYONES_CODE) => {
    const data = { country_code: '86', phone_number: phone, verify_code: code }
    return (await AppRequest.post('/api/v1/user/phone/bind', { data })).errorMessage || 'bound'
  }
  // Both refusals must leave the account without a number, or the third call would be refused for
  // having one already.
  expect(await bind(other.phone)).toBe('该手机号已被其他账号绑定')
  expect(await bind('13700000001', '000000')).toBe('验证码错误')
  expect(await bind('13700000001')).toBe('bound')
  // The number now leads to the existing person; without the link, this login would create a new
  // one.
  const login = await requestLogin('phone', { identifier: '13700000001', verifyCode: EVERYONES_CODE })
  expect(login.data!.userId).toBe(userId)
})

test('a code counts once, also when the answer to it was lost, and only while it is fresh', async () => {
  const { lose, world } = await startTestCloud()
  const phone = '13700000001'
  const newCode = async () => {
    await sendSmsCode(phone)
    return world.smsCodes.get(phone)!.code
  }
  const signIn = (verifyCode: string) => requestLogin('phone', { identifier: phone, verifyCode })
  const code = await newCode()
  const mend = lose('/api/v1/user/login')
  const signedIn = signIn(code)
  // The code disappears once the server has handled the login, so `mend` comes after that. The
  // pending sign-in must still succeed, while a new one with the same code finds no entry and is
  // refused.
  await expect.poll(() => world.smsCodes.get(phone)).toBeUndefined()
  mend()
  expect((await signedIn).isSuccess).toBe(true)
  expect((await signIn(code)).errorMessage).toBe('验证码错误')

  const late = await newCode()
  // Keeps the right code but moves its end one millisecond into the past, so the refusal is about
  // age and not about a wrong code.
  world.step(() => world.smsCodes.put(phone, { code: late, until: Date.now() - 1 }))
  expect((await signIn(late)).errorMessage).toBe('验证码已过期，请重新获取')
})

test('a deleted account keeps its relations for a month, and shows nothing of itself meanwhile', async () => {
  const { signIn, world } = await startTestCloud()
  const [friend, one, other] = [await signIn(), await signIn(), await signIn()]
  const bondWith = (id: number) => world.bonds.get(unionIdOf(friend.id, id))!.state
  for (const { id } of [one, other]) {
    const bond = { unionId: unionIdOf(friend.id, id), typeId: 2, pair: [friend.id, id] as const, since: 1 }
    world.step(() => putBond(world, { ...bond, state: 'bound', blessing: 0, propId: 2, letter: null }))
    // `destroyAccount` deletes whoever is signed in, so each of the two has to sign in first.
    await signIn(world.people.get(id))
    await destroyAccount()
  }
  await signIn(friend)
  expect((await fetchUserDetail(one.id)).errorMessage).toBe('对方账号不存在')
  // One account comes back on day 29 and the other doesn't. On day 31 both deletions have fallen
  // due, but the return has cleared the first one's mark, so only the other bond is 'apart'.
  turnForward(world, 29 * DAY_MS)
  await signIn(one)
  turnForward(world, 2 * DAY_MS)
  expect([bondWith(one.id), bondWith(other.id)]).toEqual(['bound', 'apart'])
  expect((await fetchUserDetail(one.id)).isSuccess).toBe(true)
})

test('who puts one device away is still here on another, until that is closed too', async () => {
  const { signIn, user, world, origin } = await startTestCloud()
  const me = await signIn()
  // A function, so that each call looks the person up anew and `expect.poll` can repeat it.
  const here = () => world.people.get(me.id)!.isOnline
  const open = async (device: string) => {
    const opened = openTestConnection({ url: origin, userId: me.id, token: user.accessToken!, device })
    await opened.isConnected()
    return opened.connection
  }
  const putAway = (action: number) => AppRequest.post('/api/v1/user/status/sync', { data: { action } })
  const phone = await open('phone')
  for (const action of [UserStatus.left, UserStatus.ending]) {
    await putAway(action)
    expect(here()).toBe(true)
  }
  // The server learns of the closed connection a little later, hence the poll.
  phone.dispose()
  await expect.poll(here).toBe(false)

  await open('') // as this device calls itself
  expect(here()).toBe(true)
  // The open connection now has the same device name as the status call, so it no longer counts as
  // another device.
  await putAway(UserStatus.left)
  expect(here()).toBe(false)
})
