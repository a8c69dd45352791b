/*
 * Drives message connections over real sockets and checks what reaches the other person, what the
 * device stores and what outlasts a lost line. `start` gives two connected people, and `startFar`
 * puts a proxy between one of them and the cloud, so that a test can break the line and mend it.
 * An answer settles the call that asked, while news comes separately as events that show in
 * `state`, `heard` and `texts`; hence the polling. Stored chats outlive `dispose`, so a connection
 * opened later for the same person finds them.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Server } from 'socket.io'
import { expect, onTestFinished, test, vi } from 'vitest'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson } from '../../../cloud/people/people'
import { fakeLocalStorage } from '../../../testing/fakeLocalStorage'
import { lockDatabase } from '../../../testing/lockDatabase'
import { openProxy } from '../../../testing/openProxy'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startLimit } from '../../../testing/startLimit'
import { startTestCloud } from '../../../testing/startTestCloud'
import { ImCode } from '../../models/im'

async function start() {
  const cloud = await startTestCloud()
  const { world, origin: url } = cloud
  /** Somebody with a connection of their own. */
  async function join(nickname: string) {
    const { id: userId } = world.step(() => addPerson(world, { nickname, isRegistered: true }))
    const token = world.step(() => startLogin(world, userId))
    // Every call makes one more connection with the same login: without `device` it counts as
    // another tab, with another name as another device.
    const open = (device?: string) => openTestConnection({ url, userId, token, device })
    // The spread copies references once; tests still see later changes because `state` stays the
    // same object.
    const person = { id: userId, token, open, ...open() }
    await person.isConnected()
    return person
  }
  return { ...cloud, mei: await join('梅'), bo: await join('博') }
}

test('what one writes stands with the other at once, and both have it once and in order', async () => {
  const { mei, bo } = await start()
  expect((await mei.say(bo.id, '在吗')).data).toMatchObject({ data: '在吗', number: 1, nickname: '梅' })
  await expect.poll(bo.texts).toEqual(['在吗'])
  await bo.say(mei.id, '在')
  await expect.poll(mei.texts).toEqual(['在吗', '在'])
  const page = await mei.connection.history(bo.id)
  // History comes newest first, the reverse of `texts`, which follows arrival.
  expect(page.data?.map(({ data }) => data)).toEqual(['在', '在吗'])
  expect(bo.state.unread).toMatchObject({ chats: 1, interactions: 0 })
  await bo.connection.markRead(mei.id, bo.heard[0]!.message.number)
  await expect.poll(() => mei.state.conversations.get(bo.id)?.peerReadTo).toBeGreaterThan(0)
  expect(bo.state.unread).toMatchObject({ chats: 0 })
})

test('without a network a start still knows what is unread', async () => {
  const { mei, bo, world } = await start()
  await mei.say(bo.id, '在吗')
  // Writing to the device is not awaited when changes arrive, so the copy has to be there before
  // `dispose` closes the database.
  await expect.poll(() => bo.connection.conversation(mei.id)).toMatchObject({ unread: 1 })
  bo.connection.dispose()
  const token = world.step(() => startLogin(world, bo.id))
  // Nothing answers at this address, so the count can only come from the stored conversations: one
  // chat with 1 unread, less 0 interactions, gives `chats` 1.
  const { state } = openTestConnection({ url: 'http://localhost:1', userId: bo.id, token })
  await expect.poll(() => state.unread).toMatchObject({ chats: 1 })
})

test('while another page keeps the messages locked, chats go on, and what only this device has is kept', async () => {
  const disk = fakeLocalStorage()
  vi.stubGlobal('localStorage', disk)
  onTestFinished(() => void vi.unstubAllGlobals())
  const { mei, bo } = await start()
  await mei.say(bo.id, '在吗')
  await expect.poll(() => bo.connection.stored(mei.id)).toHaveLength(1)
  bo.connection.dispose()
  // Must be the very name that `SocketConnection` builds, so this holds only while `deviceSuffix`
  // adds nothing here.
  const unlock = await lockDatabase(`messages_${bo.id}`)

  const { connection, isConnected, write, texts } = bo.open()
  await isConnected()
  await mei.say(bo.id, '？')
  await expect.poll(texts).toContain('？')
  const { data } = await connection.history(mei.id)
  expect(data?.map((message) => message.data)).toEqual(['？', '在吗'])
  expect(await connection.storedConversations()).toEqual([])
  // `keep` notes the message outside the database before it tries to write, which is why `unsent`
  // can find it despite the lock.
  await connection.keep(write(mei.id, '没发出去', { status: 'failed' }))
  expect(await connection.unsent()).toMatchObject([{ data: '没发出去' }])
  connection.dispose() // the app is closed, and opened anew
  const next = bo.open()
  const stored = async () => (await next.connection.stored(mei.id)).map((message) => message.data)
  // Still locked: `stored` falls back to the unsaved messages, so the older message from the other
  // person is absent.
  expect(await stored()).toEqual(['没发出去'])
  unlock()
  await next.isConnected()
  await expect.poll(stored).toEqual(expect.arrayContaining(['没发出去']))
  // An unsaved copy is deleted only after its database transaction is done, so an empty disk shows
  // that the message has moved over.
  await expect.poll(() => Object.keys(disk)).toEqual([])
})

test('of what the service tells, only what cannot be read is lost', async () => {
  const server = createServer().listen(0)
  const service = new Server(server, { path: '/messages' })
  onTestFinished(() => void service.close())
  service.on('connection', (socket) => {
    // The first entry has a number as its id and is dropped alone; the second, from person 2 to
    // person 1, has to survive it.
    const messages = [{ id: 5 }, { id: 'b', sender: 2, receiver: 1, data: '在', number: 2 }]
    socket.emit('changes', '{')
    socket.emit('changes', JSON.stringify({ list: 'a', last: 2, messages }))
    socket.on('history', (_, answer) => answer('{'))
    // Comes after the changes on purpose: events keep their order, so once `isConnected` settles
    // the changes have been heard and `texts` needs no polling.
    socket.emit('ready')
  })
  const { port } = server.address() as AddressInfo
  const { connection, isConnected, texts } = openTestConnection({
    url: `http://localhost:${port}`,
    userId: 1,
    token: '',
  })
  await isConnected()
  expect(texts()).toEqual(['在'])
  expect(await connection.history(2)).toMatchObject({ code: ImCode.noAnswer, data: null })
})

test('tabs of one device stay side by side, and know what only one of them has', async () => {
  const { mei, bo } = await start()
  const other = mei.open()
  await other.isConnected()
  await mei.connection.keep(mei.write(bo.id, '没发出去', { status: 'failed' }))
  await bo.say(mei.id, '在吗')
  // `keep` tells the other tabs but raises no event in its own, so only `other` hears the unsent
  // message. It travels apart from the service's news, so the order of the two is left open.
  await expect
    .poll(() => [mei.texts(), other.texts()])
    .toEqual([['在吗'], expect.arrayContaining(['没发出去', '在吗'])])
  // The list mixes a message that the service has with one that it does not. One with a number
  // above 0 is enough to ask the service; after its consent both are deleted from the database
  // that the tabs share.
  await mei.connection.removeMessages(bo.id, await mei.connection.stored(bo.id))
  await expect.poll(() => other.connection.stored(bo.id)).toEqual([])
  expect([mei.state.isLoggedOut, other.state.isLoggedOut]).toEqual([false, false])
})

test('what one tab takes back from another device, the other tabs of this one have as well', async () => {
  const { mei } = await start()
  const tab = mei.open()
  await tab.isConnected()
  const elsewhere = mei.open('another')
  await expect.poll(() => [mei.state.isConnected, tab.state.isConnected]).toEqual([false, false])
  // Only `tab` is told to take over. Once it is ready it tells its device name to the other tabs,
  // and `mei`, whose connection has ended under the same name, follows.
  tab.connection.takeOver()
  await expect.poll(() => [mei.state.isConnected, tab.state.isConnected]).toEqual([true, true])
  expect(elsewhere.state).toMatchObject({ isConnected: false, isLoggedOut: true })
})

/** Somebody whose connection can be lost, and who has just been written to. */
async function startFar() {
  const { mei, bo, origin, world } = await start()
  const road = await openProxy(() => Number(new URL(origin).port))
  onTestFinished(road.close)
  // From here on only `far` hears and reads for this person, so nothing goes round the proxy.
  bo.connection.dispose()
  const far = openTestConnection({ url: road.url, userId: bo.id, token: bo.token })
  await far.isConnected()
  await mei.say(bo.id, '在吗')
  await expect.poll(far.texts).toEqual(['在吗'])
  return { mei, bo, road, far, world }
}

test('a connection that died unheard stands again at once when it is revived, and tells what was read meanwhile', async () => {
  const { mei, bo, road, far } = await startFar()

  road.break('silent')
  const read = far.connection.markRead(mei.id, far.heard[0]!.message.number)
  // Gives the question time to go out into the silence before the line is mended.
  await new Promise((soon) => setTimeout(soon, 300))
  road.mend()
  expect(far.state.isConnected).toBe(true) // as far as it can tell
  const isLate = startLimit(5000)
  void far.connection.ensureConnected()
  await expect.poll(() => mei.state.conversations.get(bo.id)?.peerReadTo).toBeGreaterThan(0)
  expect(isLate()).toBe(false)
  // The first try got no answer. `ask` tries again under the same 15-second limit once the
  // connection is ready, so the same promise still succeeds.
  expect((await read).code).toBe(ImCode.done)
})

test('who gives up a connection that was only slow does not leave their room', async () => {
  const { bo, road, far, world } = await startFar()
  const { groups } = world.connections!
  const left = vi.fn()
  groups.make('room', { onLeft: left })
  groups.letIn('room', bo.id)
  await far.connection.join('room')
  road.break('late')
  await far.connection.ensureConnected()
  expect(far.state.isConnected).toBe(false)
  road.mend()
  await far.isConnected()
  // Membership has to be asked for anew after a reconnect, though the cloud must not have counted
  // the person as gone in between.
  expect((await far.connection.join('room')).code).toBe(ImCode.done)
  expect(left).not.toHaveBeenCalled()
})

test('a connection that falls silent is noticed within eight seconds, and a try that went out into the silence holds up no other', async () => {
  const { road, far } = await startFar()
  road.break('silent')
  const isLate = startLimit(8000)
  await expect.poll(() => far.state.isConnected).toBe(false)
  expect(isLate()).toBe(false)
  // Leaves time for a reconnect to start while the line is still silent; `ensureConnected` must
  // then get through in spite of it.
  await new Promise((soon) => setTimeout(soon, 1000))
  road.mend()
  void far.connection.ensureConnected()
  await far.isConnected()
})

test('what was read while nobody could hear it is told later, and what has come since is unread', async () => {
  const { mei, bo, road, far } = await startFar()
  road.break('down')
  await expect.poll(() => far.state.isConnected).toBe(false)
  // Looks up the newest heard message at each call, so what arrives afterwards is not marked as
  // read.
  const readLast = () => far.connection.markRead(mei.id, far.heard.at(-1)!.message.number)
  // Gives up after waiting 5 seconds for a connection, and remembers the chat; the next `ready`
  // sends the mark again.
  expect((await readLast()).code).toBe(ImCode.noAnswer)
  road.mend()
  await expect.poll(() => mei.state.conversations.get(bo.id)?.peerReadTo).toBeGreaterThan(0)

  road.break('down')
  await expect.poll(() => far.state.isConnected).toBe(false)
  await mei.say(bo.id, '？')
  road.mend()
  await expect.poll(far.texts).toEqual(['在吗', '？'])
  road.break('down')
  await expect.poll(() => far.state.isConnected).toBe(false)
  // Not awaited, so it waits for the line with the number of '？'. '喂' comes later and stays above
  // that mark, which leaves one unread chat at the end.
  const read = readLast()
  await mei.say(bo.id, '喂')
  road.mend() // sooner than the question is given up
  expect((await read).code).toBe(ImCode.done)
  await expect.poll(far.texts).toEqual(['在吗', '？', '喂'])
  // Lets a late change of the count arrive, since a poll would be content with the first match.
  await new Promise((soon) => setTimeout(soon, 300))
  expect(far.state.unread).toMatchObject({ chats: 1 })
})

test('after signing out nobody reads the chats on this device, and the next login has them all, with what was never sent', async () => {
  const { mei, bo } = await start()
  await mei.say(bo.id, '只告诉你')
  await expect.poll(() => bo.connection.stored(mei.id)).toHaveLength(1)
  // Stored as failed although it says 'sending', and with a place that is no whole number, by
  // which `forget` spares it and returns its id.
  await bo.connection.keep(bo.write(mei.id, '没发出去', { status: 'sending' }))
  expect(await bo.connection.signOut()).toHaveLength(1)

  const thief = openTestConnection({ url: 'http://localhost:1', userId: bo.id, token: '' })
  const texts = async (connection = thief.connection) => (await connection.stored(mei.id)).map(({ data }) => data)
  await expect.poll(() => texts()).toEqual(['没发出去'])
  expect(await thief.connection.storedConversations()).toEqual([])
  thief.connection.dispose()

  const next = bo.open()
  await next.isConnected()
  // `forget` deleted the place too, so the handshake carries none and the copy has to start anew.
  expect(next.state.anews).toBe(1)
  expect((await next.connection.history(mei.id)).data).toMatchObject([{ data: '只告诉你' }])
  // `history` does not wait until its page is stored, hence the poll. The unsent message was
  // placed behind those known when it was written, so it comes first here.
  await expect.poll(() => texts(next.connection)).toEqual(['没发出去', '只告诉你'])
})
