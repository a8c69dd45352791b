import { onTestFinished, vi } from 'vitest'

/** Lets timers and the clock run twenty times as fast until the test ends. */
export function speedUpTime() {
  const wait = setTimeout
  let isOver = false
  const go = () => {
    if (isOver) return
    vi.advanceTimersByTime(20)
    wait(go, 1)
  }
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'] })
  go()
  onTestFinished(() => {
    isOver = true
    vi.useRealTimers()
  })
}
