const held = new Map<string, ReturnType<typeof setTimeout>>()
const waiting = new Map<string, ReturnType<typeof setTimeout>>()

/** Runs at once, but at most once in `windowMs` for a key. True when it did not run. */
export function throttle(key: string, windowMs: number, run: () => void): boolean {
  if (held.has(key)) return true
  held.set(
    key,
    setTimeout(() => held.delete(key), windowMs),
  )
  run()
  return false
}

export function cancelThrottle(key: string) {
  clearTimeout(held.get(key))
  held.delete(key)
}

/** Runs once `waitMs` have passed without another call for the same key. */
export function debounce(key: string, waitMs: number, run: () => void) {
  cancelDebounce(key)
  waiting.set(
    key,
    setTimeout(() => {
      waiting.delete(key)
      run()
    }, waitMs),
  )
}

export function cancelDebounce(key: string) {
  clearTimeout(waiting.get(key))
  waiting.delete(key)
}
