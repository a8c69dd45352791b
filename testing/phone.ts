import { afterAll, vi } from 'vitest'

// Newer Nodes have a navigator of their own, which speaks the machine's language.
Object.defineProperty(globalThis, 'navigator', { value: { language: 'zh-CN' }, configurable: true, writable: true })

// The next file runs in the same process.
vi.resetModules()
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
