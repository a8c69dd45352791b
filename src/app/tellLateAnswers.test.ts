import { expect, onTestFinished, test, vi } from 'vitest'
import { provideApp } from '../../testing/provideApp'
import { isAppSeen } from '../core/upToDate'
import { UserTokenModel } from '../models/session'
import { ApiResponse } from '../net/ApiResponse'
import { tellLateAnswer } from '../net/lateAnswers'
import * as toasts from '../ui/toast'
import { tellLateAnswers, tellUntoldAnswers } from './tellLateAnswers'

test('late answers are told one after the other, each for as long as it takes to read it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const toast = vi.spyOn(toasts, 'showToast')
  provideApp('')
  tellLateAnswers()
  tellLateAnswer('送礼物', ApiResponse.success(null))
  tellLateAnswer('给树施肥', new ApiResponse({ status: 'error', message: '钻石不足 $&' }))
  tellLateAnswer('发评论', null)
  const read = () => toast.mock.calls.flat()
  await vi.advanceTimersByTimeAsync(2000)
  expect(read()).toEqual(['刚才的“送礼物”成功了'])
  await vi.advanceTimersByTimeAsync(6000)
  expect(read().slice(1)).toEqual([
    '刚才的“给树施肥”没有成功：钻石不足 $&',
    '没能确认刚才的“发评论”是否成功，请查看一下',
  ])
})

test('an answer that comes while the phone is in a pocket is told after the next start, once, and to nobody else', async () => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
    isAppSeen.value = true
  })
  const toast = vi.spyOn(toasts, 'showToast')
  toast.mockClear()
  const { user } = provideApp('')
  /** As at a start: the account is signed in, and whatever waited in memory is gone. */
  const start = async (userId: number) => {
    user.restore(UserTokenModel.of({ userId }))
    tellUntoldAnswers()
    await vi.advanceTimersByTimeAsync(5000)
    return toast.mock.calls.flat()
  }
  await start(1)
  tellLateAnswers()
  isAppSeen.value = false
  tellLateAnswer('送礼物', ApiResponse.success(null))
  await vi.advanceTimersByTimeAsync(5000)
  user.restore(UserTokenModel.of({ userId: 2 }))
  isAppSeen.value = true
  expect(await start(2)).toEqual([])
  expect(await start(1)).toEqual(['刚才的“送礼物”成功了'])
  expect(await start(1)).toHaveLength(1)
})
