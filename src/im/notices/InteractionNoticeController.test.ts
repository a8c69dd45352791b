import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers } from '../../core/layers'
import { effect } from '../../core/reactive'
import { MomentNotice, NoticeComment } from '../../models/momentNotice'
import type { showCommentInput } from '../../moment/comments/showCommentInput'
import { momentActions } from '../../moment/MomentActions'
import { createComment, createMoment, fetchMoments } from '../../moment/momentApi'
import { InteractionNoticeController } from './InteractionNoticeController'

test('an answer to a notice is counted wherever its moment is shown', async () => {
  const { signIn } = await startTestCloud()
  const me = await signIn()
  await createMoment('今天的云', [])
  const moment = (await fetchMoments({ kind: 'user', userId: me.id })).data!.items[0]!
  const { data: comment } = await createComment({ momentId: moment.id }, '真好看')
  const shown = momentActions().commentCountOf(moment)
  onTestFinished(effect(() => void shown.value))

  const notices = new InteractionNoticeController({ arguments: undefined, parameters: {} } as unknown as Layer)
  onTestFinished(() => notices.dispose())
  const notice = MomentNotice.of({ momentId: moment.id, comment: NoticeComment.of({ id: comment!.id }) })
  Layer.put(new Layer('/main', null, { load: null as never }), [], 'push')
  void notices.reply(notice)
  const sheet = layers.peek().at(-1)!
  expect(await (sheet.arguments as Parameters<typeof showCommentInput>[0]).onSubmit('谢谢', sheet)).toBe(true)
  await expect.poll(() => shown.value).toBe(2)
})
