import { expect, test, vi } from 'vitest'
import { serverNow, setServerTime } from './serverClock'

test('a wrong clock is put right, and a slow line does not put a right one wrong', () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const behind = () => serverNow() - Date.now()
  setServerTime(Date.now() - 3000) // it was on its way for 3 s
  expect(behind()).toBe(0)
  setServerTime(Date.now() + 600_000)
  expect(behind()).toBe(600_000)
  setServerTime(Date.now() + 598_000)
  expect(behind()).toBe(600_000)
  vi.setSystemTime(1_600_000) // the phone has found the right time by itself
  setServerTime(Date.now() - 500)
  expect(behind()).toBe(0)
  vi.useRealTimers()
})
