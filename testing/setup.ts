// Runs before each test file: gives Node what the app needs of a browser, and clears what the file leaves behind.
import { afterAll, vi } from 'vitest'
import './XMLHttpRequest'

// Newer Nodes have a navigator of their own, which speaks the machine's language.
Object.defineProperty(globalThis, 'navigator', { value: { language: 'zh-CN' }, configurable: true, writable: true })

// The next file runs in the same process, with modules of its own: timers of this one would go on there.
vi.resetModules()
const waiting: NodeJS.Timeout[] = []
const { setTimeout, setInterval } = globalThis
const remembered = <Begin extends typeof setTimeout | typeof setInterval>(begin: Begin) =>
  new Proxy(begin, {
    apply(begin, _, values) {
      const timer = Reflect.apply(begin, globalThis, values)
      // Packages are loaded once for all files: the timers that they need run at once, or don't keep the process alive.
      if (values[1] > 1) waiting.push(timer)
      return timer
    },
  })
Object.assign(globalThis, { setTimeout: remembered(setTimeout), setInterval: remembered(setInterval) })
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  Object.assign(globalThis, { setTimeout, setInterval })
  for (const timer of waiting) if (timer.hasRef()) clearTimeout(timer)
})
