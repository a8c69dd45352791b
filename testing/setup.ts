// Runs before each test file: gives Node what the app needs of a browser, and clears what the file leaves behind.
import { afterAll, afterEach, vi } from 'vitest'
import './XMLHttpRequest'

// Newer Nodes have a navigator of their own, which speaks the machine's language.
Object.defineProperty(globalThis, 'navigator', { value: { language: 'zh-CN' }, configurable: true, writable: true })

// The next file runs in the same process, with modules of its own: timers of this one would go on there.
vi.resetModules()
const waiting: NodeJS.Timeout[] = []
const { setTimeout, setInterval } = globalThis

/** So many turns of this process each time limit takes at least. */
const TURNS = 30

/**
 * On a busy machine a time limit would run out before what it limits has had its turn: the app, its cloud and the test
 * share this process. So each wait passes in small parts, and stands still while the process does.
 */
function waitInTurns(run: (...values: unknown[]) => void, ms = 0, ...values: unknown[]) {
  const part = Math.ceil(ms / TURNS)
  if (!(part > 1)) return setTimeout(run, ms, ...values)
  let left = ms
  const timer = setTimeout(() => {
    left -= part
    if (left > 0) timer.refresh()
    else run(...values)
  }, part)
  return timer
}

const remembered = <Begin extends typeof setTimeout | typeof setInterval>(begin: Begin, start: unknown = begin) =>
  new Proxy(begin, {
    apply(_, __, values) {
      const timer = Reflect.apply(start as Begin, globalThis, values)
      // Packages are loaded once for all files: the timers that they need run at once, or don't keep the process alive.
      if (values[1] > 1) waiting.push(timer)
      return timer
    },
  })
Object.assign(globalThis, { setTimeout: remembered(setTimeout, waitInTurns), setInterval: remembered(setInterval) })
// A clock that a test has stopped would stand still for all that follow, in other files as well.
afterEach(() => void vi.restoreAllMocks())
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  Object.assign(globalThis, { setTimeout, setInterval })
  for (const timer of waiting) if (timer.hasRef()) clearTimeout(timer)
})
