import { afterAll, vi } from 'vitest'
import './XMLHttpRequest'

// Newer Nodes have a navigator of their own, which speaks the machine's language.
Object.defineProperty(globalThis, 'navigator', { value: { language: 'zh-CN' }, configurable: true, writable: true })

// The next file runs in the same process, with an app of its own: what this one leaves waiting would go on there.
vi.resetModules()
const waiting: NodeJS.Timeout[] = []
const { setTimeout, setInterval } = globalThis
const noted = <Begin extends typeof setTimeout | typeof setInterval>(begin: Begin) =>
  new Proxy(begin, {
    apply(begin, _, values) {
      const timer = Reflect.apply(begin, globalThis, values)
      // Packages outlive the file: they count on what they do at once, and on what would not hold up the process.
      if (values[1] > 1) waiting.push(timer)
      return timer
    },
  })
Object.assign(globalThis, { setTimeout: noted(setTimeout), setInterval: noted(setInterval) })
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  Object.assign(globalThis, { setTimeout, setInterval })
  for (const timer of waiting) if (timer.hasRef()) clearTimeout(timer)
})
