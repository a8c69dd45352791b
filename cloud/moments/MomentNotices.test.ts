/*
 * Runs the notices of likes and comments through the app's own API calls against a test cloud,
 * then reads what each person was told straight from the world's tables. The API calls act as
 * whoever signed in last, so the order of the signIn calls decides who likes, answers, deletes or
 * blocks. The helper told parses the stored messages afresh at each call, which lets a test see a
 * notice change after it was sent.
 */
import { expect, test } from 'vitest'
import { ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import { MomentNotice, MomentNoticeAction, MomentNoticeTarget } from '../../src/models/momentNotice'
import {
  createComment,
  createMoment,
  deleteComment,
  fetchMoments,
  likeComment,
  postMomentDelete,
  postMomentLike,
} from '../../src/moment/momentApi'
import { AppRequest } from '../../src/net/AppRequest'
import { changeBlocked } from '../../src/relation/changeBlocked'
import { startTestCloud } from '../../testing/startTestCloud'
import { unreadOf } from '../messages/conversations'

/**
 * Ends with the author signed in, since signing in the guest came after the author's first
 * sign-in. A test that wants the guest to act must switch first.
 */
async function start() {
  const cloud = await startTestCloud()
  const { world, signIn } = cloud
  const [author, guest] = [await signIn(), await signIn()]
  await signIn(author)
  await createMoment('今天的云', [])
  // Creating a moment answers without data, so its id is taken from the author's own list, where
  // the newest comes first.
  const { id: momentId } = (await fetchMoments({ kind: 'user', userId: author.id })).data!.items[0]!
  // The notice lies two levels deep: the message's data is itself JSON text, and the notice is the
  // data field inside it.
  const dataOf = (id: string) => (readJson(ImMessage.fromJson(world.messages.get(id)).data) as { data: any }).data
  /** What somebody was told, the newest first. */
  const told = ({ id }: { id: number }) =>
    world.histories
      .values({ under: [id, ServiceAccount.interactions], isReversed: true })
      .map((message) => MomentNotice.fromJson(dataOf(message)))
  const thank = (itemId: number) =>
    AppRequest.post('/api/v1/interaction/thank', {
      data: { target_type: MomentNoticeTarget.moment, item_id: itemId, operator_id: guest.id },
    })
  return { ...cloud, author, guest, momentId, told, thank }
}

const { like, comment, reply } = MomentNoticeAction

test('people hear once who likes and answers what they wrote, and nothing of themselves', async () => {
  const { signIn, author, guest, momentId, told, world } = await start()
  const { id: own } = (await createComment({ momentId }, '我先说')).data!
  await signIn(guest)
  // Like, take back, like again. The notice of the first like keeps its key of moment, item and
  // person, so the second like adds nothing and four notices are expected below, not five.
  for (const isLiked of [true, false, true]) await postMomentLike(momentId, isLiked)
  await createComment({ momentId }, '像棉花糖')
  const { id: answer } = (await createComment({ commentId: own }, '你说')).data!
  await likeComment(own, true)
  expect(told(author).map(({ actionType, targetType }) => [actionType, targetType])).toEqual([
    [like, MomentNoticeTarget.comment],
    [reply, MomentNoticeTarget.comment],
    [comment, MomentNoticeTarget.moment],
    [like, MomentNoticeTarget.moment],
  ])
  // Index 1 is the answer, because the like of the comment came after it. The author's own first
  // comment left no notice.
  expect(told(author)[1]).toMatchObject({
    target: { content: '我先说' },
    comment: { id: answer, content: '你说' },
    operator: { userId: guest.id, isAuthor: false, isLiked: false },
  })
  expect(unreadOf(world, author.id)).toMatchObject({ interactions: 4 })

  await signIn(author)
  // The answer belongs to the guest, so this like does two things: it tells the guest, and it sets
  // isLiked in the notice by which the author heard of the answer.
  await likeComment(answer, true)
  expect(told(author)[1]!.operator!.isLiked).toBe(true)
  expect(told(guest)).toMatchObject([{ actionType: like, targetType: MomentNoticeTarget.reply }])
})

test('what is gone is gone from the notices too', async () => {
  const { signIn, author, guest, momentId, told } = await start()
  await signIn(guest)
  const { id } = (await createComment({ momentId }, '说错了')).data!
  await postMomentLike(momentId, true)
  await deleteComment(id)
  // The like is newer, so the comment's notice is at index 1. Only its comment part is emptied;
  // the notice itself stays in the list.
  expect(told(author)[1]).toMatchObject({ comment: { isDelete: true, content: '' }, moment: { isDelete: false } })
  await signIn(author)
  await postMomentDelete(momentId)
  expect(told(author)).toMatchObject([{ moment: { isDelete: true } }, { moment: { isDelete: true } }])
})

test('whoever is told of a like can thank for it, once', async () => {
  const { signIn, author, guest, momentId, told, thank, world } = await start()
  expect((await thank(momentId)).isSuccess).toBe(false)
  await signIn(guest)
  await postMomentLike(momentId, true)
  // The guest is signed in here and is also the operator named in the request, so this is a try to
  // thank oneself.
  expect((await thank(momentId)).isSuccess).toBe(false)
  await signIn(author)
  expect((await thank(momentId)).errorMessage).toBe('')
  expect((await thank(momentId)).isSuccess).toBe(false)
  expect(told(author)[0]!.operator!.isThank).toBe(true)
  // However often thanks were tried, the guest's history with the author holds one message.
  expect(world.histories.count({ under: [guest.id, author.id] })).toBe(1)
})

test('whoever is blocked is gone from the notices of both', async () => {
  const { signIn, author, guest, momentId, told, world } = await start()
  const { id } = (await createComment({ momentId }, '有人吗')).data!
  await signIn(guest)
  await createComment({ commentId: id }, '在')
  const other = await signIn()
  await postMomentLike(momentId, true)
  // The blocker here is the one who liked, not the reader of the notice, and the author's notice
  // goes all the same. The next block runs the other way, from reader to operator.
  await changeBlocked(author.id, true)
  expect(told(author)).toMatchObject([{ operator: { userId: guest.id } }])
  await signIn(author)
  await changeBlocked(guest.id, true)
  expect([told(author), told(guest), told(other)]).toEqual([[], [], []])
  // Removed notices must leave the unread count as well, or a badge would point to an empty list.
  expect([author, guest].map(({ id }) => unreadOf(world, id).interactions)).toEqual([0, 0])
})
