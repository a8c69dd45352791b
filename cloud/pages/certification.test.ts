/*
 * Follows one verification link through its life: the configuration hands it out, a first POST
 * certifies, a repeated one changes nothing, and opening it afterwards shows that it is used.
 */
import { expect, test } from 'vitest'
import { MyConfigModel } from '../../src/models/session'
import { AppRequest } from '../../src/net/AppRequest'
import { startTestCloud } from '../../testing/startTestCloud'

test('the page certifies the person whose configuration led to it, once', async () => {
  const { signIn, world } = await startTestCloud()
  const [mei, bo] = [await signIn(), await signIn()]
  const load = async () => (await AppRequest.get('/api/v1/user/conf', { as: MyConfigModel })).data!
  const { h5CertifyUrl: address, finishRealname } = await load()
  expect([finishRealname, (await load()).h5CertifyUrl]).toEqual([0, address])

  const certify = async () => (await fetch(address, { method: 'POST' })).text()
  expect(await certify()).toContain('认证完成')
  expect((await load()).finishRealname).toBe(1)
  // Taking the mark away again makes a second certification visible: if the repeated POST still
  // changed the person, the flag would be true at the end.
  world.step(() => world.people.change(bo.id, { isRealNameKnown: false }))
  expect(await certify()).toContain('认证完成') // who taps twice hears the same, and nothing happens again
  expect([mei, bo].map(({ id }) => world.people.get(id)!.isRealNameKnown)).toEqual([false, false])
  expect(await (await fetch(address)).text()).toContain('已经用过')
})
