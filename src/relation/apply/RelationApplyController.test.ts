/*
 * Checks that sending without a ring ends in a toast and is still tracked.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { Layer } from '../../core/layers'
import { trackedEvents } from '../../core/tracking'
import { RelationshipConfigModel } from '../../models/intimacy'
import { UserInfoModel } from '../../models/user'
import * as toasts from '../../ui/toast'
import type { RelationApplication } from './applyForRelation'
import { RelationApplyController } from './RelationApplyController'

test('who wants to send the letter without a ring is told to choose one, and it is counted', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const showToast = vi.spyOn(toasts, 'showToast')
  const asked = {
    targetUser: UserInfoModel.of({ userId: 10_014 }),
    relationConfig: RelationshipConfigModel.of({ id: 2 }),
  }
  // Up to the missing ring the controller needs nothing of its layer but `arguments`, so a bare
  // object will do.
  const letter = new RelationApplyController({ arguments: asked } as Layer<RelationApplication>)
  onTestFinished(() => letter.dispose())
  // `send` is null until the rings are known. This person has none to choose from, so
  // `selectedProp` stays null as well.
  await expect.poll(() => letter.send.value).not.toBeNull()
  await letter.send.value!()
  expect(showToast).toHaveBeenLastCalledWith('请选择关系道具')
  // The newest event comes first: opening the letter has already tracked others.
  expect(trackedEvents.peek()[0]!.name).toBe('relation_application_send_click')
})
