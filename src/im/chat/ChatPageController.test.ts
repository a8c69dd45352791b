/*
 * Runs a real `ChatPageController` against the test cloud, with layers that stand for pages but
 * draw nothing. `openChat` prepares the world, signs in and opens the chat over a main page; each
 * test then changes the world or the layers and polls, since the effects arrive asynchronously.
 * Covering the chat with another layer and closing that one again is how the tests leave it and
 * come back.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { giftCatalogue } from '../../../cloud/gifts/giftCatalogue'
import { giveGift } from '../../../cloud/gifts/giveGift'
import { residentIds } from '../../../cloud/people/seededPeople'
import { enter, leave, liveRoom } from '../../../cloud/rooms/liveRoom'
import type { World } from '../../../cloud/World'
import { startTestCloud } from '../../../testing/startTestCloud'
import { saveToken } from '../../account/ownUser'
import { LocalStore } from '../../core/LocalStore'
import { Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import { openSeenWhile } from '../../core/upToDate'
import { ChatPageController } from './ChatPageController'

const peer = residentIds[0]!

/** A chat with somebody, over the main page. */
async function openChat(before: (world: World, hold: (path: string) => () => void) => void) {
  // `before` changes the world ahead of the login and of the controller, so the first load already
  // meets what it prepared. With `hold` it can keep back the answers of a path until the returned
  // function is called.
  const { world, signIn, user, hold } = await startTestCloud()
  const me = await signIn()
  world.step(() => before(world, hold))
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  const open = (name: string) => {
    const page = new Layer(name, null, { load: null as never })
    Layer.put(page, [], 'push')
    return page
  }
  open('/main')
  const layer = open(`/chatDetails?id=${peer}`)
  // Ties what the controller takes for being seen to this layer, so that a layer put over it
  // counts as leaving the chat.
  const chat = openSeenWhile(layer.isSeen, () => new ChatPageController(layer))
  onTestFinished(() => {
    chat.dispose()
    // Closed from the top down, as `layers` is shared and would carry over into the next test.
    for (const layer of layers.peek().toReversed()) layer.close()
  })
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  return { world, me, chat, open }
}

test('who comes back to a chat finds where the other is by now', async () => {
  const { world, chat, open } = await openChat((world) => world.whereabouts.put(peer, world.rooms.keys()[0]!))
  await expect.poll(() => chat.room.value?.roomId).toBe(world.rooms.keys()[0])
  // The other leaves the room while the chat is covered, so closing the cover has to bring the
  // news.
  const over = open('/personal')
  world.step(() => world.whereabouts.remove(peer))
  over.close()
  await expect.poll(() => chat.room.value).toBeNull()
})

test('who leaves a room while one writes with them is not looked for there', async () => {
  const { world, chat } = await openChat((world) => enter(world, liveRoom(world, world.rooms.keys()[0]!), peer))
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  await expect.poll(() => chat.room.value?.roomId).toBe(world.rooms.keys()[0])
  // No layer opens or closes here, so coming back cannot be what clears the room.
  world.step(() => leave(world, liveRoom(world, world.rooms.keys()[0]!), peer))
  await expect.poll(() => chat.room.value).toBeNull()
})

test('a gift that comes while another page lies over the chat plays once one is back', async () => {
  const { world, me, chat, open } = await openChat((world) => world.people.change(peer, { diamonds: 1000 }))
  const play = vi.spyOn(chat.gifts.effectPlayer, 'playGift').mockResolvedValue()
  const over = open('/room')
  // Needs an `animId` above 0, as the test compares the effect that is played by it.
  const gift = giftCatalogue.find(({ animId }) => animId > 0)!
  world.step(() => giveGift(world, { from: peer, to: me.id, gift, count: 1 }))
  // Waits until the message has arrived. Before that, "not played" would hold for the wrong
  // reason.
  await expect.poll(() => find('ImConversationService').totalUnread.value).toBeGreaterThan(0)
  expect(play).not.toHaveBeenCalled()
  over.close()
  await expect.poll(() => play.mock.calls).toEqual([[gift.animId]])
})

test('who taps "关系" before the other is known waits for them', async () => {
  let release = () => {}
  const { chat } = await openChat((_, hold) => void (release = hold('/api/v1/user/detail')))
  // Not awaited: the profile is still held back, and the call can only go on after `release`.
  void chat.openRelation('')
  release()
  await expect.poll(() => layers.peek().at(-1)!.name).toBe('/relationship_apply_sheet')
})

test('what was begun in a chat stands there after a reload, and is gone with the login', async () => {
  const { chat, open } = await openChat(() => {})
  chat.bar.text.value = '写了一半的话'
  // A second controller for the same person stands for the reload: it can know the text only from
  // what was stored.
  const begun = () => {
    const again = new ChatPageController(open(`/chatDetails?id=${peer}`))
    onTestFinished(() => again.dispose())
    return again.bar.text.peek()
  }
  expect(begun()).toBe('写了一半的话')
  saveToken()
  find('UserStore').clearSession()
  expect(LocalStore.get('chat_drafts')).toBeNull()
})
