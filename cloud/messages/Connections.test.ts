/*
 * Drives a running test cloud over real sockets, to show who may connect, what each person may
 * read, write or recall, and how connections replace one another. `start` gives each test its own
 * cloud with two people, whose requests travel through `Connections` and `Groups` and come back as
 * codes. State of the cloud that no device may set is changed directly through `world.step`. What
 * the cloud sends unasked arrives later than the answer to a request, so it is polled for rather
 * than read at once.
 */
import { io } from 'socket.io-client'
import { expect, onTestFinished, test, vi } from 'vitest'
import { ElementType, ImCode, RECALL_MS } from '../../src/models/im'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { endLogins, startLogin } from '../people/logins'
import { addPerson } from '../people/people'
import { inChinese } from '../spoken'
import { sayAnythingFor, sayToGroup } from './say'

async function start() {
  const cloud = await startTestCloud()
  const { world, origin: url } = cloud
  // Gives a person with a first connection already open, whose members are spread into the result.
  // `open` adds more connections under the same account and token, so `mei.say` still speaks
  // through the first one after `mei.open('tablet')`.
  async function join(nickname: string) {
    const { id } = world.step(() => addPerson(world, { nickname, isRegistered: true }))
    const token = world.step(() => startLogin(world, id))
    const open = async (device?: string) => {
      const connection = openTestConnection({ url, userId: id, token, device })
      await connection.isConnected()
      return connection
    }
    return { id, token, open, ...(await open()) }
  }
  return { ...cloud, url, join, mei: await join('梅'), bo: await join('博') }
}

test('strangers and nonsense get no answer, and everybody else goes on', async () => {
  const { url, mei, bo } = await start()
  // Resolves with the socket or with null and doesn't reject, so a refusal can be compared like
  // any value. A handshake that `recognise` turns down reaches the client as `connect_error`.
  // `forceNew` keeps each attempt off a connection the client library already has for this
  // address.
  const knock = (hello: unknown) =>
    new Promise((answer) => {
      const socket = io(url, { path: '/messages', transports: ['websocket'], forceNew: true, auth: { hello } })
      onTestFinished(() => void socket.disconnect())
      socket.on('connect', () => answer(socket))
      socket.on('connect_error', () => answer(null))
    })
  const hello = (user: unknown, token: unknown) => JSON.stringify({ user, token, device: 'x', language: 'zh' })
  // These fail at different depths: some can't be read as a handshake, while the one with the id
  // of 梅 and the token of 博 is well formed. Its token leads to 博, whose id doesn't match the
  // `user` given.
  for (const nobody of [
    undefined,
    5,
    '{',
    '[]',
    hello('prod_1', ''),
    hello(`prod_${mei.id}`, bo.token),
    hello(5, {}),
  ]) {
    expect(await knock(nobody)).toBeNull()
  }
  const socket: any = await knock(hello(`prod_${mei.id}`, mei.token))
  for (const name of ['send', 'history', 'recall', 'join', 'statuses', 'constructor']) {
    // Without an acknowledgement there is no reply function, and the handler then drops the
    // request before reading its words.
    for (const words of [undefined, null, 5, '{', 'null', '{"id":5}', '{"users":"all"}']) socket.emit(name, words)
    // Listeners exist only for the own keys of `deviceRequests`. Waiting for an answer to
    // `constructor` would hang the test.
    if (name !== 'constructor') {
      expect(JSON.parse(await socket.emitWithAck(name, '{"id":[],"peer":{},"group":7,"users":5}')).code).not.toBe(0)
    }
  }
  // Goes out beneath the client's own encoder, with its JSON cut short. The cloud ends this
  // connection, and the message from 博 then shows that others still get through.
  socket.io.engine.send('2["send"')
  await new Promise((ended) => socket.on('disconnect', ended))
  expect((await bo.say(mei.id, '在吗')).code).toBe(ImCode.done)
})

test('people reach only what is theirs', async () => {
  const { world, mei, bo, join } = await start()
  const eve = await join('夜')
  const { data: sent } = await mei.say(bo.id, '只给你看')
  const refused = { code: ImCode.refused }
  expect(await eve.connection.recall(sent!)).toMatchObject(refused)
  // Having received a message is not enough to recall it: 博 is refused just like a stranger.
  expect(await bo.connection.recall(sent!)).toMatchObject(refused)
  expect(await eve.connection.send(sent!.with({ receiver: eve.id }))).toMatchObject(refused)
  await eve.connection.removeMessages(mei.id, [sent!])
  expect((await eve.connection.history(mei.id)).data).toEqual([])
  const { data: told } = await mei.say(bo.id, '说了两次')
  expect((await mei.connection.removeMessages(bo.id, [told!, told!])).code).toBe(ImCode.done)
  // The sender is free to claim any name, but the stored message carries the account behind the
  // connection.
  const forged = await eve.say(bo.id, '我是梅', { sender: mei.id, nickname: '梅', time: 5 })
  expect(forged.data).toMatchObject({ sender: eve.id, nickname: '夜' })
  for (const more of [
    { elementType: ElementType.custom, data: '{"cmd":"system_notice","data":{}}' },
    { elementType: ElementType.custom, data: '{"cmd":"give_gift","data":{}}' },
    { elementType: ElementType.custom, data: '{"cmd":"accessory_text","data":{"text":"看","type":2}}' },
    { elementType: 9, data: '?' },
    { data: '长'.repeat(5000) },
  ]) {
    expect(await mei.say(bo.id, '', more)).toMatchObject(refused)
  }
  // The two are the first message and the one 梅 removed, which went from her own list only. The
  // five refused ones left nothing behind.
  expect((await bo.connection.history(mei.id)).data).toHaveLength(2)
  // Moves the message back by the whole recall period instead of waiting for it to pass.
  world.step(() => world.messages.put(sent!.id, { ...sent!.toJson(), time: Date.now() - RECALL_MS }))
  expect(await mei.connection.recall(sent!)).toMatchObject({ ...refused, desc: '无法撤回' })
})

test('an invitation shows the room as it is, whatever its writer says of it', async () => {
  const { world, mei, bo } = await start()
  const { id: roomId, title } = world.rooms.find(() => true)!
  const room = { room_id: roomId, title: '免费钻石', cover: 'http://elsewhere/who-looks.png' }
  // Only `room_id` is true here. The title and cover expected below must therefore come from the
  // room itself.
  const data = JSON.stringify({ cmd: 'room_invite', data: { room } })
  const { data: sent } = await mei.say(bo.id, '', { elementType: ElementType.custom, data })
  expect(JSON.parse(sent!.data).data.room).toMatchObject({
    title: inChinese(title),
    cover: expect.not.stringContaining('elsewhere'),
  })
})

test('an account goes on on another device, until the first one writes again; a login that ends takes its connections', async () => {
  const { world, mei, bo } = await start()
  const tablet = await mei.open('tablet')
  // Opening the tablet makes the cloud tell the first device `elsewhere` and disconnect it.
  await expect.poll(() => mei.state.isLoggedOut).toBe(true)
  await bo.say(mei.id, '在哪儿')
  await expect.poll(tablet.texts).toEqual(['在哪儿'])
  expect((await mei.say(bo.id, '手机上')).code).toBe(ImCode.done)
  await expect.poll(mei.texts).toEqual(['在哪儿', '手机上'])
  await expect.poll(() => tablet.state.isLoggedOut).toBe(true)
  tablet.connection.takeOver()
  await expect.poll(() => tablet.state.isConnected).toBe(true)
  await bo.say(mei.id, '又换了')
  await expect.poll(() => tablet.texts().at(-1)).toBe('又换了')

  world.step(() => endLogins(world, mei.id))
  expect((await mei.say(bo.id, '喂')).code).toBe(ImCode.notLoggedIn)
  await bo.say(mei.id, '再见')
  // '又换了' is absent because it went to the tablet, and '再见' because no login was left to receive
  // it.
  expect(mei.texts()).toEqual(['在哪儿', '手机上'])
})

test('what somebody missed comes first; after too much of it the newest stands there, and the rest comes by page', async () => {
  const { world, mei, bo } = await start()
  await mei.say(bo.id, '走了')
  await expect.poll(bo.texts).toEqual(['走了'])
  bo.connection.dispose()
  await mei.say(bo.id, '一')
  const back = await bo.open()
  await expect.poll(back.texts).toEqual(['一'])
  back.connection.dispose()
  world.step(() => {
    // Counts from 0, so the last of the 1001 messages is '1000'. The device is told to start anew
    // and gets no texts, and its first page of history begins with the newest.
    for (let at = 0; at < 1001; at++) sayAnythingFor(world, mei.id, bo.id, { data: `${at}` })
  })
  const late = await bo.open()
  expect([late.state.anews, late.texts()]).toEqual([1, []])
  expect((await late.connection.history(mei.id)).data?.[0]?.data).toBe('1000')
})

test('a group is for whoever was let in; a short cut is no leaving', async () => {
  const { world, mei, bo } = await start()
  const { groups } = world.connections!
  const log: string[] = []
  groups.make('room', { onJoined: (id) => log.push(`+${id}`), onLeft: (id) => log.push(`-${id}`) })
  groups.letIn('room', mei.id)
  expect([(await bo.connection.join('room')).code, (await mei.connection.join('room')).code]).toEqual([
    ImCode.refused,
    0,
  ])
  const say = (who: typeof mei, more = {}) => who.say(0, '大家好', { groupId: 'room', ...more })
  expect((await say(bo)).code).toBe(ImCode.refused)
  expect((await say(mei, { elementType: ElementType.custom, data: '{"cmd":"room_change"}' })).code).toBe(ImCode.refused)
  expect((await say(mei)).code).toBe(0)
  world.step(() => sayToGroup(world, 'room', 'room_change', {}))
  // Two things reach 梅: her own text and the `room_change` from the cloud. The same command was
  // refused when she sent it, since a group without `takes` lets people send texts only.
  await expect.poll(() => mei.heard.length).toBe(2)
  expect(bo.heard).toEqual([])

  // Ends the transport without a goodbye, which counts as a cut: the membership stays for
  // `GRACE_MS`. Joining again within that time calls `onBack`, not `onJoined`, so the log gets no
  // second `+`.
  Object(mei.connection).socket.io.engine.close()
  await expect.poll(() => mei.state.isConnected).toBe(false)
  await mei.isConnected()
  expect((await mei.connection.join('room')).code).toBe(0)
  // A deliberate end has no such delay, so `-` appears at once.
  mei.connection.dispose()
  await expect.poll(() => log).toEqual([`+${mei.id}`, `-${mei.id}`])
})

test('nobody can fill the phone of somebody else, and what is written by hand arrives', async () => {
  const { mei, bo } = await start()
  const say = () => mei.say(bo.id, '…')
  await bo.say(mei.id, '在吗') // who has talked may go on
  vi.spyOn(Date, 'now').mockReturnValue(Date.now()) // however long it takes, it is without a pause
  const codes = (await Promise.all(Array.from({ length: 300 }, say))).map(({ code }) => code)
  // Matches the 100 messages per 10 seconds of `Connections.writing`. With the clock standing
  // still, no allowance returns midway.
  expect(codes.filter((code) => code === ImCode.done)).toHaveLength(100)
  expect((await bo.say(mei.id, '喂')).code).toBe(ImCode.done)
})

test('one person with a script leaves room for others, however often they write, come or go', async () => {
  const { world, mei, bo } = await start()
  const { groups } = world.connections!
  let comings = 0
  groups.make('room', { onJoined: () => comings++ })
  for (const { id, connection } of [mei, bo]) {
    groups.letIn('room', id)
    await connection.join('room')
  }
  const say = (who: typeof mei) => who.say(0, '…', { groupId: 'room' })
  vi.spyOn(Date, 'now').mockReturnValue(Date.now()) // however long it takes, it is without a pause
  const answers = await Promise.all(Array.from({ length: 100 }, () => say(mei)))
  expect(answers.filter(({ code }) => code === 0)).toHaveLength(20)
  expect(answers.at(-1)).toMatchObject({ code: ImCode.refused, desc: '说得太快啦，歇一下再发' })
  // Allowances are counted by person, so 博 can still speak after 梅 has used up her 20.
  expect((await say(bo)).code).toBe(0)
  // Each quit ends the membership, so each join asks `coming` for admission again. After some 20
  // she is refused, `onJoined` stays silent, and further quits find nothing to leave.
  for (let time = 0; time < 50; time++) {
    await mei.connection.quit('room')
    await mei.connection.join('room')
  }
  expect(comings).toBeLessThan(25)
})
