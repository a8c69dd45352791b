import { expect, onTestFinished, test, vi } from 'vitest'
import { addPerson } from '../../../cloud/people/people'
import { livedInId } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import { postHelloText } from '../../home/voice/voiceApi'
import { UserInfoModel } from '../../models/user'
import { ApiResponse } from '../../net/ApiResponse'
import { NewcomerListController } from './NewcomerListController'

test('newcomers hear the spoken greeting, which is brought to this device once', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn({ id: livedInId })
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  await expect.poll(() => page.hiSettings.value?.audioMsg).toContain('/voices/')

  const web = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => web.mockRestore())
  for (const _ of 'ab') {
    const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
    await page.greetNewcomer(UserInfoModel.of({ userId }))
    expect(page.isGreeted(UserInfoModel.of({ userId }))).toBe(true)
  }
  expect(web.mock.calls.filter(([address]) => String(address).includes('/voices/'))).toHaveLength(1)
})

test('a greeting whose answer is lost is the same one when it is tapped again: the newcomer gets one', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn()
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  await postHelloText('欢迎呀')
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
  const newcomer = UserInfoModel.of({ userId })
  const service = find('ImConversationService')
  const { sendMessage } = service
  vi.spyOn(service, 'sendMessage').mockImplementationOnce(async (message) => {
    await sendMessage(message)
    return new ApiResponse({ status: 'timeout' })
  })
  await page.greetNewcomer(newcomer)
  expect(page.isGreeted(newcomer)).toBe(false)
  await page.greetNewcomer(newcomer)
  expect(page.isGreeted(newcomer)).toBe(true)
  const { data } = await service.historyPage(userId)
  expect(data!.map((message) => message.data)).toEqual(['欢迎呀'])
})

test('a greeting that was just saved is known at once, however one came to save it', async () => {
  const { user, signIn } = await startTestCloud()
  const me = await signIn()
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  await expect.poll(() => page.hiSettings.value?.textMsg).toBe('')
  await postHelloText('欢迎呀')
  await expect.poll(() => page.hiSettings.value?.textMsg).toBe('欢迎呀')
})

test('who has a greeting is not told to write one because the connection broke', async () => {
  const { user, signIn, lose } = await startTestCloud()
  const me = await signIn({ id: livedInId })
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const restore = lose('/api/v1/user/hello/conf/info')
  const before = layers.value
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  await page.hiSettings.load()
  expect(page.hiSettings.value).toBeNull()
  expect(layers.value).toBe(before)
  restore()
  await expect.poll(() => page.hiSettings.value?.audioMsg).toContain('/voices/')
})

test('whom one has greeted, the next account of this device may still greet', async () => {
  const { world, user, signIn } = await startTestCloud()
  const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
  const newcomer = UserInfoModel.of({ userId })
  const openList = async (who: { id?: number }) => {
    const me = await signIn(who)
    user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
    const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
    onTestFinished(() => page.dispose())
    return page
  }
  const first = await openList({ id: livedInId })
  await first.greetNewcomer(newcomer)
  expect(first.isGreeted(newcomer)).toBe(true)
  expect((await openList({})).isGreeted(newcomer)).toBe(false)
})
