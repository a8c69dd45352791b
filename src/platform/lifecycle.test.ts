/*
 * Drives `listenLifecycle` with two bare event targets standing in for the window and the
 * document, and compares the states it tells after each simulated event.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { type LifecycleState, listenLifecycle } from './lifecycle'

test('a web page inside the app is no absence, another window is one that ends', async () => {
  const window = new EventTarget()
  const page = Object.assign(new EventTarget(), { hidden: false, hasFocus: (): boolean => true })
  vi.stubGlobal('document', page)
  vi.stubGlobal('addEventListener', window.addEventListener.bind(window))
  onTestFinished(() => void vi.unstubAllGlobals())
  const heard: LifecycleState[] = []
  listenLifecycle((state) => heard.push(state))
  // The first `resumed` is told in a microtask, which has to run before the events below.
  await null

  window.dispatchEvent(new Event('blur'))
  window.dispatchEvent(new Event('focus'))
  expect(heard).toEqual(['resumed'])
  page.hasFocus = () => false
  window.dispatchEvent(new Event('blur'))
  window.dispatchEvent(new Event('focus'))
  expect(heard.splice(0)).toEqual(['resumed', 'inactive', 'resumed'])
  // `visibilitychange` alone changes the state here: a `blur` while hidden is ignored, and the
  // `focus` only repeats `resumed`.
  for (const hidden of [true, false]) {
    page.hidden = hidden
    page.dispatchEvent(new Event('visibilitychange'))
    window.dispatchEvent(new Event(hidden ? 'blur' : 'focus'))
  }
  expect(heard).toEqual(['paused', 'resumed'])
})
