/*
 * Logs the ImManager in to a test cloud over real connections, and follows what it shows across a
 * takeover by another device, a new start and a change of account. login returns the function that
 * ends it; the tests either call that themselves or give it to the session to keep.
 */
import { IDBFactory } from 'fake-indexeddb'
import { expect, onTestFinished, test } from 'vitest'
import { sayAnythingFor } from '../../cloud/messages/say'
import { startLogin } from '../../cloud/people/logins'
import { addPerson } from '../../cloud/people/people'
import { residentIds } from '../../cloud/people/seededPeople'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { effect } from '../core/reactive'
import { find } from '../core/services'

test('who was asked about while the account was in use elsewhere shows as online once it is back, until they go', async () => {
  const { world, signIn, user, origin: url } = await startTestCloud()
  const me = await signIn()
  const im = find('ImManager')
  const token = user.accessToken!
  user.session!.keep(im.login(me.id, token))
  await expect.poll(() => im.isConnected.value).toBe(true)
  // The same account on a second device takes the connection over, which isElsewhere reports.
  openTestConnection({ url, userId: me.id, token, device: 'another' })
  await expect.poll(() => im.isElsewhere.value).toBe(true)

  const bo = world.step(() => addPerson(world, { isRegistered: true })).id
  const theirs = openTestConnection({ url, userId: bo, token: world.step(() => startLogin(world, bo)) })
  await theirs.isConnected()
  await im.getUserStatus([bo])
  // Asked in the meantime, the status is unknown, not false.
  expect(im.userStatuses.value.get(bo)).toBeUndefined()
  await im.comeBack()
  // Nobody asks a second time: the earlier question is answered after coming back, and later
  // changes still follow.
  await expect.poll(() => im.userStatuses.value.get(bo)).toBe(true)
  theirs.connection.dispose()
  await expect.poll(() => im.userStatuses.value.get(bo)).toBe(false)
})

// One unread message gives the badge 1, and logging out sets it to 0.
test('the badges of the last start stand at once at the next, and nothing of them reaches another account', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  world.step(() => sayAnythingFor(world, residentIds[0]!, me.id, { data: '早' }))
  const { totalUnread } = find('ImConversationService')
  const stop = find('ImManager').login(me.id, user.accessToken!)
  await expect.poll(() => totalUnread.value).toBe(1)
  stop()
  expect(totalUnread.value).toBe(0)
  const seen: number[] = []
  // An effect runs once at once, so the list begins with 0 and then records each change.
  onTestFinished(effect(() => void seen.push(totalUnread.value)))
  // With the stored chats gone, the 1 that follows cannot have been counted from them.
  globalThis.indexedDB = new IDBFactory() // the browser may hold back the chats for a while
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  // Checked without any await after login: the badge must be there before a connection is.
  expect(seen).toEqual([0, 1])
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  await find('ImConversationService').conversationPage()
  // Connecting and loading the conversations must not make the badge flicker, for instance through
  // 0.
  expect(seen).toEqual([0, 1])
  const other = await signIn()
  user.session!.keep(find('ImManager').login(other.id, user.accessToken!))
  // Again without waiting: the 1 of the first account must not show even for a moment.
  expect(totalUnread.value).toBe(0)
})
