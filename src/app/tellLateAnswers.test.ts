/*
 * Checks how the outcome of a change is told when its answer comes late: one sentence at a time,
 * once, and only to the account that asked. The first two tests hand answers in directly and read
 * the calls of `showToast` under fake timers. The last sends a real request to the test cloud,
 * loses its answer, and resumes the request after a new login.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { provideApp } from '../../testing/provideApp'
import { startTestCloud } from '../../testing/startTestCloud'
import { isAppSeen } from '../core/upToDate'
import { keptDish } from '../home/kitchen/keptDish'
import { mergeEmojiKitchen } from '../home/kitchen/kitchenApi'
import { UserTokenModel } from '../models/session'
import { ApiResponse } from '../net/ApiResponse'
import { AppRequest } from '../net/AppRequest'
import { KeptRequest } from '../net/KeptRequest'
import { tellLateAnswer } from '../net/lateAnswers'
import * as toasts from '../ui/toast'
import { tellLateAnswers, tellUntoldAnswers } from './tellLateAnswers'

test('late answers are told one after the other, each for as long as it takes to read it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const toast = vi.spyOn(toasts, 'showToast')
  provideApp('')
  tellLateAnswers()
  tellLateAnswer(KeptRequest.of({ what: '点赞' }), ApiResponse.success(null)) // shows already
  tellLateAnswer(KeptRequest.of({ what: '送礼物' }), ApiResponse.success(null))
  // As a plain replacement string, `$&` would turn into the text that was matched. It comes out
  // unchanged only because `sentenceFor` passes functions to `replace`.
  tellLateAnswer(KeptRequest.of({ what: '给树施肥' }), new ApiResponse({ status: 'error', message: '钻石不足 $&' }))
  tellLateAnswer(KeptRequest.of({ what: '发评论' }), null)
  const read = () => toast.mock.calls.flat()
  await vi.advanceTimersByTimeAsync(2000)
  expect(read()).toEqual(['刚才的“送礼物”成功了'])
  await vi.advanceTimersByTimeAsync(6000)
  expect(read().slice(1)).toEqual([
    '刚才的“给树施肥”没有成功：钻石不足 $&',
    '没能确认刚才的“发评论”是否成功，请查看一下',
  ])
})

test.each([
  ['the phone is in a pocket', false],
  ['somebody else is signed in', true],
])('an answer that comes while %s is told to who has asked after their next start, and once', async (_, isOther) => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
    isAppSeen.value = true
  })
  const toast = vi.spyOn(toasts, 'showToast')
  // Spying again on the same function gives the same spy, which may still hold the calls of the
  // case before.
  toast.mockClear()
  const { user } = provideApp('')
  /** As at a start: the account is signed in, and whatever waited in memory is gone. */
  const start = async (userId: number) => {
    user.restore(UserTokenModel.of({ userId }))
    tellUntoldAnswers()
    await vi.advanceTimersByTimeAsync(5000)
    // All toasts of this case so far, not just those of this start.
    return toast.mock.calls.flat()
  }
  await start(1)
  tellLateAnswers()
  // With somebody else signed in, the sentence is only stored. Out of view it is queued as well,
  // and that entry must come to nothing once the account has changed.
  if (isOther) await start(2)
  else isAppSeen.value = false
  tellLateAnswer(KeptRequest.of({ what: '送礼物', account: 1 }), ApiResponse.success(null))
  await vi.advanceTimersByTimeAsync(5000)
  user.restore(UserTokenModel.of({ userId: 2 }))
  isAppSeen.value = true
  expect(await start(2)).toEqual([])
  expect(await start(1)).toEqual(['刚才的“送礼物”成功了'])
  // Still the one call from the start before: telling the sentence took it out of the store.
  expect(await start(1)).toHaveLength(1)
})

test('a dish that was paid for stands ready, though the app was closed before the server had answered', async () => {
  const { signIn, lose, origin, user } = await startTestCloud()
  tellLateAnswers()
  const me = await signIn()
  const mend = lose('/api/v1/awesome/emoji_kitchen/merge')
  // The short timeout makes the lost answer end as `unclear` quickly; the later `init` leaves it
  // out again.
  AppRequest.init({ baseURL: origin, timeout: 300 })
  expect((await mergeEmojiKitchen('😀', '☺️')).status).toBe('unclear')
  // As after a restart: nobody waits any more.
  user.clearSession()
  AppRequest.init({ baseURL: origin })
  mend()
  await signIn(me)
  AppRequest.resume()
  // `resume` does not hand back the answer, so the test polls until the late one has put the dish
  // in place.
  await expect.poll(keptDish).toMatchObject({ left: '😀', right: '☺️' })
  expect(keptDish()!.result.mergeId).toBeGreaterThan(0)
})
