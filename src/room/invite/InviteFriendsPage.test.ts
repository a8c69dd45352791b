/*
 * Checks whom the invitation page lists, what an invitation sends, and that the page goes when its
 * room does. The first test builds `InviteFriends` directly on the top layer; the second opens the
 * page by its route, so that the route history shows it leaving.
 */
import { expect, test } from 'vitest'
import { follow } from '../../../cloud/people/followAndBlock'
import { installPages } from '../../../testing/installPages'
import { openTestRoom } from '../../../testing/openTestRoom'
import { routeHistory } from '../../../testing/routeHistory'
import { layers } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { InviteFriends } from './InviteFriendsPage'

test('a friend gets the room that one is in as a card, and is marked once it has left', async () => {
  const { entered, world, me, others } = await openTestRoom()
  const room = await entered()
  const friend = others[0]!
  // Each follows the other, so the same person has to turn up in both lists, following and fans.
  world.step(() => {
    follow(world, me.id, friend)
    follow(world, friend, me.id)
  })
  const friends = new InviteFriends(layers.peek().at(-1)!)
  const [, following, fans] = friends.lists
  await Promise.all([following.users.loadMore(), fans.users.loadMore()])
  expect([following, fans].map(({ users }) => users.loadedItems.value.map(({ userId }) => userId))).toEqual([
    [friend],
    [friend],
  ])
  await friends.sendRoomInvite(following.users.loadedItems.value[0]!)
  expect([...friends.invited.value]).toEqual([friend])
  const { data } = await find('ImConversationService').historyPage(friend)
  expect(data?.map((message) => message.data).join()).toContain(`"room_id":${room.id}`)

  // Loaded only now: the invitation itself has made the friend somebody recently talked to.
  const [recent] = friends.lists
  await recent.users.loadMore()
  expect(recent.users.loadedItems.value.map(({ userId }) => userId)).toEqual([friend])
  friends.dispose()
})

test('the list of friends goes with its room, also from below: it would invite them into the next one', async () => {
  const { entered } = await openTestRoom()
  const room = await entered()
  installPages()
  void navigateTo('/inviteList')
  await layers.peek().at(-1)!.slot.ready
  const manager = find('RoomManager')
  manager.enterRoom(room.id)
  // Making the room small leaves the list open on top, so closing it from the float window has to
  // take away a page that the room itself did not open.
  manager.minimizeToFloatWindow()
  expect(routeHistory()).toEqual(['/main', '/inviteList'])
  manager.closeFromFloatWindow()
  expect(routeHistory()).toEqual(['/main'])
})
