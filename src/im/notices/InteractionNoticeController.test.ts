/*
 * Runs InteractionNoticeController against a test cloud in which a real account has published a
 * moment. One test thanks a single fan out of two and checks that only that fan counts as thanked.
 * The other sends a reply through the callback given to the comment input, then watches the
 * moment's shared comment count.
 */
import { expect, onTestFinished, test } from 'vitest'
import { Square } from '../../../cloud/moments/Square'
import { addPerson } from '../../../cloud/people/people'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers } from '../../core/layers'
import { effect } from '../../core/reactive'
import { MomentNotice, NoticeComment, NoticeOperator } from '../../models/momentNotice'
import type { showCommentInput } from '../../moment/comments/showCommentInput'
import { momentActions } from '../../moment/MomentActions'
import { createComment, createMoment, fetchMoments } from '../../moment/momentApi'
import { InteractionNoticeController } from './InteractionNoticeController'

test('whoever was thanked can be written to at once, also where the notice stays as it was', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn()
  await createMoment('今天的云', [])
  const moment = (await fetchMoments({ kind: 'user', userId: me.id })).data!.items[0]!
  const fans = world.step(() => [1, 2].map(() => addPerson(world, { isRegistered: true })))!
  for (const fan of fans) world.step(() => new Square(world).like(world.moments.get(moment.id)!, fan.id, true))
  const notices = new InteractionNoticeController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => notices.dispose())
  // Both notices name the same moment, so only the operator's id can tell the two thanks apart.
  const [one, other] = fans.map(({ id }) =>
    MomentNotice.of({ momentId: moment.id, operator: NoticeOperator.of({ userId: id }) }),
  )
  await notices.thank(one!)
  // The notice objects are never changed, so the true comes from what the controller itself
  // remembers.
  expect([one!, other!].map(notices.isThanked)).toEqual([true, false])
})

test('an answer to a notice is counted wherever its moment is shown', async () => {
  const { signIn } = await startTestCloud()
  const me = await signIn()
  await createMoment('今天的云', [])
  const moment = (await fetchMoments({ kind: 'user', userId: me.id })).data!.items[0]!
  const { data: comment } = await createComment({ momentId: moment.id }, '真好看')
  const shown = momentActions().commentCountOf(moment)
  // The effect reads the count for the length of the test, as a screen that shows it would.
  onTestFinished(effect(() => void shown.value))

  const notices = new InteractionNoticeController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => notices.dispose())
  const notice = MomentNotice.of({ momentId: moment.id, comment: NoticeComment.of({ id: comment!.id }) })
  Layer.put(new Layer('/main', null, { load: null as never }), [], 'push')
  void notices.reply(notice)
  const sheet = layers.peek().at(-1)!
  // Plays the part of the input sheet: it hands over the text and its own layer, and true means
  // the reply was accepted.
  expect(await (sheet.arguments as Parameters<typeof showCommentInput>[0]).onSubmit('谢谢', sheet)).toBe(true)
  // One comment from createComment and one reply make 2. It is polled because reply doesn't wait
  // for its refetch.
  await expect.poll(() => shown.value).toBe(2)
})
