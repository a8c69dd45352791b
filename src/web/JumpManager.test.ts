/*
 * Follows links through a JumpManager and compares the resulting stack of layers with what is
 * expected. The tests share a setup that signs in, opens the main page and collects in `outside`
 * the addresses handed to the manager's callback. They cover pages, sheets, rooms, tabs and web
 * addresses, and the states in which a link must leave everything as it is. An OutsideLink wraps
 * the same text to mark it as coming from outside the app, which matters for rooms.
 */
import { expect, test } from 'vitest'
import { installPages } from '../../testing/installPages'
import { routeHistory } from '../../testing/routeHistory'
import { startTestCloud } from '../../testing/startTestCloud'
import { LocalStore } from '../core/LocalStore'
import { layers, noteBegun } from '../core/layers'
import { backToMain, clearStackTo, currentRoute, goBack, navigateTo } from '../core/navigation'
import { reactive } from '../core/reactive'
import { remoteFlags } from '../core/remoteFlags'
import { find, provide } from '../core/services'
import { OutsideLink } from '../platform/appLinks'
import { IntimacyConfigService } from '../relation/intimacy/IntimacyConfigService'
import { RoomManager } from '../room/RoomManager'
import { JumpManager } from './JumpManager'

/**
 * Gives a test a signed-in user on a main page that is ready. `is_switch` is set to true because
 * links into rooms wait while it is null.
 */
async function openMainPage() {
  const cloud = await startTestCloud()
  await cloud.signIn()
  provide('RoomManager', new RoomManager())
  remoteFlags.is_switch.value = true
  installPages()
  void clearStackTo('/main')
  // The navigation above isn't awaited, so this wait is what makes sure that the main page has
  // loaded before a link is followed.
  await layers.peek()[0]!.slot.ready
  const outside: string[] = []
  return { ...cloud, outside, jump: new JumpManager((url) => outside.push(url)) }
}

// The last column: what stands there when the link comes from outside, if it is anything else.
test.each<[link: string, opened: string | null, fromOutside?: string | null]>([
  ['pelmo://develop', '/develop'],
  ['pelmo:///web?url=https%3A%2F%2Fa.b%2Fc%3Fd%3D1', '/web?url=https%3A%2F%2Fa.b%2Fc%3Fd%3D1'],
  [`pelmo://${encodeURIComponent('打招呼$chatDetails?userId=5&note=a b')}`, '/chatDetails?userId=5&note=a+b'],
  ['pelmo://room?id=5&operation=2', '/room?operation=2&id=5', 'enter_room_by_link'],
  [`pelmo://${encodeURIComponent('进来$//room?id=5')}`, '/room?id=5', 'enter_room_by_link'],
  ['pelmo://room?id=five', null],
  ['pelmo://room?scene=5', null],
  ['pelmo://room?id=5&operationData=%5B1%5D', null],
  ['pelmo://room?id=5&operationData=%7B', null],
  ['pelmo://relationship_chat_sheet?target_uid=5&scene=a', '/chatDetails?operation=3&scene=a'],
  ['pelmo://vip_buy_sheet', 'vip_buy_sheet'],
  ['pelmo://room_personal_sheet?user_id=5', null],
  ['pelmo://nowhere', null],
  ['pelmo://constructor', null],
  ['pelmo://', null],
  ['pelmo://%E0%A4%A', null],
  ['pelmo://splash', null],
  ['pelmo://login', null],
  ['pelmo://phoneNumber', null],
  ['pelmo://teenagerModeConfirm', null],
  ['pelmo://imagesPreview', null],
  ['pelmo://teenagerModeClose', '/teenagerModeCreate'],
  ['javascript:alert(1)', null],
])('%s opens %s', async (link, opened, fromOutside = opened) => {
  const { jump, outside } = await openMainPage()
  await jump.handleLink(link)
  // A null in the table means that the link is refused and the main page stays alone.
  expect(routeHistory()).toEqual(opened ? ['/main', opened] : ['/main'])
  // Clears away what the first pass opened, so the second pass, with the same link from outside,
  // starts from the main page again.
  backToMain()
  const followed = jump.handleLink(new OutsideLink(link))
  // Where the outcome differs, a question stands open and the link settles only after an answer.
  // Awaiting it would hang the test, so the stack is polled instead.
  if (fromOutside === opened) await followed
  await expect.poll(routeHistory).toEqual(fromOutside ? ['/main', fromOutside] : ['/main'])
  // Neither pass may hand an address to the callback, and that includes the `javascript:` row.
  expect(outside).toEqual([])
})

test('a link into a room waits for the server to say whether there are rooms', async () => {
  const { jump } = await openMainPage()
  // Null stands for a server that has not answered yet, as opposed to true or false.
  remoteFlags.is_switch.value = null
  const followed = jump.handleLink('pelmo://room?id=5')
  // Gives a link that wrongly didn't wait 50 ms to open the room, so the check that follows means
  // something.
  await new Promise((soon) => setTimeout(soon, 50))
  expect(routeHistory()).toEqual(['/main'])
  remoteFlags.is_switch.value = true
  await followed
  expect(routeHistory()).toEqual(['/main', '/room?id=5'])
})

test('a link from outside enters a room only once the person has said so', async () => {
  const { jump } = await openMainPage()
  const follow = async (answer: boolean) => {
    // Not awaited here, because the link settles only after the question is closed with an answer
    // two lines further on.
    const followed = jump.handleLink(new OutsideLink('pelmo://room?id=5&operation=3'))
    await expect.poll(() => currentRoute()).toBe('enter_room_by_link')
    layers.peek().at(-1)!.close(answer)
    await followed
    return currentRoute()
  }
  // The refusal comes first and leaves the main page on top, so the second round starts from the
  // same place.
  expect(await follow(false)).toBe('/main')
  expect(await follow(true)).toBe('/room?operation=3&id=5')
})

test('a link to room 0 opens any that is open, and the sheet of a chat that stands open opens no second one', async () => {
  const { jump } = await openMainPage()
  provide('IntimacyConfigService', new IntimacyConfigService())
  await jump.handleLink('pelmo://room?id=0')
  // The pattern demands an id that doesn't begin with 0: the manager must have put a real room in
  // place of the 0.
  expect(routeHistory()).toEqual(['/main', expect.stringMatching(/^\/room\?id=[1-9]\d*$/)])
  goBack()
  const link = 'pelmo://intimacy_chat_sheet?target_uid=5'
  await jump.handleLink(link)
  // The page must have loaded before the same link is followed again, since the second link is
  // meant to find the chat standing open. In the end there is one chat page and one sheet over it.
  await layers.peek().at(-1)!.slot.ready
  await jump.handleLink(link)
  await expect.poll(routeHistory).toEqual(['/main', '/chatDetails?operation=3&scene=', '/intimacy_chat_sheet'])
})

test('a link to a tab closes what stands over the main page', async () => {
  const { jump } = await openMainPage()
  void navigateTo('/setting')
  await jump.handleLink('pelmo://main?subPage=message')
  // The setting page is gone and no second main page was added: the tab is selected on the one
  // already there.
  expect(routeHistory()).toEqual(['/main'])
  expect(find('MainPage').selected.peek()).toBe('message')
})

test('links to a tab close nothing that somebody writes, unless they say so, once', async () => {
  const { jump } = await openMainPage()
  void navigateTo('/publishMoment')
  await layers.peek().at(-1)!.slot.ready
  // Registers a text in progress while the publishing page is on top, before the setting page
  // covers it. The links below must therefore find it under another layer.
  noteBegun(reactive('今晚的月亮'))
  void navigateTo('/setting')
  // The refusal has to come first: it leaves all three layers standing, so the second round can
  // ask again about the same stack. Agreement then closes everything over the main page.
  for (const [isSure, left] of [
    [false, ['/main', '/publishMoment', '/setting']],
    [true, ['/main']],
  ] as const) {
    // Two links are followed at the same time, yet closing one alert must settle both. If each
    // asked for itself, the second alert would stay open and `Promise.all` would never finish.
    const following = ['mine', 'message'].map((tab) => jump.handleLink(`pelmo://main?subPage=${tab}`))
    await expect.poll(() => layers.peek().at(-1)!.name).toBe('publish_moment_back_alert')
    layers.peek().at(-1)!.close(isSure)
    await Promise.all(following)
    expect(routeHistory()).toEqual(left)
  }
  // Of the two tabs asked for together, the later one ends up selected.
  expect(find('MainPage').selected.peek()).toBe('message')
})

test('a link to the sky begins a letter there', async () => {
  const { jump } = await openMainPage()
  LocalStore.put('has_shown_balloon_strong_guide', true)
  await jump.handleLink('pelmo://main?subPage=home&operation=send_balloon')
  await expect.poll(routeHistory).toEqual(['/main', 'balloon_dialog'])
})

test('web addresses leave the app', async () => {
  const { jump, outside } = await openMainPage()
  // The address reaches the callback unchanged, and no layer is opened for it in the app.
  await jump.handleLink('https://lumiq.example/levels')
  expect(outside).toEqual(['https://lumiq.example/levels'])
  expect(routeHistory()).toEqual(['/main'])
})

test('who is signed out, or locked as a child, stays where they are', async () => {
  const { jump, user } = await openMainPage()
  // Checks the two conditions one after the other: first a signed-in account that is listed as
  // locked, then no session at all. The same link opens a page in the table above, so the refusal
  // comes from the user's state.
  LocalStore.put('teen_mode_accounts', [user.userId])
  await jump.handleLink('pelmo://develop')
  user.clearSession()
  await jump.handleLink('pelmo://develop')
  expect(routeHistory()).toEqual(['/main'])
})

test('a link opens nothing over a registration, nor over the login page behind it', async () => {
  const { signIn } = await startTestCloud()
  // The user has a session but hasn't finished registering, so being signed in isn't enough to let
  // a link through.
  await signIn({ isRegistered: false })
  installPages()
  void clearStackTo('/login')
  void navigateTo('/registerInfo')
  const outside: string[] = []
  const jump = new JumpManager((url) => outside.push(url))
  // One link of each kind: a page, a tab and a web address. Each could get past a check that
  // covered only the others.
  const links = ['pelmo://setting', 'pelmo://main?subPage=mine', 'https://lumiq.example']
  for (const link of links) await jump.handleLink(link)
  expect(routeHistory()).toEqual(['/login', '/registerInfo'])
  goBack()
  for (const link of links) await jump.handleLink(link)
  // Going back leaves the login page alone, and the same three links must still do nothing. The
  // empty `outside` covers both rounds, so the web address wasn't passed on either time.
  expect([routeHistory(), outside]).toEqual([['/login'], []])
})
