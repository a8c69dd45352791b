/*
 * Tests the controller of the messages tab with a real list and login against a test cloud.
 * `start` gives an account with one chat and a switch that says whether the tab is being looked
 * at. The tests change something in the cloud, by turning the switch off and on around it or by
 * new messages, and poll until the tab's labels, names or chats have followed.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { type Bond, putBond, unionIdOf } from '../../../cloud/intimacy/bonds'
import { sayAnythingFor } from '../../../cloud/messages/say'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { openSeenWhile } from '../../core/upToDate'
import * as conversationApi from './conversationApi'
import { MessageTabController } from './MessageTabController'

/** Somebody with one chat, who looks at the tab while `isSeen` is true. */
async function start() {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const friend = residentIds[0]!
  const friendSays = (data: string) => world.step(() => sayAnythingFor(world, friend, me.id, { data }))
  friendSays('早')
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  // A bare event target serves as `document` and the global listener functions do nothing, for
  // code that registers listeners there. They are in place before the controller is made and are
  // taken back after the test.
  vi.stubGlobal('document', new EventTarget())
  vi.stubGlobal('addEventListener', () => {})
  vi.stubGlobal('removeEventListener', () => {})
  onTestFinished(() => void vi.unstubAllGlobals())
  const isSeen = reactive(true)
  const tab = openSeenWhile(isSeen, () => new MessageTabController())
  onTestFinished(() => tab.dispose())
  tab.onShown()
  void tab.conversations.loadMore()
  return { world, me, user, friend, friendSays, isSeen, tab }
}

test('who has taken a new name is called so when one comes back to the chats', async () => {
  const { world, user, friend, isSeen } = await start()
  await expect.poll(() => user.cachedUserInfo(friend)).toBeTruthy()

  // The old profile is cached by now and the name changes while the tab is out of sight, so the
  // new name shows that cached profiles are renewed on return as well.
  isSeen.value = false
  world.step(() => world.people.change(friend, { nickname: '新名字' }))
  isSeen.value = true
  await expect.poll(() => user.cachedUserInfo(friend)?.nickname).toBe('新名字')
})

test('who is no relation any more is not called one', async () => {
  const { world, me, friend, isSeen, tab } = await start()
  // Changes the relation while the tab is not seen, then shows it again, which has the labels
  // reloaded.
  const put = (state: Bond['state']) => {
    const pair = [me.id, friend] as const
    const bond = { unionId: unionIdOf(...pair), typeId: 1, pair, since: 0, blessing: 0, propId: 0, letter: null }
    isSeen.value = false
    world.step(() => putBond(world, { ...bond, state }))
    isSeen.value = true
  }
  // A reload asks for the peers loaded by then, so the chat has to be in the list first.
  await expect.poll(() => tab.conversations.loadedItems.value).toHaveLength(1)
  put('bound')
  await expect.poll(() => tab.labelOf(friend).value).not.toBe('')
  put('apart')
  await expect.poll(() => tab.labelOf(friend).value).toBe('')
})

test('what somebody writes while one deletes their chat stands in the list', async () => {
  const { friendSays, tab } = await start()
  const shown = () => tab.conversations.chats.value.map(({ last }) => last?.data)
  await expect.poll(shown).toEqual(['早'])
  const service = find('ImConversationService')
  // The real method is kept and called with `service` as its `this`. The new message is sent after
  // the deletion has succeeded but before `tab.delete` gets its answer, so whatever that does
  // afterwards would hit the new message too.
  const { deleteConversation } = service
  service.deleteConversation = async (peer) => {
    const answer = await deleteConversation.call(service, peer)
    friendSays('还在吗')
    await expect.poll(shown).toEqual(['还在吗'])
    return answer
  }
  const deletion = tab.delete(tab.conversations.chats.value[0]!)
  // `delete` runs up to its first wait at once, so its dialog is already the topmost layer;
  // closing it with true confirms.
  layers.peek().at(-1)!.close(true)
  await deletion
  expect(shown()).toEqual(['还在吗'])
})

test('messages that come together have the relations asked for once', async () => {
  const { friend, friendSays, tab } = await start()
  // As long as the label is untouched, changes are asked for without delay, which would spoil the
  // count below.
  await expect.poll(() => tab.labelOf(friend).isUntouched).toBe(false)
  const asked = vi.spyOn(conversationApi, 'fetchConversationLabels')
  for (const words of ['在吗', '在忙吗', '晚安']) friendSays(words)
  await expect.poll(() => tab.conversations.chats.value[0]?.last?.data).toBe('晚安')
  await find('ImConversationService').markRead(friend, 4)
  // Three messages and the reading change the same chat within a second. The nested lists mean one
  // call with one argument, the list `[friend]`. Polling gives up after 1000 ms by default, no
  // longer than the gathering takes, hence the longer timeout.
  await expect.poll(() => asked.mock.calls, { timeout: 5000 }).toEqual([[[friend]]])
})
