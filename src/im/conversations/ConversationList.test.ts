/*
 * Runs the conversation list against a test cloud in which seeded people write to a signed-in
 * account. `openList` prepares the cloud, the login and helpers to make messages and lists; the
 * tests then act through the cloud or the conversation service and look at what the list shows.
 * Changes arrive asynchronously, so nearly every look at the list is polled.
 */
import { expect, onTestFinished, test } from 'vitest'
import { sayAnythingFor } from '../../../cloud/messages/say'
import { residentIds } from '../../../cloud/people/seededPeople'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import { recoveryCount } from '../../core/reachability'
import { find } from '../../core/services'
import { ServiceAccount } from '../../models/im'
import { writeMessage } from '../writeMessage'
import { ConversationList } from './ConversationList'

const [first, second, third] = residentIds as [number, number, number]

/**
 * Each `open` makes a separate list over the same login, so a test can compare a list that lived
 * through the changes with one opened afterwards. The lists are disposed when the test ends.
 */
async function openList() {
  const cloud = await startTestCloud()
  const { world, signIn, user } = cloud
  const me = await signIn()
  const hear = (from: number, words: string) => world.step(() => sayAnythingFor(world, from, me.id, { data: words }))
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  const open = () => {
    const list = new ConversationList(() => {})
    onTestFinished(() => list.dispose())
    void list.loadMore()
    return list
  }
  const peersOf = (list: ConversationList) => list.loadedItems.value.map(({ peer }) => peer)
  return { ...cloud, me, hear, open, peersOf, service: find('ImConversationService') }
}

test('chats stand by their newest words, pinned ones first; interactions are read elsewhere', async () => {
  const { hear, open, peersOf, service } = await openList()
  hear(first, '早')
  hear(second, '早安')
  hear(ServiceAccount.interactions, '有人喜欢你的动态')
  hear(ServiceAccount.customerService, '你好')
  const list = open()
  await expect.poll(() => peersOf(list)).toEqual([ServiceAccount.customerService, second, first])
  hear(first, '在吗')
  hear(third, '新来的')
  // Only the chats with new words move: `third` wrote last, `first` just before, and the other two
  // keep their order behind them. `first` has two unread by now, '早' and '在吗'.
  await expect.poll(() => peersOf(list)).toEqual([third, first, ServiceAccount.customerService, second])
  expect(list.loadedItems.value[1]!.unread).toBe(2)
  await service.pinConversation(second, true)
  await expect.poll(() => peersOf(list)).toEqual([second, third, first, ServiceAccount.customerService])
  await service.deleteConversation(first)
  await expect.poll(() => peersOf(list)).toEqual([second, third, ServiceAccount.customerService])
})

test('chats that could not be loaded while the account was in use elsewhere come once one goes on here', async () => {
  const { hear, open, peersOf, me, origin: url, user } = await openList()
  hear(first, '早')
  const im = find('ImManager')
  await expect.poll(() => im.isConnected.value).toBe(true)
  // A second connection of the same account under another device name puts this one into the state
  // "in use elsewhere", in which the list's request fails.
  openTestConnection({ url, userId: me.id, token: user.accessToken!, device: 'another' })
  await expect.poll(() => im.isElsewhere.value).toBe(true)
  const before = recoveryCount.value
  await expect.poll(() => recoveryCount.value).toBeGreaterThan(before) // from now on nothing else tries again
  // An empty database takes the place of the one used so far, so that no stored chats fill the
  // list instead of the failed page.
  globalThis.indexedDB = new IDBFactory()
  const list = open()
  await expect.poll(() => list.end.value).toMatchObject({ at: 'failed', answer: { errorMessage: '登录异常' } })
  await im.comeBack()
  await expect.poll(() => peersOf(list)).toEqual([first])
})

test('what came behind the first page moves up once, and the next page does not bring it again', async () => {
  const { hear, open, peersOf } = await openList()
  // With 60 chats and 50 in the first page, 10 stay behind. The first of these people wrote
  // earliest, so that chat is among the 10 until its second message lifts it to the top.
  const people = Array.from({ length: 60 }, (_, at) => 20_000 + at)
  for (const person of people) hear(person, '你好')
  const list = open()
  await expect.poll(() => peersOf(list).length).toBe(50)
  hear(people[0]!, '在吗')
  await expect.poll(() => peersOf(list)[0]).toBe(people[0])
  // What the device had stored is still renewed: that drops a page which is loading, and its view asks again.
  await expect.poll(() => list.loadMore().then(() => list.end.value.at)).toBe('over')
  // 60 different peers in 60 rows: nobody is missing, and the chat that had moved up was not added
  // a second time by the next page.
  expect(new Set(peersOf(list)).size).toBe(60)
  expect(peersOf(list)).toHaveLength(60)
})

test('words that did not go out stand in the list, also those to a stranger, until they are sent or dropped', async () => {
  const { hear, open, service } = await openList()
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  hear(first, '早')
  const toStranger = writeMessage(second, { data: '你好呀' })
  // Reads `chats` and not `loadedItems`, since messages that are not sent yet are added only to
  // the former.
  const shown = ({ chats }: ConversationList) => chats.value.map(({ peer, last }) => [peer, last!.data, last!.status])
  const list = open()
  // `refused` stays open until the test calls `refuse`, which holds the message at 'sending' long
  // enough to be seen in both lists. Settling it with null makes the message 'failed'.
  let refuse = (_: null) => {}
  const refused = new Promise<null>((settle) => (refuse = settle))
  const sending = service.sendMessage(toStranger, () => refused)
  for (const one of [list, open()]) await expect.poll(() => shown(one)[0]).toEqual([second, '你好呀', 'sending'])
  refuse(null)
  await sending
  await service.sendMessage(writeMessage(first, { data: '在忙' }), async () => null)
  const both = [
    [first, '在忙', 'failed'],
    [second, '你好呀', 'failed'],
  ]
  // Both sides are sorted because the order of two failed messages is not what is tested here.
  await expect.poll(() => shown(list).toSorted()).toEqual(both.toSorted())
  const later = open() // by what the device keeps
  await expect.poll(() => shown(later).toSorted()).toEqual(both.toSorted())
  // The same message goes out again, this time without a sender that refuses. Its status becomes
  // null, while the one to `first` stays failed.
  await service.sendMessage(toStranger)
  await expect
    .poll(() => shown(list))
    .toEqual([
      [second, '你好呀', null],
      [first, '在忙', 'failed'],
    ])
  // Deleting a chat also drops the message in it that never went out.
  await service.deleteConversation(first)
  await expect.poll(() => shown(list)).toEqual([[second, '你好呀', null]])
})
