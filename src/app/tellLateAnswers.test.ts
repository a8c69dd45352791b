import { expect, onTestFinished, test, vi } from 'vitest'
import { recoveryCount } from '../core/reach'
import { ApiResponse } from '../net/ApiResponse'
import { tellLateAnswer } from '../net/lateAnswers'
import * as toasts from '../ui/toast'
import { tellLateAnswers } from './tellLateAnswers'

test('late answers are told one after the other, each for as long as it takes to read it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const toast = vi.spyOn(toasts, 'showToast')
  const before = recoveryCount.peek()
  tellLateAnswers()
  tellLateAnswer('送礼物', ApiResponse.success(null))
  tellLateAnswer('给树施肥', new ApiResponse({ status: 'error', message: '钻石不足 $&' }))
  tellLateAnswer('发评论', null)
  expect(recoveryCount.peek()).toBeGreaterThan(before)
  const read = () => toast.mock.calls.flat()
  await vi.advanceTimersByTimeAsync(2000)
  expect(read()).toEqual(['刚才的“送礼物”成功了'])
  await vi.advanceTimersByTimeAsync(5000)
  expect(read().slice(1)).toEqual([
    '刚才的“给树施肥”没有成功：钻石不足 $&',
    '没能确认刚才的“发评论”是否成功，请查看一下',
  ])
})
