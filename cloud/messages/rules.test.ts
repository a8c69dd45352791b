/*
 * Checks, against a test cloud that each test starts for itself, who may write to whom, what a
 * refusal says, and what follows from messages: limits, intimacy, reading and answers. start signs
 * somebody in, opens a connection for them and adds ways to make other people. The tests then
 * compare the codes that say brings back with what fetchChatAuth gives for the same peer. Changes
 * to the world run inside world.step, and turnForward brings on what was planned for later.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { fetchChatAuth } from '../../src/im/chat/chatApi'
import { customContent } from '../../src/im/writeMessage'
import { ChatRefusal } from '../../src/models/chatAuth'
import { AccessoryText, SayHiKind } from '../../src/models/chatKinds'
import { ElementType, ImCode, ImImage, ServiceAccount } from '../../src/models/im'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { intimacyBetween, setIntimacy } from '../intimacy/addIntimacy'
import { startLogin } from '../people/logins'
import { addPerson, type Person } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { daysAgo } from '../time'

async function start(who?: Partial<Person>) {
  const cloud = await startTestCloud()
  const { world, origin: url } = cloud
  const me = await cloud.signIn(who)
  // The login is started in a step of its own, so its token exists before the connection opens.
  // Waiting for isConnected keeps a test from speaking or listening too early.
  async function connectionOf(userId: number) {
    const connection = openTestConnection({ url, userId, token: world.step(() => startLogin(world, userId)) })
    await connection.isConnected()
    return connection
  }
  // Only a record in the world, without a connection: somebody to write to, who cannot answer. The
  // given fields are spread last and so win over the defaults, as destroyedAt does below.
  const stranger = (known: Partial<Person> = {}) =>
    world.step(() => addPerson(world, { nickname: '博', isRegistered: true, ...known })).id
  // A stranger with a connection of their own, for tests where the other side speaks or listens
  // too.
  async function join() {
    const id = stranger()
    return { id, ...(await connectionOf(id)) }
  }
  // Where the cloud and the connection share a name, the connection's member wins, because it is
  // spread later.
  return { ...cloud, me, ...(await connectionOf(me.id)), stranger, join }
}

test('the app hears before what the connection would say: both ask the same', async () => {
  const { world, me, say, stranger } = await start()
  // Each case has the expected words, the peer and a change to make first. The key of a block is
  // who blocks, then who is blocked. All cases share one world and nothing is undone, so each
  // block uses another resident, and the teen lock, which lies on the sender, comes last.
  const cases: [string, number, () => void][] = [
    ['对方账号不存在', stranger({ destroyedAt: 1 }), () => {}],
    ['对方账号不存在', 999_999, () => {}],
    ['对方账号不存在', ServiceAccount.system, () => {}],
    ['你已将对方拉黑，无法发送消息', residentIds[3]!, () => world.blocks.put([me.id, residentIds[3]!], 1)],
    ['对方拒收了你的消息', residentIds[4]!, () => world.blocks.put([residentIds[4]!, me.id], 1)],
    ['青少年模式下无法发送消息', residentIds[5]!, () => world.people.change(me.id, { teenLock: 'x' })],
  ]
  for (const [words, peer, prepare] of cases) {
    world.step(prepare)
    // Both are asked after the same change, and the words must agree: as the message of
    // fetchChatAuth and as the desc of the refused send.
    expect([(await fetchChatAuth(peer)).message, await say(peer, '在吗')]).toMatchObject([
      words,
      { code: ImCode.refused, desc: words },
    ])
  }
})

// The columns are a name for the title, the fields of who signs in, and the two refusals expected.
// daysAgo(-1) lies a day ahead, so the membership is still running.
test.each([
  ['anybody', {}, ChatRefusal.messageLimit, ChatRefusal.peopleLimit],
  ['a member', { vipUntil: daysAgo(-1) }, ChatRefusal.memberMessageLimit, ChatRefusal.memberPeopleLimit],
])('%s greets a few strangers, a few times each, until they answer', async (_, who, tooOften, tooMany) => {
  const { me, say, stranger, join } = await start(who)
  // Members get twice as much: 6 messages to one stranger instead of 3, and 16 strangers instead
  // of 8.
  const factor = 'vipUntil' in who ? 2 : 1
  // Only Date stands still; real timers go on, so awaited network calls can still finish.
  vi.useFakeTimers({ toFake: ['Date'] }) // all of it within a millisecond
  // Registered as a hook, so the real clock returns even when an expectation fails.
  onTestFinished(() => void vi.useRealTimers())
  const bo = await join()
  for (let at = 0; at < 3 * factor; at++) expect((await say(bo.id, '在吗')).code).toBe(ImCode.done)
  expect([(await fetchChatAuth(bo.id)).code, (await say(bo.id, '在吗')).code]).toEqual([tooOften, ImCode.refused])
  // Counting starts at 1 because bo is already the first stranger: 1 + 7 makes 8, or 1 + 15 makes
  // 16 for a member. The next stranger is then one too many.
  for (let at = 1; at < 8 * factor; at++) expect((await say(stranger(), '在吗')).code).toBe(ImCode.done)
  expect((await fetchChatAuth(stranger())).code).toBe(tooMany)
  // One answer lifts the limit for bo, although the count of strangers is used up. Photos stay
  // closed, since they depend on intimacy.
  await bo.say(me.id, '在')
  expect((await fetchChatAuth(bo.id)).data).toMatchObject({ chatted: 1, allowSendImg: false })
  expect((await say(bo.id, '太好了')).code).toBe(ImCode.done)
})

test('who likes a voice greets once with it, and cannot send the notice alone', async () => {
  const { say, join } = await start()
  const bo = await join()
  const notice = customContent('sound_card_like')
  const codes: number[] = []
  // Three rounds send six messages, twice what a stranger may get, and all arrive: the notice that
  // follows a text does not use up the limit. The arguments of push run in order, so the text goes
  // first.
  for (let at = 0; at < 3; at++) {
    codes.push((await say(bo.id, '你的声音真好听')).code, (await say(bo.id, notice.data, notice)).code)
  }
  expect(codes).toEqual(codes.map(() => ImCode.done))
  // This notice has no new text before it, so it is refused.
  expect((await say(bo.id, notice.data, notice)).code).toBe(ImCode.refused)
})

test('answers bring two people closer; from level 1 on they send photos, and both read of it', async () => {
  const { world, me, say, heard, join } = await start()
  const bo = await join()
  const photo = () =>
    say(bo.id, '', { elementType: ElementType.image, image: ImImage.of({ url: 'cloud:/pictures/photo/sea-1.webp' }) })
  await say(bo.id, '在吗')
  await say(bo.id, '在吗？')
  await bo.say(me.id, '在')
  expect(intimacyBetween(world, me.id, bo.id)).toBe(2)
  // 18 lies just below level 1: the photo is refused, then one more text tips the balance and the
  // same photo goes through.
  world.step(() => setIntimacy(world, me.id, bo.id, 18))
  expect((await photo()).code).toBe(ImCode.refused)
  await say(bo.id, '终于')
  expect((await photo()).code).toBe(ImCode.done)
  turnForward(world, 1000)
  // Both sides must have the news of the level as their last message, so it has to come after the
  // photo. Delivery takes a moment, hence the poll.
  for (const { heard: list } of [{ heard }, bo]) {
    await expect.poll(() => list.at(-1)?.message.data).toContain('"intimacy_level":1')
  }
})

test('residents read and answer, once for several quick messages; so does who helps', async () => {
  const { world, say, heard, state } = await start()
  const resident = residentIds[6]!
  await say(resident, '在吗')
  await say(resident, '晚安')
  await say(ServiceAccount.customerService, '钻石没有到账')
  // A resident reads within 3 seconds and answers within 6 more, so 20 seconds cover both deeds of
  // all three messages.
  turnForward(world, 20_000)
  // Leaves out whoever sent the first message heard, so that the senders of the answers remain.
  const answered = () => heard.map(({ message }) => message.sender).filter((id) => id !== heard[0]!.message.sender)
  await expect.poll(answered).toEqual(expect.arrayContaining([resident, ServiceAccount.customerService]))
  // arrayContaining would let a second answer pass; the length shows that two quick messages got
  // one.
  expect(answered()).toHaveLength(2)
  expect(state.conversations.get(ServiceAccount.customerService)?.peerReadTo).toBeGreaterThan(0)
})

test('a resident answers whoever takes the first words back and writes them anew', async () => {
  const { world, connection, say, heard } = await start()
  const resident = residentIds[6]!
  const corner = 'assets/icons/im/corner_hi.png'
  const card = { text: '在马', type: SayHiKind.greeting, leftCornerIcon: corner, rightCornerIcon: corner }
  const greeting = customContent('accessory_text', AccessoryText.of(card))
  const { data: first } = await say(resident, greeting.data, greeting)
  await connection.recall(first!)
  await say(resident, '在吗')
  // Both answers fall due here. The one planned for the greeting finds it taken back and stays
  // silent, so exactly one message comes from the resident.
  turnForward(world, 20_000)
  await expect.poll(() => heard.filter(({ message }) => message.sender === resident)).toHaveLength(1)
})
