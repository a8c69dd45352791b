/*
 * Tests `checkMaySend` inside a working message page, with a test cloud behind it and a second
 * person connected to it. `start` signs in, adds that person as `bo` and returns `open` for pages
 * and `write` for texts. The tests then send through a page and compare what it shows, tips and
 * failed messages included, with what `bo` has heard.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson, type Person } from '../../../cloud/people/people'
import { daysAgo } from '../../../cloud/time'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { Layer } from '../../core/layers'
import { isRouteOnStack } from '../../core/navigation'
import { find } from '../../core/services'
import { ElementType, ImImage, type ImMessage } from '../../models/im'
import * as toasts from '../../ui/toast'
import { dataOf } from '../kinds/dataOf'
import { MessagePageController } from '../page/MessagePageController'
import { writeMessage } from '../writeMessage'
import { checkMaySend } from './checkMaySend'

/**
 * The least that a page needs to use the check. Tests set `level` to play two people who are
 * closer.
 */
class Chat extends MessagePageController {
  level = 0
  /**
   * The check calls this function whenever it needs the chat, so it sees the messages and the
   * level of that moment, not those from when the page was made.
   */
  protected override preSendCheck = checkMaySend(() => ({
    scene: null,
    messages: this.messages.peek(),
    findLevel: async () => this.level,
  }))
}

async function start(who?: Partial<Person>) {
  const cloud = await startTestCloud()
  const { world, user, origin: url } = cloud
  const me = await cloud.signIn(who)
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const { id } = world.step(() => addPerson(world, { nickname: '博', isRegistered: true }))
  const bo = { id, ...openTestConnection({ url, userId: id, token: world.step(() => startLogin(world, id)) }) }
  // Both connections must stand before a test sends, or its outcome would depend on which one is
  // up first.
  await bo.isConnected()
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  const open = () => {
    // Only these two fields of a layer exist here and the cast hides that, so a page that reads
    // another one gets undefined.
    const page = new Chat({ arguments: id, parameters: {} } as unknown as Layer)
    onTestFinished(() => page.dispose())
    return page
  }
  return { ...cloud, me, bo, open, write: (text: string) => writeMessage(id, { data: text }) }
}

/** What a person reads, with a mark for what has not gone out. */
const read = (page: MessagePageController) =>
  page.messages.value.map((message) => `${page.statusOf(message) === 'failed' ? '!' : ''}${wordsOf(message)}`)

/**
 * A tip keeps its words in segments and a greeting in its payload, so both are tried before the
 * bare `data`.
 */
function wordsOf(message: ImMessage): string {
  const tip = dataOf('system_tip', message)
  if (tip) return tip.richText.map(({ text }) => text).join('')
  return dataOf('accessory_text', message)?.text ?? message.data
}

/**
 * The three segments of `insertIntimacyHintTip`, joined as `wordsOf` joins them.
 */
const HINT = '亲密值达到20就可以点亮你们的亲密等级啦~'

test('first words arrive as a greeting, a hint follows them once; an answer makes the next ones plain', async () => {
  const { me, bo, open, write } = await start()
  const page = open()
  await page.send(write('你好'))
  await page.send(write('在吗'))
  await expect.poll(() => read(page)).toEqual(['你好', HINT, '在吗'])
  const greetings = bo.heard.map(({ message }) => dataOf('accessory_text', message))
  // The hint stands between the two texts, but tips are skipped in the search for the message
  // before. The second text therefore finds the first one and is no longer marked as first.
  // `toType` stays null, since one's own words are not answered.
  expect(greetings).toMatchObject([
    { type: 4, toType: null, isFirstManualMsg: true, leftCornerIcon: 'assets/icons/im/corner_hi.png' },
    { type: 4, toType: null, isFirstManualMsg: false },
  ])
  // After this answer the server reports that the two have talked, and the check hands the next
  // text back unchanged.
  await bo.say(me.id, '在')
  await page.send(write('太好了'))
  await expect.poll(() => bo.heard.at(-1)?.message).toMatchObject({ elementType: ElementType.text, data: '太好了' })
})

// `daysAgo(-1)` is tomorrow, so the membership of the second person still runs.
test.each([
  ['anybody', {}, '24小时内打招呼受限，开通VIP可提升次数上限，点我开通'],
  ['a member', { vipUntil: daysAgo(-1) }, '24h 内打招呼限超过上限，等待对方回应'],
])('%s who greets too often reads why below what did not go out, also later, until it may', async (_, who, tip) => {
  const { me, bo, open, write } = await start(who)
  const page = open()
  // The loop uses up the limit exactly, 3 greetings or 6 for a member, so the next text is the
  // first to be refused.
  const most = 'vipUntil' in who ? 6 : 3
  for (let at = 0; at < most; at++) await page.send(write(`${at}`))
  expect(await page.send(write('在吗'))).toBe(false)
  await expect.poll(() => read(page).slice(-2)).toEqual(['!在吗', tip])
  page.dispose()

  // A new page has to show the failed text and the reason below it again, in the same order.
  const again = open()
  await expect.poll(() => read(again).slice(-2)).toEqual(['!在吗', tip])
  await bo.say(me.id, '在')
  // Sends the failed message itself, not a copy. It loses its mark and moves below the answer,
  // while the old tip stays where it was.
  expect(await again.send(again.messages.value.find(({ data }) => data === '在吗')!)).toBe(true)
  expect(read(again).slice(-3)).toEqual([tip, '在', '在吗'])
})

test('a photo for somebody who has refused all messages is no matter of closeness', async () => {
  const { world, me, bo, open } = await start()
  const toast = vi.spyOn(toasts, 'showToast')
  world.step(() => world.blocks.put([bo.id, me.id], 1))
  const image = ImImage.of({ url: '/photo.jpg' })
  await open().send(writeMessage(bo.id, { elementType: ElementType.image, image }))
  // A block makes the whole answer a failure, so its error message is shown. The dialog about
  // closeness is only for an answer that succeeds but does not allow photos.
  expect(toast).toHaveBeenCalledWith('对方拒收了你的消息')
  expect(isRouteOnStack('intimacy_alert')).toBe(false)
  toast.mockRestore()
})

test('a photo for somebody who is no friend yet stays, and a dialog says why', async () => {
  const { bo, open } = await start()
  const page = open()
  const image = ImImage.of({ url: '/photo.jpg' })
  expect(await page.send(writeMessage(bo.id, { elementType: ElementType.image, image }))).toBe(false)
  expect(page.messages.value.map((message) => page.statusOf(message))).toEqual(['failed'])
  expect(isRouteOnStack('intimacy_alert')).toBe(true)
})

test('who is close already hears nothing of the first level', async () => {
  const { open, write } = await start()
  const page = open()
  // The hint is added at level 0 alone, so 4 keeps it away even though these are the first words.
  page.level = 4
  await page.send(write('你好'))
  await page.send(write('在吗'))
  expect(read(page)).toEqual(['你好', '在吗'])
})

type Cloud = Awaited<ReturnType<typeof start>>
const AUTH = '/api/v1/user/chat_auth'

/** Each gives the function that ends it. */
const troubles: Record<string, (cloud: Cloud) => () => void> = {
  'the network is away': ({ lose }) => lose(AUTH),
  'a gateway stands before a server that starts anew'({ site }) {
    const serve = site.fetch
    // Only the question whether one may write gets the 502; all else still reaches the server.
    site.fetch = (request, ...rest) =>
      request.url.endsWith(AUTH) ? new Response('<html>', { status: 502 }) : serve(request, ...rest)
    return () => void (site.fetch = serve)
  },
}

test.each(Object.entries(troubles))('what is written while %s goes out when that ends', async (_, begin) => {
  const cloud = await start()
  const { bo, open, write } = cloud
  const toast = vi.spyOn(toasts, 'showToast')
  const page = open()
  const end = begin(cloud)
  const sent = page.send(write('在电梯里'))
  // Long enough for the first try to fail. The next one follows a second after that failure, and
  // tries go on until the message is more than 15 seconds old, so the trouble ends in time.
  await new Promise((soon) => setTimeout(soon, 500))
  end()
  expect(await sent).toBe(true)
  await expect.poll(() => bo.heard.length).toBe(1)
  expect(toast).not.toHaveBeenCalled()
  toast.mockRestore()
})
