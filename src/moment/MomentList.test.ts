/*
 * Runs moment lists and the shared moment actions against a test cloud, to show that a change made
 * in one place reaches the other lists. A test publishes as one person, signs in as the reader and
 * opens lists. Then it acts through `momentActions`, or past it through the bare API, and compares
 * what the lists hold. The shared actions belong to one login, so lists are opened after the
 * sign-in whose actions they should hear.
 */
import { expect, onTestFinished, test } from 'vitest'
import { block } from '../../cloud/people/followAndBlock'
import { startTestCloud } from '../../testing/startTestCloud'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { openSeenWhile } from '../core/upToDate'
import type { MomentModel } from '../models/moment'
import { changeBlocked } from '../relation/changeBlocked'
import { toggleFollow } from '../relation/toggleFollow'
import { momentActions } from './MomentActions'
import { MomentList } from './MomentList'
import { createMoment, fetchMoments, postMomentDelete, postMomentLike } from './momentApi'

async function start() {
  const cloud = await startTestCloud()
  // Leaves `who` signed in, so a test that reads as somebody else has to sign in again afterwards.
  const publishAs = async (who: { id: number }, ...texts: string[]) => {
    await cloud.signIn(who)
    for (const text of texts) expect((await createMoment(text, [])).isSuccess).toBe(true)
  }
  const open = async (...asked: ConstructorParameters<typeof MomentList>) => {
    const list = new MomentList(...asked)
    // Registered before the first page loads, so that the list is disposed of even if loading
    // throws.
    onTestFinished(() => list.dispose())
    await list.loadMore()
    return list
  }
  return { ...cloud, publishAs, open }
}

const textsOf = (list: MomentList) => list.loadedItems.value.map(({ content }) => content)
/**
 * Takes the first match and expects that there is one, so a test gives each moment it looks up its
 * own text.
 */
const find1 = (list: MomentList, text: string) => list.loadedItems.value.find(({ content }) => content === text)!

test('what was published stands on top of the newest and of the own page, and of no other', async () => {
  const { signIn, open } = await start()
  const me = await signIn()
  const lists = [await open('newest'), await open('user', me.id), await open('recommend')]
  await createMoment('下雨了', [])
  // `createMoment` is the bare call and tells no list; this is what makes the listening ones
  // react. It returns nothing to wait for, hence the poll below.
  momentActions().tellPublished()
  const tops = () => lists.map((list) => textsOf(list)[0] === '下雨了')
  await expect.poll(tops).toEqual([true, true, false])
  expect(textsOf(lists[1]!)).toEqual(['下雨了'])
})

test('who comes back to an empty feed from somebody they follow now finds their days there', async () => {
  const { signIn, publishAs } = await start()
  const bo = await signIn()
  await publishAs(bo, '早安')
  await signIn()
  const isSeen = reactive(true)
  const feed = openSeenWhile(isSeen, () => new MomentList('follow'))
  onTestFinished(() => feed.dispose())
  await feed.loadMore()
  expect(textsOf(feed)).toEqual([])
  // The follow happens while the feed is out of sight, so the moment can only come from a load
  // after it is seen again.
  isSeen.value = false
  await toggleFollow(bo.id)
  isSeen.value = true
  await expect.poll(() => textsOf(feed)).toEqual(['早安'])
})

test('the recommended keep their order as they are asked about again, and lose what is gone', async () => {
  const { signIn, publishAs } = await start()
  const bo = await signIn()
  await publishAs(bo, '一', '二', '三')
  await signIn()
  const isSeen = reactive(true)
  const feed = openSeenWhile(isSeen, () => new MomentList('recommend'))
  onTestFinished(() => feed.dispose())
  await feed.loadMore()
  const before = textsOf(feed)
  const gone = find1(feed, '二')
  isSeen.value = false
  await signIn(bo)
  // The bare calls tell no listener. The feed can learn of the deletion and of the like only by
  // asking the server again.
  await postMomentDelete(gone.id)
  await postMomentLike(find1(feed, '三').id, true)
  feed.freshen()
  isSeen.value = true
  await expect.poll(() => textsOf(feed)).toEqual(before.filter((text) => text !== '二'))
  expect(find1(feed, '三').likeCount).toBe(1)
})

test('a like shows wherever the moment stands, on records that were read before and after it', async () => {
  const { signIn, publishAs, open } = await start()
  const mei = await signIn()
  await publishAs(mei, '早安')
  await signIn()
  const [newest, hers] = [await open('newest'), await open('user', mei.id)]
  const likeOn = (list: MomentList) => {
    const { isOn, count } = momentActions().likeOf(find1(list, '早安'))
    return [isOn, count]
  }
  expect(likeOn(newest)).toEqual([false, 0])
  // Likes are kept by the moment's id, so a toggle through one list's record shows on the other's
  // at once, though that record itself still says 0.
  momentActions().likeOf(find1(newest, '早安')).toggle()
  expect(likeOn(hers)).toEqual([true, 1])
  const readAgain = async () => (await fetchMoments({ kind: 'user', userId: mei.id })).data?.items[0]
  await expect.poll(readAgain).toMatchObject({ isLiked: true, likeCount: 1 })
})

test('a deleted moment leaves every list, also pages that were on their way', async () => {
  const { signIn, publishAs, open, hold } = await start()
  const me = await signIn()
  await publishAs(me, '留着', '删掉')
  const lists = [await open('newest'), await open('user', me.id)]
  const release = hold('/api/v1/moment/list')
  const reloaded = lists[0]!.reloadFirstPage()
  // The page has to be asked for before the deletion; otherwise its answer could not be out of
  // date when it arrives.
  await release.asked
  expect(await momentActions().delete(find1(lists[1]!, '删掉'))).toBe(true)
  release()
  await reloaded
  // The deleted moment was published last and would stand first if the late page brought it back.
  // Only the first is compared, as the newest may hold moments of others too.
  expect(lists.map((list) => textsOf(list).slice(0, 1))).toEqual([['留着'], ['留着']])
})

test('whoever is blocked, on whatever page, is gone from the lists with all they wrote', async () => {
  const { signIn, publishAs, open } = await start()
  const bo = await signIn()
  await publishAs(bo, '一', '二')
  const me = await signIn()
  const newest = await open('newest')
  const byBo = ({ userId }: MomentModel) => userId === bo.id
  expect(newest.loadedItems.value.filter(byBo)).toHaveLength(2)
  await changeBlocked(bo.id, true)
  expect(newest.loadedItems.value.filter(byBo)).toHaveLength(0)
  // Before this the list dropped them because it was told of the block; now the server's own
  // answer has to leave them out as well.
  await newest.reloadFirstPage()
  expect(newest.loadedItems.value.filter(byBo)).toHaveLength(0)

  // Nor does the other see a thing any more.
  await publishAs(me, '三')
  await signIn(bo)
  expect(textsOf(await open('user', me.id))).toEqual([])
})

test('a follow shows at once, and goes back when it is refused', async () => {
  const { signIn, publishAs, open, world } = await start()
  const bo = await signIn()
  await publishAs(bo, '嗨')
  const me = await signIn()
  const moment = find1(await open('newest'), '嗨')
  const isFollowing = () => find('FollowStatusStore').isFollowing(bo.id)
  expect(isFollowing()).toBe(false)
  // Done in the cloud's world directly, so the app hears nothing of the block and still tries to
  // follow.
  world.step(() => block(world, bo.id, me.id))
  // Not awaited: the follow is set before the request is answered, and the next line has to look
  // before the refusal takes it back.
  momentActions().followAuthor(moment)
  expect(isFollowing()).toBe(true)
  await expect.poll(isFollowing).toBe(false)
})

test('a follow whose answer comes late does not undo that one has unfollowed them since', async () => {
  const { signIn, publishAs, open, world, hold } = await start()
  const bo = await signIn()
  await publishAs(bo, '嗨')
  const me = await signIn()
  const moment = find1(await open('newest'), '嗨')
  const release = hold('/api/v1/relation/follow')
  momentActions().followAuthor(moment)
  // Waits until the server has recorded the follow, whose answer is still held. The unfollow below
  // is then certain to come second.
  await expect.poll(() => world.follows.has([me.id, bo.id])).toBe(true)
  hold('/api/v1/relation/follow')() // those that follow pass
  await toggleFollow(bo.id)
  release()
  // The state is right already, so a poll would pass before the late answer had any effect. The
  // pause gives it time to do harm.
  await new Promise((soon) => setTimeout(soon, 100))
  expect([world.follows.has([me.id, bo.id]), find('FollowStatusStore').isFollowing(bo.id)]).toEqual([false, false])
})

test('while one follow has no answer, others can be followed', async () => {
  const { signIn, publishAs, open, world, hold } = await start()
  const people = [await signIn(), await signIn()]
  // The person's id serves as the text, by which the moment is found again below.
  for (const one of people) await publishAs(one, `${one.id}`)
  const me = await signIn()
  const newest = await open('newest')
  const release = hold('/api/v1/relation/follow')
  for (const { id } of people) void momentActions().followAuthor(find1(newest, `${id}`))
  // No answer has been let through yet. If the second follow waited for the first, its pair would
  // not turn up here and the poll would run out.
  await expect.poll(() => people.every(({ id }) => world.follows.has([me.id, id]))).toBe(true)
  release()
})
