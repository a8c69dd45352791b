/*
 * Tests moments and comments from the app's side: who may write, delete and read what, how much,
 * and in which order pages come. Most steps go through the API functions of the app, which act for
 * the person signed in last. The tests turn the clock forward where residents must have time to
 * react, and read or change the world directly where the API would be a detour.
 */
import { expect, test } from 'vitest'
import { MomentImageModel, type MomentModel } from '../../src/models/moment'
import { createComment, createMoment, deleteComment, fetchComments, fetchMoments } from '../../src/moment/momentApi'
import type { CursorPage } from '../../src/net/fetchCursorPage'
import { startTestCloud } from '../../testing/startTestCloud'
import { follow } from '../people/followAndBlock'
import type { Person } from '../people/people'
import { livedInId, residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'

async function start() {
  const cloud = await startTestCloud()
  // Leaves the teller signed in, and so does say below with the writer. Later calls in a test rely
  // on that.
  const tell = async (who: Readonly<Person>, text = '下雨了') => {
    await cloud.signIn(who)
    expect((await createMoment(text, [])).errorMessage).toBe('')
    return (await fetchMoments({ kind: 'user', userId: who.id })).data!.items[0]!
  }
  const say = async (who: Readonly<Person>, scene: Parameters<typeof createComment>[0], text = '嗯') => {
    await cloud.signIn(who)
    return (await createComment(scene, text)).data!.id
  }
  const readComments = async (momentId: number) =>
    (await fetchComments({ momentId, after: null, isNewestFirst: true })).data!
  return { ...cloud, tell, say, readComments }
}

test('residents like what somebody tells, one says so, and who is spoken to writes back', async () => {
  const { world, signIn, tell, say, readComments } = await start()
  const me = await signIn()
  const { id } = await tell(me)
  // Residents do not react within the request; their likes and comments come as time passes.
  turnForward(world, 60_000)
  const [moment] = (await fetchMoments({ kind: 'batch', momentIds: [id] })).data!.items
  expect(moment!.likeCount).toBeGreaterThan(1)
  const { comments } = await readComments(id)
  expect(comments).toHaveLength(1)
  const friend = comments[0]!
  for (const text of ['你好', '在吗', '晚上聊']) await say(me, { commentId: friend.id }, text)
  turnForward(world, 60_000)
  const { replies, repliesTotalCount } = (await readComments(id)).comments[0]!
  // Three of these are my own, so a fourth means that somebody wrote back.
  expect(repliesTotalCount).toBeGreaterThan(3)
  expect(replies[0]).toMatchObject({ sender: { userId: friend.sender!.userId }, receiver: { userId: me.id } })
})

test('a comment is taken back by its writer, the author, or who began the thread, with all answers to it', async () => {
  const { signIn, tell, say, readComments } = await start()
  const [author, beginner, writer, other] = [await signIn(), await signIn(), await signIn(), await signIn()]
  const { id: momentId } = await tell(author)
  const thread = await say(beginner, { momentId })
  for (const [who, isAllowed] of [
    [other, false],
    [author, true],
    [beginner, true],
    [writer, true],
  ] as const) {
    // Each round needs a fresh answer, because the one before is gone if its deletion was allowed.
    const answer = await say(writer, { commentId: thread })
    await signIn(who)
    expect((await deleteComment(answer)).isSuccess).toBe(isAllowed)
  }
  // The thread's first comment, and the one answer that the outsider could not delete.
  expect((await readComments(momentId)).totalCount).toBe(2)
  await signIn(beginner)
  await deleteComment(thread)
  expect(await readComments(momentId)).toMatchObject({ totalCount: 0, comments: [] })
})

const OWN = '/files/media/app/a.jpg'

test.each([
  ['1,500 letters', '字'.repeat(1500), [], true],
  ['more letters', '字'.repeat(1501), [], false],
  ['blanks', ' \n ', [], false],
  ['nine pictures', '好', Array(9).fill(OWN), true],
  ['ten pictures', '好', Array(10).fill(OWN), false],
  ['a picture from elsewhere', '好', [`https://elsewhere.example${OWN}`], false],
])('a moment of %s', async (_, text, paths, isAllowed) => {
  const { signIn, origin } = await start()
  await signIn()
  // A path is resolved against the cloud's origin, but a full address ignores that base, so the
  // picture from elsewhere keeps its foreign host.
  const images = paths.map((path) => MomentImageModel.of({ url: new URL(path, origin).href, width: 1, height: 1 }))
  expect((await createMoment(text, images)).isSuccess).toBe(isAllowed)
})

test('ten comments a day, and as many as they like for members', async () => {
  const { signIn, tell, say } = await start()
  // 1e9 milliseconds are about eleven and a half days, so the membership outlasts the test.
  const [me, member] = [await signIn(), await signIn({ vipUntil: Date.now() + 1e9 })]
  const { id: momentId } = await tell(me)
  for (const who of [me, member]) for (let nth = 0; nth < 10; nth++) await say(who, { momentId })
  // The member wrote last in the loop and is still signed in, so this is the member's eleventh
  // comment.
  expect((await createComment({ momentId }, '还有')).isSuccess).toBe(true)
  await signIn(me)
  expect((await createComment({ momentId }, '还有')).code).toBe(30032)
})

test('a script that tells one moment after the other is stopped before it has filled the square', async () => {
  const { signIn } = await start()
  await signIn()
  const answers = []
  for (let nth = 0; nth < 20; nth++) answers.push(await createMoment('买买买', []))
  // The limit is ten a minute for each person, so of twenty sent in a row the first ten get
  // through.
  expect(answers.filter(({ isSuccess }) => isSuccess)).toHaveLength(10)
})

test('the recommended hold their order while one scrolls, whatever is told meanwhile', async () => {
  const { signIn, tell } = await start()
  const me = await signIn()
  const ids: number[] = []
  // The update step tells a new moment after each page, so the list grows while it is being read.
  // The cursor starts as undefined, which asks for the first page, and null ends the loop.
  for (let after: string | null | undefined; after !== null; await tell(me)) {
    const page: CursorPage<MomentModel> = (await fetchMoments({ kind: 'recommend', after })).data!
    ids.push(...page.items.map(({ id }) => id))
    after = page.next
  }
  // Had the new moments pushed the order along, some ids would come twice.
  expect(new Set(ids).size).toBe(ids.length)
  const newest = (await fetchMoments({ kind: 'newest' })).data!.items
  expect(ids.length).toBeGreaterThan(newest.length)
  // My moments stand among the newest but were told after the scrolling began, so none may turn up
  // in what was scrolled through.
  expect(ids.filter((id) => newest.some((moment) => moment.id === id && moment.userId === me.id))).toEqual([])
})

test('the feed holds what the followed have told, the newest first, and page after page', async () => {
  const { world, signIn } = await start()
  const me = await signIn()
  const followed = [livedInId, ...residentIds.slice(3, 20)]
  // The follows are written straight into the world inside one step, without signing in or sending
  // requests.
  world.step(() => followed.forEach((id) => void follow(world, me.id, id)))
  const ids: number[] = []
  for (let after: string | null | undefined; after !== null; ) {
    const page: CursorPage<MomentModel> = (await fetchMoments({ kind: 'follow', after })).data!
    ids.push(...page.items.map(({ id }) => id))
    after = page.next
  }
  const told = world.moments.values({ isReversed: true, fits: ({ by }) => followed.includes(by) })
  // A page holds at most 20, so more than that proves that the loop crossed from one page to the
  // next.
  expect(told.length).toBeGreaterThan(20)
  expect(ids).toEqual(told.map(({ id }) => id))
})
