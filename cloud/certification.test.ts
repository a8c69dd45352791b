/*
 * Follows a certification ticket from the configuration to the page and checks that it works once,
 * for one person only. Two people sign in, so that a mix-up between them would show.
 */
import { expect, test } from 'vitest'
import { MyConfigModel } from '../src/models/session'
import { AppRequest } from '../src/net/AppRequest'
import { startTestCloud } from '../testing/startTestCloud'

test('the page certifies the person whose configuration led to it, once', async () => {
  const { signIn } = await startTestCloud()
  const [mei, bo] = [await signIn(), await signIn()]
  const load = async () => (await AppRequest.get('/api/v1/user/conf', { as: MyConfigModel })).data!
  const { h5CertifyUrl: address, finishRealname } = await load()
  // Asking twice gives the same address, because an unused ticket is found again.
  expect([finishRealname, (await load()).h5CertifyUrl]).toEqual([0, address])

  await fetch(address, { method: 'POST' })
  expect((await load()).finishRealname).toBe(1)
  // Set back by hand: if the used ticket still worked, the next request would make this true
  // again.
  bo.isRealNameKnown = false
  expect(await (await fetch(address, { method: 'POST' })).text()).toContain('已经用过')
  expect([mei.isRealNameKnown, bo.isRealNameKnown]).toEqual([false, false])
})
