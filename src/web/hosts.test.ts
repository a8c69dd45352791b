/*
 * Checks what `trustIn` lets an address ask for, with look-alike hosts and paths that try to leave
 * `/term/` among the cases.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { settings } from '../core/settings'
import { trustIn } from './hosts'

// `URL` resolves `/term/../app` before the pattern sees it; `%2f` stays encoded and fails on its
// percent sign.
test.each([
  ['https://pages.example/levels', 'all'],
  ['https://pages.example.foe.example/levels', null],
  ['http://pages.example/levels', null],
  ['https://media.example/term/cn/agreement.html', 'titleAndBar'],
  ['https://media.example/app/image/0123.html', null],
  ['https://media.example/term/../app/image/0123.html', null],
  ['https://media.example/term/..%2fapp/image/0123.html', null],
  ['https://app.example/', null],
])('%s may ask for: %s', (url, trust) => {
  const before = { ...settings }
  // Registered before the change, so the shared settings return even if the expectation fails.
  onTestFinished(() => void Object.assign(settings, before))
  Object.assign(settings, { h5Host: 'pages.example', mediaHost: 'media.example' })
  vi.stubGlobal('location', new URL('https://app.example/'))
  expect(trustIn(url)).toBe(trust)
})
