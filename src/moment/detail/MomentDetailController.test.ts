/*
 * Runs the controller of the detail page against a test cloud, with layers put on the stack by
 * hand and nothing rendered. A moment and its comments are prepared by one account, and a second
 * one then opens the page over a main layer. Writing is played through the handler of the comment
 * sheet, and held answers let a test choose the order in which requests end. The prepared comments
 * are named by rising numbers, so an expected list is mostly a run of numbers.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers, noteBegun } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { AppRequest } from '../../net/AppRequest'
import { changeBlocked } from '../../relation/changeBlocked'
import type { showCommentInput } from '../comments/showCommentInput'
import { momentActions } from '../MomentActions'
import { createComment, createMoment, deleteComment, fetchMoments } from '../momentApi'
import { MomentDetailController } from './MomentDetailController'

const COMMENTS = '/api/v1/moment/comments'

/** Somebody's moment with as many comments as asked for, opened by somebody else. */
async function start(count = 0) {
  const cloud = await startTestCloud()
  // Signed in as a member, because this account writes up to 25 comments in a row below.
  const author = await cloud.signIn({ vipUntil: Date.now() + 1e9 })
  await createMoment('今天的云', [])
  const moment = (await fetchMoments({ kind: 'user', userId: author.id })).data!.items[0]!
  for (let at = 0; at < count; at++) await createComment({ momentId: moment.id }, String(at))
  // Requests go out as whoever signed in last, so a test acts as this second account until it
  // signs in again.
  const me = await cloud.signIn()
  // Hands the record over by default, as a card does. A test passes a number, or null with a query
  // in the name, to take the other ways in.
  const open = async (input: unknown = moment, name = '/momentDetail') => {
    const page = new Layer(name, input, { load: null as never })
    // A layer has to lie below the page, so that tests which close the page can see what is left.
    // A second page in the same test finds one there already.
    if (layers.peek().length === 0) Layer.put(new Layer('/main', null, { load: null as never }), [], 'push')
    Layer.put(page, [], 'push')
    const detail = new MomentDetailController(page)
    onTestFinished(() => {
      detail.dispose()
      // Walks a reversed copy from the top down, so that closing a layer can't disturb the loop.
      for (const layer of layers.peek().toReversed()) layer.close()
    })
    return detail
  }
  return { ...cloud, author, me, moment, open }
}

/**
 * Calls the handler that was passed to the comment input, in place of a tap. It resolves to true
 * when the words were sent, or when the page has closed.
 */
const submit = (sheet: Layer, text: string) =>
  (sheet.arguments as Parameters<typeof showCommentInput>[0]).onSubmit(text, sheet)

/** Writes into the input that `ask` opens. */
async function write(ask: () => Promise<unknown>, text: string) {
  // Not awaited yet, since the promise ends only after the sheet is closed below. The sheet must
  // already be on top when `ask` returns, as the next line takes it from there.
  const done = ask()
  const sheet = layers.peek().at(-1)!
  expect(await submit(sheet, text)).toBe(true)
  sheet.close()
  await done
}

const textsOf = (detail: MomentDetailController) => detail.comments!.loadedItems.value.map(({ content }) => content)
/**
 * Counts up or down with both ends included: numbers(24, 5) gives twenty strings from '24' to '5',
 * numbers(0, 4) gives '0' to '4'.
 */
const numbers = (from: number, to: number) =>
  Array.from({ length: Math.abs(to - from) + 1 }, (_, at) => String(from + Math.sign(to - from) * at))

test('comments written while pages load stand in the list once, in either order', async () => {
  const { open, hold } = await start(25)
  const detail = await open()
  const list = detail.comments!
  const release = hold(COMMENTS)
  const first = list.loadMore()
  // Makes sure that the page was asked for before the new comment is written, so that the two
  // really overlap.
  await release.asked
  await write(detail.writeComment, '新的')
  release()
  await first
  expect(textsOf(detail)).toEqual(['新的', ...numbers(24, 5)])
  await list.loadMore()
  expect(textsOf(detail)).toEqual(['新的', ...numbers(24, 0)])

  await detail.toggleCommentOrder()
  expect(textsOf(detail)).toEqual(numbers(0, 19))
  await write(detail.writeComment, '更新的')
  // Oldest first, the new comment belongs behind 24. Only 0 to 19 are loaded, so it must not show
  // until the later pages reach it.
  expect(textsOf(detail)).toEqual(numbers(0, 19))
  await detail.comments!.loadMore()
  await detail.comments!.loadMore()
  expect(textsOf(detail)).toEqual([...numbers(0, 24), '新的', '更新的'])
})

test('a switch of the order that fails leaves order, name and cursor as they were', async () => {
  const { open, origin } = await start(25)
  const detail = await open()
  await detail.comments!.loadMore()
  // Nothing answers at this port, so the first page of the other order can't load. The next `init`
  // puts the test server back.
  AppRequest.init({ baseURL: 'http://localhost:1' })
  await detail.toggleCommentOrder()
  AppRequest.init({ baseURL: origin })
  expect(detail.comments!.isNewestFirst).toBe(true)
  // The first page comes anew once the server answers again: a page that was on its way is asked for again, as by a list.
  const scrollOn = async () => {
    await detail.comments!.loadMore()
    return textsOf(detail)
  }
  // One call may bring only a part of the 25, so the poll goes on loading until they all stand in
  // the list.
  await expect.poll(scrollOn).toEqual(numbers(24, 0))
})

test('what one has written goes when its author deletes it, and unfolded answers stay', async () => {
  const { open, signIn, author, me, moment } = await start(1)
  const detail = await open()
  const list = detail.comments!
  await list.loadMore()
  const [thread] = list.loadedItems.value
  for (const text of numbers(0, 4)) await createComment({ commentId: thread!.id }, text)
  // Tells the list of the five new answers. Only then is there something to unfold.
  await detail.refresh()
  await list.unfold(list.loadedItems.value[0]!)
  await write(detail.writeComment, '说错了')
  expect(textsOf(detail)).toEqual(['说错了', '0'])
  const { id } = list.loadedItems.value[0]!
  // The comment was written by `me`. Here the author of the moment deletes it, which the page of
  // `me` learns only by the refresh below.
  await signIn(author)
  expect((await deleteComment(id)).isSuccess).toBe(true)
  await signIn(me)
  await detail.refresh()
  expect(textsOf(detail)).toEqual(['0'])
  // The refresh must drop the deleted comment without folding this thread back to its first three
  // answers.
  expect(list.loadedItems.value[0]!.replies.map(({ content }) => content)).toEqual(numbers(4, 0))
  expect(moment.id).toBe(detail.moment.value!.id)
})

test('answers unfold once each, with those that were written meanwhile', async () => {
  const { open, me } = await start(1)
  const detail = await open()
  await detail.comments!.loadMore()
  const thread = () => detail.comments!.loadedItems.value[0]!
  for (const text of numbers(0, 4)) await createComment({ commentId: thread().id }, text)
  await detail.refresh()
  const shown = () => [thread().repliesTotalCount, ...thread().replies.map(({ content }) => content)]
  // The total counts all five answers, though only the newest three came along with the comment.
  expect(shown()).toEqual([5, '4', '3', '2'])
  // Answers '3', the second of the shown replies, while the new one is filed under the comment
  // that began the thread.
  await write(() => detail.reply({ comment: thread().replies[1]!, thread: thread() }), '新的')
  await detail.comments!.unfold(thread())
  // The new answer was put in front by hand and is also on the server, so this would show it twice
  // if unfolding didn't sort out known ones.
  expect(shown()).toEqual([6, '新的', ...numbers(4, 0)])
  // '3' was written by `me` too, so sender and receiver are the same account.
  expect(thread().replies[0]).toMatchObject({ sender: { userId: me.id }, receiver: { userId: me.id } })
})

test('unfolded answers stay unfolded when somebody answers meanwhile, or takes an answer back', async () => {
  const { open, signIn, author } = await start(1)
  await signIn(author) // a member, who may write as much as they like
  const detail = await open()
  const list = detail.comments!
  await list.loadMore()
  const thread = () => list.loadedItems.value[0]!
  const answers: number[] = []
  for (const text of numbers(0, 29)) answers.push((await createComment({ commentId: thread().id }, text)).data!.id)
  await list.renew()
  await list.unfold(thread())
  await list.unfold(thread())
  await createComment({ commentId: thread().id }, '30')
  // The answers were made in order, so index 5 is the text '5', the gap in the list expected
  // below.
  await deleteComment(answers[5]!)
  await list.renew()
  expect(thread().replies.map(({ content }) => content)).toEqual([...numbers(30, 6), ...numbers(4, 0)])
  // The comment and its 30 answers: thirty at first, one more, one less. A button for more answers
  // would make it 32.
  expect(list.rows.value).toHaveLength(31)
})

test('a switch of the order holds, whatever was asked before it', async () => {
  const { open, hold } = await start(25)
  const detail = await open()
  await detail.comments!.loadMore()
  const release = hold(COMMENTS)
  const older = detail.comments!.renew()
  await release.asked
  // Takes a second hold and lets go of it at once, so that the switch can finish while the older
  // renewal still waits.
  hold(COMMENTS)()
  await detail.toggleCommentOrder()
  release()
  // The late answer belongs to the list that was replaced, and must not bring its order back.
  await older
  await detail.comments!.loadMore()
  expect([detail.comments!.isNewestFirst, textsOf(detail)]).toEqual([false, numbers(0, 24)])
})

test('a moment is opened by its number; a deleted one closes the page', async () => {
  const { open, moment, author, signIn } = await start()
  const byNumber = await open(moment.id)
  // Polled, because the constructor starts the load without waiting for it.
  await expect.poll(() => byNumber.moment.value?.content).toBe('今天的云')
  const byLink = await open(null, `/momentDetail?id=${moment.id}`)
  await expect.poll(() => byLink.moment.value?.content).toBe('今天的云')

  await signIn(author)
  await momentActions().delete(moment)
  const gone = await open(moment.id)
  await expect.poll(() => gone.page.isClosed).toBe(true)
  // A card that still shows it hands its record over.
  const old = await open()
  // With a record at hand the page doesn't ask for the moment at once. Here it is loading the
  // comments that brings out the deletion.
  await old.comments!.loadMore()
  await expect.poll(() => old.page.isClosed).toBe(true)
})

test('who answers a comment that was deleted meanwhile no longer sees it, and keeps the words', async () => {
  const { open, moment } = await start(1)
  await createComment({ momentId: moment.id }, '说错了')
  const detail = await open()
  await detail.comments!.loadMore()
  const [thread] = detail.comments!.loadedItems.value
  await deleteComment(thread!.id)
  // Not awaited, as the sheet is left open here and the promise waits for it to close.
  void detail.reply({ comment: thread!, thread: thread! })
  expect(await submit(layers.peek().at(-1)!, '我也是')).toBe(false)
  expect(textsOf(detail)).toEqual(['0'])
})

test('a moment that was deleted while it is read closes with the first word to it', async () => {
  const { open, moment, me, author, signIn } = await start()
  await signIn(author)
  await momentActions().delete(moment)
  await signIn(me)
  const commented = await open()
  await write(commented.writeComment, '还在吗')
  expect(commented.page.isClosed).toBe(true)
  const liked = await open()
  // The like goes through the shared actions and not through the controller, yet the page has to
  // close as well.
  momentActions().likeOf(moment).toggle()
  await expect.poll(() => liked.page.isClosed).toBe(true)
})

test('a moment that is deleted while somebody writes a comment stays with their words, until they close them', async () => {
  const { open, moment, me, author, signIn } = await start()
  await signIn(author)
  await momentActions().delete(moment)
  await signIn(me)
  const detail = await open()
  const isWritten = detail.writeComment()
  const input = layers.peek().at(-1)!
  // Words that were begun keep the page in use, so the load below only marks the moment as gone.
  noteBegun(reactive('写了一半'))
  await detail.load()
  expect(detail.page.isClosed).toBe(false)
  expect(await submit(input, '写了一半')).toBe(false)
  expect([input.isClosed, detail.page.isClosed]).toEqual([false, false])
  input.close()
  await isWritten
  // With the sheet closed, the waiting `writeComment` goes on and closes the page that was kept
  // open for it.
  expect(detail.page.isClosed).toBe(true)
})

test('a link without a number asks for nothing, and the page stays', async () => {
  const { open } = await start()
  const detail = await open(null, '/momentDetail?id=abc')
  // Without a number no list is opened and the load answers null, which must not be taken for a
  // deleted moment.
  expect([detail.comments, detail.moment.value, detail.page.isClosed]).toEqual([null, null, false])
})

test('who is blocked on the way is gone from the comments, and from their number', async () => {
  const { open, moment, signIn, me } = await start(2)
  const bo = await signIn()
  await createComment({ momentId: moment.id }, '我是阿波')
  await signIn(me)
  const detail = await open()
  await detail.comments!.loadMore()
  expect(textsOf(detail)).toEqual(['我是阿波', '1', '0'])
  await changeBlocked(bo.id, true)
  // Three comments less the one by the blocked account leave 2, in the number as in the list.
  await expect.poll(() => [detail.commentCount.value, ...textsOf(detail)]).toEqual([2, '1', '0'])
})

test('whoever blocks the author leaves the page with its sheet, and nothing below it', async () => {
  const { open } = await start()
  const detail = await open()
  // The sheet of options now lies above the page, so blocking has two layers to take away.
  detail.openMore.value!()
  expect((await momentActions().blockAuthor(detail.moment.value!)).isSuccess).toBe(true)
  expect(layers.peek().map(({ path }) => path)).toEqual(['/main'])
})
