import { expect, onTestFinished, test, vi } from 'vitest'
import { sayAnythingFor } from '../../../cloud/messages/say'
import { residentIds } from '../../../cloud/people/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { openSeenWhile } from '../../core/upToDate'
import { MessageTabController } from './MessageTabController'

test('who has taken a new name is called so when one comes back to the chats', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const friend = residentIds[0]!
  world.step(() => sayAnythingFor(world, friend, me.id, { data: '早' }))
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  vi.stubGlobal('document', new EventTarget())
  vi.stubGlobal('addEventListener', () => {})
  vi.stubGlobal('removeEventListener', () => {})
  onTestFinished(() => void vi.unstubAllGlobals())
  const isSeen = reactive(true)
  const tab = openSeenWhile(isSeen, () => new MessageTabController())
  onTestFinished(() => tab.dispose())
  tab.onShown()
  void tab.conversations.loadMore()
  await expect.poll(() => user.cachedUserInfo(friend)).toBeTruthy()

  isSeen.value = false
  world.step(() => world.people.change(friend, { nickname: '新名字' }))
  isSeen.value = true
  await expect.poll(() => user.cachedUserInfo(friend)?.nickname, { timeout: 5000 }).toBe('新名字')
})
