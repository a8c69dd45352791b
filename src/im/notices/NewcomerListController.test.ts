/*
 * Checks greeting newcomers against a test cloud: which words or voice are sent, how often, and
 * what is remembered afterwards. The tests sign in, log in to messaging, open a
 * NewcomerListController and mostly greet through greetNewcomer. Results are read back from
 * isGreeted, from the conversation's history or from the page's settings. Several tests replace
 * one answer of sendMessage to play out a lost, refused or late reply.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { addPerson } from '../../../cloud/people/people'
import { livedInId } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import { OneShot } from '../../core/OneShot'
import { find } from '../../core/services'
import { postHelloText } from '../../home/voice/voiceApi'
import type { ImMessage } from '../../models/im'
import { HELLO_IN_REVIEW, NewcomerHiModel } from '../../models/newcomers'
import { UserInfoModel } from '../../models/user'
import { ApiResponse } from '../../net/ApiResponse'
import { NewcomerListController } from './NewcomerListController'

test('newcomers hear the spoken greeting, which is brought to this device once', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn({ id: livedInId })
  // Messaging has a login of its own, made with the id and the access token of the account that
  // has just signed in.
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  await expect.poll(() => page.hiSettings.value?.audioMsg).toContain('/voices/')

  // The spy only records: without an implementation of its own it passes calls on to the real
  // fetch.
  const web = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => web.mockRestore())
  // Only the number of letters matters: two rounds, each with a new person.
  for (const _ of 'ab') {
    const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
    await page.greetNewcomer(UserInfoModel.of({ userId }))
    expect(page.isGreeted(UserInfoModel.of({ userId }))).toBe(true)
  }
  // Two greetings but one request for the voice, so the second greeting used what the first had
  // downloaded.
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
  // The first send really delivers the message and then reports a timeout. Later sends go to the
  // real method again, since the replacement holds for one call.
  vi.spyOn(service, 'sendMessage').mockImplementationOnce(async (message) => {
    await sendMessage(message)
    return new ApiResponse({ status: 'timeout' })
  })
  await page.greetNewcomer(newcomer)
  // A timeout counts as not sent, so the button to greet is back and the second tap is not taken
  // for a repeat.
  expect(page.isGreeted(newcomer)).toBe(false)
  await page.greetNewcomer(newcomer)
  expect(page.isGreeted(newcomer)).toBe(true)
  // Two sends and still one message: the second tap sent the message written for the first one,
  // not a new one.
  const { data } = await service.historyPage(userId)
  expect(data!.map((message) => message.data)).toEqual(['欢迎呀'])
})

test('a greeting that is refused for its words can be written anew', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn()
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  const newcomer = UserInfoModel.of({ userId: world.step(() => addPerson(world, { isRegistered: true })).id })
  const greet = async (words: string) => {
    await postHelloText(words)
    // Saving the words reloads the page's settings in the background. Greeting before that is done
    // would still use the earlier words.
    await expect.poll(() => page.hiSettings.value?.textMsg).toBe(words)
    await page.greetNewcomer(newcomer)
    return page.isGreeted(newcomer)
  }
  const service = find('ImConversationService')
  const refused = new ApiResponse<ImMessage>({ status: 'error', code: 120_001, message: '含有违规内容' })
  // This answer replaces the send altogether, so the refused words never reach the history that is
  // checked at the end.
  vi.spyOn(service, 'sendMessage').mockResolvedValueOnce(refused)
  expect(await greet('加我微信')).toBe(false)
  expect(await greet('欢迎呀')).toBe(true)
  const { data } = await service.historyPage(newcomer.userId)
  // Unlike after a timeout, the second try must not repeat the first message: the new words are
  // what arrives.
  expect(data!.map((message) => message.data)).toEqual(['欢迎呀'])
})

test.each([
  ['', 0],
  ['欢迎呀', 1],
])(
  'nobody hears a voice that is still in review: with "%s" beside it a newcomer gets %i messages',
  async (words, count) => {
    const { world, user, signIn } = await startTestCloud()
    const me = await signIn()
    user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
    // A voice that isn't approved is passed over in favour of the text, so in the second row the
    // words are sent and the voice is not.
    const hello = NewcomerHiModel.of({
      audioMsg: 'cloud:/voices/hello.wav',
      audioMsgStatus: HELLO_IN_REVIEW,
      textMsg: words,
    })
    // Put straight into the cloud before the controller exists, so that its first load already
    // finds this greeting.
    world.step(() => world.hellos.put(me.id, hello.toJson()))
    const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
    onTestFinished(() => page.dispose())
    const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
    await page.greetNewcomer(UserInfoModel.of({ userId }))
    const { data } = await find('ImConversationService').historyPage(userId)
    // A count of 0 gives an empty list, and a count of 1 a list with the words once.
    expect(data!.map((message) => message.data)).toEqual(Array(count).fill(words))
  },
)

test('a greeting that was just saved is known at once, however one came to save it', async () => {
  const { user, signIn } = await startTestCloud()
  const me = await signIn()
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  // Waits out the first load, so that the new words below can only come from a later one.
  await expect.poll(() => page.hiSettings.value?.textMsg).toBe('')
  await postHelloText('欢迎呀')
  await expect.poll(() => page.hiSettings.value?.textMsg).toBe('欢迎呀')
})

test('who has a greeting is not told to write one because the connection broke', async () => {
  const { user, signIn, lose } = await startTestCloud()
  const me = await signIn({ id: livedInId })
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  // Requests for the greeting settings now fail, until restore is called.
  const restore = lose('/api/v1/user/hello/conf/info')
  // Kept to compare by identity: an alert would have put a new layer on top.
  const before = layers.value
  const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  await page.hiSettings.load()
  // Null means not known, which must not be treated like a person who has no greeting.
  expect(page.hiSettings.value).toBeNull()
  expect(layers.value).toBe(before)
  // The test doesn't call load again after this, so the settings have to come back by themselves.
  restore()
  await expect.poll(() => page.hiSettings.value?.audioMsg).toContain('/voices/')
})

test('whom one has greeted, the next account of this device may still greet', async () => {
  const { world, user, signIn } = await startTestCloud()
  const { id: userId } = world.step(() => addPerson(world, { isRegistered: true }))
  const newcomer = UserInfoModel.of({ userId })
  // Signs in and opens the list on the same device, so both accounts share one local store.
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
  // The second account reads its own list of greeted people, in which the first one's newcomer is
  // missing.
  expect((await openList({})).isGreeted(newcomer)).toBe(false)
})

test('a greeting that fails after one has left the list and come back leaves those from then alone', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn({ id: livedInId })
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const openList = () => {
    const page = new NewcomerListController({ arguments: undefined, parameters: {} } as unknown as Layer)
    onTestFinished(() => page.dispose())
    return page
  }
  const [one, other] = [1, 2].map(() =>
    UserInfoModel.of({ userId: world.step(() => addPerson(world, { isRegistered: true })).id }),
  )
  // Holds the first answer back until the test completes it, which puts the failure after the page
  // has closed.
  const answer = new OneShot<ApiResponse<ImMessage>>()
  const sending = vi.spyOn(find('ImConversationService'), 'sendMessage').mockReturnValueOnce(answer.done)
  const first = openList()
  // With the voice already known, greeting doesn't have to load the settings first.
  await expect.poll(() => first.hiSettings.value?.audioMsg).toContain('/voices/')
  const greeted = first.greetNewcomer(one!)
  // The page may only close once the send is under way, or the test would miss the case it is
  // about.
  await expect.poll(() => sending).toHaveBeenCalledOnce()
  first.dispose()
  await openList().greetNewcomer(other!)
  // By now the store holds both people. The late failure has to take out the first and keep the
  // second, so it must start from the stored list and not from the closed page's own.
  answer.complete(new ApiResponse({ status: 'timeout' }))
  await greeted
  // A newly opened page reads the store, so this shows what was kept and not what an older page
  // remembers.
  const last = openList()
  expect([one, other].map((person) => last.isGreeted(person!))).toEqual([false, true])
})
