/*
 * Checks that the wording of a refused parting depends on who answered: the reader's own id gives
 * the text about their own refusal, and a different id gives the one about the other side.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { LetterStatus, RelationResult } from '../../models/relationLetters'
import { releaseOutcome } from './relationResultItems'

test('who says no to a parting reads that it was they', async () => {
  const me = await (await startTestCloud()).signIn()
  const answered = (operatorUid: number) => RelationResult.of({ operatorUid, status: LetterStatus.rejected })
  expect(releaseOutcome(answered(me.id))?.text).toBe('你拒绝了对方的解除%关系申请')
  expect(releaseOutcome(answered(me.id + 1))?.text).toContain('对方拒绝了你')
})
