/*
 * Runs the message page of one person against a test cloud, while somebody else talks to them over
 * a second connection. `start` prepares both people and hands out the helpers; a test then changes
 * the cloud in `world.step`, sends through the page or the service, and compares pairs of text and
 * status. What arrives at its own time is polled, while what an awaited `send` has settled is
 * checked at once.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { setIntimacy } from '../../../cloud/intimacy/addIntimacy'
import { removeConversation } from '../../../cloud/messages/chatHistory'
import { markRead } from '../../../cloud/messages/conversations'
import { sayAnythingFor } from '../../../cloud/messages/say'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson } from '../../../cloud/people/people'
import type { World } from '../../../cloud/World'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer } from '../../core/layers'
import { find, provide } from '../../core/services'
import { isAppSeen, openSeenWhile } from '../../core/upToDate'
import { ElementType, ImImage } from '../../models/im'
import { ImConversationService } from '../ImConversationService'
import { writeMessage } from '../writeMessage'
import { MessagePageController } from './MessagePageController'

/** Somebody with the app, and somebody else on a connection of their own. `atOnce` runs while the app still connects. */
async function start(before?: (world: World, me: number, other: number) => void, atOnce?: (other: number) => void) {
  const cloud = await startTestCloud()
  const { world, user, origin: url } = cloud
  const me = await cloud.signIn({ nickname: '梅' })
  const other = world.step(() => addPerson(world, { nickname: '博', isRegistered: true }))
  world.step(() => before?.(world, me.id, other.id))
  // The login is started but not awaited, because `atOnce` has to run before the connection
  // stands.
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  atOnce?.(other.id)
  const bo = {
    ...openTestConnection({ url, userId: other.id, token: world.step(() => startLogin(world, other.id)) }),
    id: other.id,
  }
  await bo.isConnected()
  // A bare object is enough where only the person matters. It has no `isSeen`, so the page then
  // counts as seen whenever the app is.
  const open = (layer = { arguments: bo.id, parameters: {} } as unknown as Layer) => {
    const page = openSeenWhile(layer.isSeen ?? isAppSeen, () => new MessagePageController(layer))
    onTestFinished(() => page.dispose())
    return page
  }
  const shown = (page: MessagePageController) =>
    page.messages.value.map((message) => [message.data, page.statusOf(message)])
  const write = (text: string) => writeMessage(bo.id, { data: text })
  return { ...cloud, me, bo, open, shown, write }
}

test('a new device knows how far the other has read', async () => {
  const { open, shown } = await start((world, me, other) => {
    sayAnythingFor(world, me, other, { data: '在吗' })
    markRead(world, other, me)
  })
  // This device has no conversation stored, so `peerReadTo` must come from the cloud before the
  // message can count as read.
  const page = open()
  await expect.poll(() => shown(page)).toEqual([['在吗', 'read']])
})

test('what arrived and was deleted before its answer came is gone, also after the next start', async () => {
  const { world, me, bo, open, shown, write } = await start()
  const page = open()
  const message = write('说错了')
  // The answer to the first try got lost; another device has deleted the chat meanwhile.
  world.step(() => sayAnythingFor(world, me.id, bo.id, message))
  world.step(() => removeConversation(world, me.id, bo.id))
  // The cloud already has this very message, so the try succeeds. Its chat is deleted, though, so
  // both the page and the storage must let go of it.
  expect(await page.send(message)).toBe(true)
  expect(shown(page)).toEqual([])
  expect(await find('ImConversationService').storedPage(bo.id)).toEqual([])
})

test('what was refused stays as failed, also in a chat that is opened again, and arrives once when it is tried again', async () => {
  const { world, me, bo, open, shown, write } = await start()
  const page = open()
  world.step(() => world.blocks.put([bo.id, me.id], 1))
  expect(await page.send(write('在吗'))).toBe(false)
  world.step(() => world.blocks.remove([bo.id, me.id]))
  expect(await page.send(write('听得见吗'))).toBe(true)
  const before = [
    ['在吗', 'failed'],
    ['听得见吗', 'sent'],
  ] // prettier-ignore
  expect(shown(page)).toEqual(before)
  page.dispose()

  const again = open()
  await expect.poll(() => shown(again)).toEqual(before)
  // The failed message stands first. Once it arrives, it moves behind the one that got through
  // before it.
  expect(await again.send(again.messages.value[0]!)).toBe(true)
  await expect.poll(bo.texts).toEqual(['听得见吗', '在吗'])
  // Reading up to the number of the last message covers the lower numbers too, so both turn to
  // 'read'.
  await bo.connection.markRead(me.id, bo.heard.at(-1)!.message.number)
  await expect
    .poll(() => shown(again))
    .toEqual([
      ['听得见吗', 'read'],
      ['在吗', 'read'],
    ])
})

test('what could not be sent keeps its place and its mark, however much comes after it', async () => {
  const { world, me, bo, open, shown } = await start(
    (world, me, other) => sayAnythingFor(world, other, me, { data: '早' }),
    (other) => void find('ImConversationService').sendMessage(writeMessage(other, { data: '等我' }), async () => null),
  )
  // The check gave null, so the message has failed once nothing is being sent any more. The others
  // may come only then, so that they stand after it.
  await expect.poll(() => find('ImConversationService').sendingTo(bo.id)).toEqual([])
  world.step(() => {
    for (let at = 0; at < 20; at++) sayAnythingFor(world, bo.id, me.id, { data: `${at}` })
  })
  // The one from before the start and the 20 new ones; the person's own failed message does not
  // count.
  await expect.poll(() => find('ImConversationService').totalUnread.value).toBe(21)
  const page = open()
  // The newest 15, '5' to '19'. The failed message is older, and must not show before its
  // neighbours are loaded.
  await expect.poll(() => page.messages.value).toHaveLength(15)
  const loadAll = async () => {
    await page.older.loadMore()
    return page.older.end.value.at
  }
  await expect.poll(loadAll).toBe('over')
  expect(shown(page).slice(0, 3)).toEqual([
    ['早', 'sent'],
    ['等我', 'failed'],
    ['0', 'sent'],
  ])
  expect(page.messages.value).toHaveLength(22)
})

test('messages leave one after another, and what comes meanwhile stands above them', async () => {
  const { me, bo, open, shown, write } = await start()
  const page = open()
  let release = () => {}
  const held = new Promise<void>((go) => (release = go))
  const answers = ['一', '二'].map((text) =>
    find('ImConversationService').sendMessage(write(text), async (message) => {
      // Neither message can leave before `release` is called, so both are still on their way when
      // the other's word arrives.
      await held
      return message
    }),
  )
  await bo.say(me.id, '喂')
  await expect
    .poll(() => shown(page))
    .toEqual([
      ['喂', 'sent'],
      ['一', 'sending'],
      ['二', 'sending'],
    ])
  release()
  await Promise.all(answers)
  expect(shown(page)).toEqual([
    ['喂', 'sent'],
    ['一', 'sent'],
    ['二', 'sent'],
  ])
  await expect.poll(bo.texts).toEqual(['喂', '一', '二'])
})

test('of two quick messages the second stays below the first, also when it is refused', async () => {
  const { open, shown, write } = await start()
  const page = open()
  const service = find('ImConversationService')
  // Nothing is awaited between the two calls, so the second is already waiting while the first is
  // sent. The answer to the first must not move it below the second.
  await Promise.all([service.sendMessage(write('一')), service.sendMessage(write('二'), async () => null)])
  expect(shown(page)).toEqual([
    ['一', 'sent'],
    ['二', 'failed'],
  ])
})

test('what was taken back leaves the other, and its writer keeps the words', async () => {
  const { me, bo, open, shown, write } = await start()
  const page = open()
  await page.send(write('说错了'))
  await expect.poll(bo.texts).toEqual(['说错了'])
  const [sent] = page.messages.value
  expect((await find('ImConversationService').revokeMessage(sent!)).isSuccess).toBe(true)
  // The other gets the message again, now with a revoker and without its text. The writer's page
  // keeps the text, although the history that the other can load is empty too.
  await expect.poll(() => bo.heard.at(-1)?.message).toMatchObject({ revoker: me.id, data: '' })
  expect(shown(page)).toEqual([['说错了', 'sent']])
  expect((await bo.connection.stored(me.id))[0]).toMatchObject({ data: '' })
})

test('an app that was closed while it sent shows what became of each message', async () => {
  const { user, me, bo, open, shown, write } = await start()
  const service = find('ImConversationService')
  const [arrived, lost] = [write('到了'), write('没到')]
  await service.sendMessage(arrived)
  // Puts the delivered message back to 'sending' in the storage, as if the app had closed before
  // it could note the answer.
  await find('ImManager').read(null, (connection) =>
    connection.keep(arrived.with({ status: 'sending' })).then(() => null),
  )
  // This check never answers, so the message stays on its way and does not reach the other.
  void service.sendMessage(lost, () => new Promise(() => {}))
  await expect.poll(bo.texts).toEqual(['到了'])

  // The new service has to learn of both messages from the storage. The cloud has the first, which
  // becomes 'sent'; it never got the second, which becomes 'failed'.
  provide('ImConversationService', new ImConversationService())
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const page = open()
  await expect
    .poll(() => shown(page))
    .toEqual([
      ['到了', 'sent'],
      ['没到', 'failed'],
    ])
})

test('what comes while nobody looks at the app is unread until somebody does', async () => {
  const { me, bo, open, shown } = await start()
  isAppSeen.value = false
  // The signal is shared by the whole module, so it must be put back for the tests that follow.
  onTestFinished(() => void (isAppSeen.value = true))
  const page = open()
  const { totalUnread } = find('ImConversationService')
  await bo.say(me.id, '在吗')
  await expect.poll(() => shown(page)).toContainEqual(['在吗', 'sent'])
  await bo.say(me.id, '？')
  // Had the page marked the first one as read when it showed it, only one would be left here.
  await expect.poll(() => totalUnread.value).toBe(2)
  isAppSeen.value = true
  await expect.poll(() => totalUnread.value).toBe(0)
})

test('what comes while another page lies over the chat is unread until one comes back', async () => {
  const { me, bo, open, shown } = await start()
  const put = (name: string) => {
    const layer = new Layer<unknown>(name, bo.id, { load: null as never })
    Layer.put(layer, [], 'push')
    return layer
  }
  const { totalUnread } = find('ImConversationService')
  await bo.say(me.id, '早')
  await expect.poll(() => totalUnread.value).toBe(1)
  put('/main')
  const chat = put('/chatDetails')
  // With a real layer, the page follows the `isSeen` of that layer, which no longer holds once
  // another page is put on top.
  const page = open(chat)
  await expect.poll(() => totalUnread.value).toBe(0)
  const room = put('/room')
  await bo.say(me.id, '在吗')
  await expect.poll(() => shown(page)).toContainEqual(['在吗', 'sent'])
  await bo.say(me.id, '？')
  await expect.poll(() => totalUnread.value).toBe(2)
  // Nothing new arrives here: uncovering the chat must be enough to read what has piled up.
  room.close()
  await expect.poll(() => totalUnread.value).toBe(0)
  chat.close()
})

test('what one account was sending is nothing to the next, and holds up none of its words', async () => {
  const { signIn, user, bo, open, shown, write } = await start()
  // This send never ends. For the next account it must neither show in the chat with the same
  // person nor hold up the queue.
  void find('ImConversationService').sendMessage(write('等等'), () => new Promise(() => {}))
  user.clearSession()
  const next = await signIn({ nickname: '夏' })
  user.session!.keep(find('ImManager').login(next.id, user.accessToken!))
  const page = open()
  expect(await page.send(write('你好'))).toBe(true)
  expect(shown(page)).toEqual([['你好', 'sent']])
  await expect.poll(bo.texts).toEqual(['你好'])
})

test('a message that fails while its chat still opens shows as failed, and not as on its way for ever', async () => {
  const { open, shown, write } = await start()
  const service = find('ImConversationService')
  let refuse = () => {}
  const sent = service.sendMessage(write('在吗'), () => new Promise((answer) => (refuse = () => answer(null))))
  // A slow phone has read the messages, but not yet how far the other has read.
  const read = vi.spyOn(service, 'storedPage')
  let goOn = () => {}
  vi.spyOn(service, 'storedConversation').mockReturnValue(new Promise((found) => (goOn = () => found(null))))
  const page = open()
  // By now the message has been read from storage as 'sending', but `showStored` still waits for
  // the conversation. It will go on with this old copy only after the failure.
  await read.mock.results[0]!.value
  refuse()
  await sent
  expect(shown(page)).toEqual([['在吗', 'failed']])
  // `newOf` now has to drop the old copy: the page knows its id already, and the message has no
  // number from the server.
  goOn()
  await expect.poll(() => page.older.end.value.at).toBe('over')
  expect(shown(page)).toEqual([['在吗', 'failed']])
})

test('a photo is brought to the web once, however often its message is tried', async () => {
  const { world, me, bo, open } = await start()
  await bo.isConnected()
  world.step(() => setIntimacy(world, me.id, bo.id, 20))
  await find('Files').write('/tmp/photo.jpg', new Blob(['photo']))
  const upload = vi.spyOn(find('UploadManager'), 'enqueue')
  const page = open()
  world.step(() => world.blocks.put([bo.id, me.id], 1))
  const image = ImImage.of({ url: '/tmp/photo.jpg', width: 4, height: 3 })
  expect(await page.send(writeMessage(bo.id, { elementType: ElementType.image, image }))).toBe(false)
  world.step(() => world.blocks.remove([bo.id, me.id]))
  // This sends the message as the page now holds it, not the one written above. The count of
  // uploads below covers both tries.
  expect(await page.send(page.messages.value[0]!)).toBe(true)
  expect(upload).toHaveBeenCalledTimes(1)
  const photos = () => bo.heard.flatMap(({ message }) => message.image?.url ?? [])
  await expect.poll(photos).toEqual([expect.stringMatching(/^http/)])
})

test('a photo goes out by itself once the server can say where it may lie', async () => {
  const { world, me, bo, open, lose } = await start()
  await bo.isConnected()
  world.step(() => setIntimacy(world, me.id, bo.id, 20))
  await find('Files').write('/tmp/photo.jpg', new Blob(['photo']))
  const image = ImImage.of({ url: '/tmp/photo.jpg', width: 4, height: 3 })
  const restore = lose('/api/v1/user/upload/token')
  expect(await open().send(writeMessage(bo.id, { elementType: ElementType.image, image }))).toBe(false)
  restore()
  // Nobody calls `send` again after `restore`, so the message has to leave through a retry of its
  // own.
  await expect.poll(() => bo.heard.length).toBe(1)
})
