import { onTestFinished, vi } from 'vitest'

/** Time goes twenty times as fast until the test ends: for whoever counts by timers or by the clock. */
export function hurry() {
  const wait = setTimeout
  let isOver = false
  const go = () => {
    if (isOver) return
    vi.advanceTimersByTime(20)
    wait(go, 1)
  }
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  go()
  onTestFinished(() => {
    isOver = true
    vi.useRealTimers()
  })
}
