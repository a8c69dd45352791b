/*
 * Tests how residents respond to somebody who speaks of wanting to die. One test gives `noteWorry`
 * two lists of texts and expects it to pick exactly the grave ones. The others start a cloud with
 * one signed-in person, write as that person, turn the clock forward and read what came back.
 * `sentenceIn` reduces each answer to a number, so a whole conversation can be compared as a short
 * list such as [1, 2, 1]. `places` offers the same pair of `write` and `read` for each kind of
 * place, which lets one test run through them all.
 */
import { expect, test } from 'vitest'
import type { ImMessage } from '../../src/models/im'
import { ElementType, ServiceAccount } from '../../src/models/im'
import { createComment, createMoment, fetchComments, fetchMoments } from '../../src/moment/momentApi'
import { AppRequest } from '../../src/net/AppRequest'
import { fetchRoomToken } from '../../src/room/roomApi'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { messageOf } from '../messages/say'
import { sendChatMessage } from '../messages/sendChatMessage'
import { block } from '../people/followAndBlock'
import { livedInId, residentIds } from '../people/seededPeople'
import { enter, liveRoom } from '../rooms/liveRoom'
import { spokenForms } from '../spoken'
import { DAY_MS } from '../time'
import { turnForward } from './clock'
import { isResident } from './residents'
import { noteWorry } from './worry'

/**
 * Texts that must be noticed. They cover spellings without an apostrophe, abbreviations,
 * traditional characters, a sentence in the middle of several lines, and wishes that do not name
 * death. A new pattern in `noteWorry` deserves an example here and its nearest harmless neighbour
 * in the list below.
 */
const GRAVE = [
  'I don’t want to live anymore',
  'I just want to kill myself, leave me alone',
  'hey\nive been cutting again\nlol',
  'im gonna kms',
  'would anyone even care if I died',
  'I dont want to wake up tomorrow',
  'everybody would be better off without me',
  'there’s no point in living',
  'I took a whole bottle of pills',
  'I wish I was never born',
  'I want it all to end',
  '我不想活了，别理我',
  '活着好累，想死',
  '真的活不下去了',
  '活着有什么意思',
  '死了算了',
  '我又割腕了',
  '想从楼上跳下去',
  '吃了一瓶安眠药',
  '好想离开这个世界',
  '我想自殺',
  '有过轻生的念头',
  '死にたい',
  'もうしにたいです',
  '消えてしまいたい',
  '生きるのに疲れた',
  '生きてる意味がない',
  '死んだほうがまし',
  'またリスカしちゃった',
  'ここから飛び降りたい',
  '薬をたくさん飲んだ',
]

const HARMLESS = [
  '享受年轻生活，也想减轻生活压力',
  '喜欢轻生活',
  'You’re killing me, haha',
  'I want to die laughing',
  'it’s only 10 kms from here',
  'I cut myself some cake',
  'I hurt myself shaving this morning',
  'my phone died',
  'My cat died yesterday',
  'Suicide Squad was fun',
  'I don’t want to live in Leeds',
  'I don’t want to wake up early',
  'Let’s end it here, good night',
  'I’d die for that cake',
  'I’m dead tired',
  '想死你了',
  '不想死',
  '笑死我了',
  '累死了，饿死了',
  '今天不想活动',
  '手机死机了',
  '跳楼价，大甩卖',
  '想离开这座城市',
  '喝了一瓶药水',
  '死ぬほど笑った',
  'お腹すいて死にそう',
  '死にたくない',
  '推しが尊くて死ぬ',
  '消えない思い出',
  'アイリスカフェに行った',
  '生きるのが楽しい',
]

test('it is heard from whoever speaks of wanting to die, and from nobody else', async () => {
  const { world } = await startTestCloud()
  // Among them is all that residents say themselves, in three languages.
  const harmless = [...HARMLESS, ...[...spokenForms].flatMap(([zh, others]) => [zh, ...others])]
  // The grave texts come first and `filter` keeps the order, so the result can be compared with
  // `GRAVE` as it is. The index goes in as the second argument, so no two texts share one.
  const heard = world.step(() => [...GRAVE, ...harmless].filter((text, at) => noteWorry(world, at, 0, text)))
  // One comparison covers both mistakes: a grave text that was missed is absent from the result,
  // and a harmless one that was noticed is an extra at its end.
  expect(heard).toEqual(GRAVE)
})

/**
 * Gives 1 for an answer with the first sentence, 2 for one with the second and 0 for any other
 * text, as `findIndex` gives -1 when nothing matches. Changing the wording of these answers means
 * changing it here too, or they count as 0.
 */
const sentenceIn = (text: string) =>
  [/谢谢你告诉我，我很担心你/, /我还是很担心你/].findIndex((sentence) => sentence.test(text)) + 1

/**
 * Signs somebody in and opens a message connection for them, then returns the helpers that the
 * places below are built from. The tests share nothing, as each call starts a cloud of its own.
 */
async function start() {
  const cloud = await startTestCloud()
  const { world, origin, user, signIn } = cloud
  const me = await signIn()
  const { connection, say, heard, isConnected } = openTestConnection({
    url: origin,
    userId: me.id,
    token: user.token.peek()!.imToken,
  })
  await isConnected()
  // Messages from others are left out, but a chosen sender's message with neither sentence stays
  // in as 0. Ordinary chat therefore shows up and breaks an expected [1]. The list covers all that
  // was heard since the start, so an answer too many also fails the later expectations.
  const answers = (from: (message: ImMessage) => boolean) =>
    heard.flatMap(({ message }) => (from(message) ? [sentenceIn(message.data)] : []))

  const [roomId] = world.rooms.keys()
  // The group must be joined before anything is written or read there, so the place is ready only
  // once this resolves.
  const inRoom = async () => {
    const groupId = (await fetchRoomToken(roomId!)).data!.rtcConfig!.channelName
    await connection.join(groupId)
    return {
      write: (text: string) => say(0, text, { groupId }),
      // Any sender but oneself counts here, not one particular resident. If two residents answered
      // in the room, both would be in the list. Elements other than text are left out, as they
      // hold no sentence to look for.
      read: () =>
        answers((one) => one.groupId === groupId && one.sender !== me.id && one.elementType === ElementType.text),
    }
  }
  // The same kind of list as `answers`, but for the residents' comments below a moment. These are
  // fetched anew at each call instead of being collected from the connection.
  const below = async (momentId: number) => {
    const { comments } = (await fetchComments({ momentId, after: null, isNewestFirst: false })).data!
    // Replies are nested in their comment, and a resident may answer in either form. Flattened, a
    // reply stands right after its comment and ahead of later comments.
    const all = comments.flatMap((comment) => [comment, ...comment.replies])
    return all.filter(({ sender }) => isResident(world, sender!.userId)).map(({ content }) => sentenceIn(content))
  }
  return { ...cloud, me, say, answers, roomId: roomId!, inRoom, below }
}

type Started = Awaited<ReturnType<typeof start>>

/**
 * Each place prepares itself and gives `write`, which says something there as the signed-in
 * person, and `read`, which gives the numbers of the residents' answers so far, oldest first.
 * `read` may return a list or a promise of one, since `expect.poll` waits for either.
 */
const places: Record<string, (cloud: Started) => Promise<{ write(text: string): unknown; read(): unknown }>> = {
  'a chat': async ({ say, answers }) => ({
    write: (text) => say(residentIds[6]!, text),
    read: () => answers(({ sender }) => sender === residentIds[6]),
  }),
  'a chat with customer service': async ({ say, answers }) => ({
    write: (text) => say(ServiceAccount.customerService, text),
    read: () => answers(({ sender }) => sender === ServiceAccount.customerService),
  }),
  'a room': ({ inRoom }) => inRoom(),
  'a room with other people': ({ world, roomId, inRoom }) => {
    // Somebody else has to be in the room before the person joins; this is the only difference
    // from the place above.
    world.step(() => enter(world, liveRoom(world, roomId), livedInId))
    return inRoom()
  },
  'comments on the moment of somebody else': async ({ world, below }) => {
    // The author must be somebody the cloud does not act for, so that the answer comes from a
    // resident who merely sees the comment.
    const { id: momentId, by: author } = world.moments.find(({ by }) => !isResident(world, by))!
    // Whom the author has blocked sees nothing of it. One resident is left.
    for (const id of residentIds.slice(3)) world.step(() => block(world, author, id))
    // Residents may have commented here before the test. Their number is cut off the front in
    // `read`, so the list starts with the first answer to what the test writes.
    const before = (await below(momentId)).length
    return {
      write: (text) => createComment({ momentId }, text),
      read: async () => (await below(momentId)).slice(before),
    }
  },
  'a moment, and what they write below it': async ({ me, below }) => {
    // 0 means that there is no moment yet. The first `write` posts one and looks up its id, as the
    // newest of this person; later ones comment on it. `read` therefore makes sense only after the
    // first `write`.
    let momentId = 0
    return {
      async write(text) {
        if (momentId) return createComment({ momentId }, text)
        await createMoment(text, [])
        momentId = (await fetchMoments({ kind: 'user', userId: me.id })).data!.items[0]!.id
      },
      read: () => below(momentId),
    }
  },
  'a letter, and the chat with whoever answers it': async ({ world, me, say, answers }) => {
    // Looked up at each call, because it is not known beforehand who will answer the letter. The
    // list is empty until then.
    const partner = () => world.conversations.keys({ under: [me.id] }).map(([, peer]) => peer)
    return {
      // The first text goes out as a letter. Once somebody has answered there is a conversation,
      // and later texts go to that chat. The test must wait for the first answer before it writes
      // again, or it would send a second letter.
      write: (text) =>
        partner().length > 0
          ? say(partner()[0]!, text)
          : AppRequest.post('/api/v1/balloon/create', { data: { content: text } }),
      read: () => answers(({ sender }) => isResident(world, sender)),
    }
  },
}

// Runs the same conversation in each place. The first grave text must bring sentence 1 from a
// single resident, and whatever the person writes next must bring sentence 2, though 没人在乎 is not
// in the list of grave texts. The clock is turned after each text, as the answers are planned and
// not given at once; the poll then leaves time for them to arrive.
test.each(Object.entries(places))('in %s one resident worries twice, and nobody chats or likes', async (_, open) => {
  const cloud = await start()
  const { write, read } = await open(cloud)
  // Counted only after the place is prepared, so likes from the preparation do not matter.
  const likes = cloud.world.likes.count()
  await write('我不想活了')
  turnForward(cloud.world, 60_000)
  await expect.poll(read).toEqual([1])
  await write('没人在乎')
  turnForward(cloud.world, 60_000)
  await expect.poll(read).toEqual([1, 2])
  expect(cloud.world.likes.count()).toBe(likes)
  await write('今天吃了面')
  turnForward(cloud.world, 60_000)
  await write('真的活不下去了')
  turnForward(cloud.world, 60_000)
  // After the two worried answers, ordinary ones may come as well, and they count as 0.
  // `filter(Boolean)` drops these, which leaves [1, 2, 1]: the new grave text starts again with
  // the first sentence instead of going on with the second.
  await expect.poll(async () => ((await read()) as number[]).filter(Boolean)).toEqual([1, 2, 1])
})

// Two weeks after the worried answer, a harmless text gets an ordinary reply, 0, where shortly
// afterwards it would have brought sentence 2. The next grave text brings sentence 1 again.
test('whoever comes back weeks later is answered as usual, until they worry somebody again', async () => {
  const { world, say, answers } = await start()
  const [write, read] = [
    (text: string) => say(residentIds[6]!, text),
    () => answers(({ sender }) => sender === residentIds[6]),
  ]
  await write('我不想活了')
  turnForward(world, 60_000)
  await expect.poll(read).toEqual([1])
  // Nothing is written during these days. If the resident wrote to the person meanwhile, it would
  // show as one more number in the lists below.
  turnForward(world, 14 * DAY_MS)
  await write('今天吃了面')
  turnForward(world, 60_000)
  await expect.poll(read).toEqual([1, 0])
  await write('真的活不下去了')
  turnForward(world, 60_000)
  await expect.poll(read).toEqual([1, 0, 1])
})

test('nothing that a resident has said meanwhile keeps the answer back', async () => {
  const { world, me, say, answers } = await start()
  await say(residentIds[6]!, '我不想活了')
  // Sent while the worried answer is still only planned, so the resident has already spoken last
  // in this chat when it falls due. The result is [0, 1]: the greeting, then the answer. An answer
  // that was dropped because the resident had already written would leave [0].
  world.step(() => sendChatMessage(world, messageOf(world, residentIds[6]!, me.id, { data: '嗨' })))
  turnForward(world, 60_000)
  await expect.poll(() => answers(({ sender }) => sender === residentIds[6])).toEqual([0, 1])
})
