/*
 * Checks which links the app takes as its own: a plain text when the address carries this device's
 * key, an `OutsideLink` otherwise. `startAt` acts as a start of the app by replacing the browser's
 * globals, and the address that a simulated tap on a notification opens is fed back into it.
 */
import { expect, test, vi } from 'vitest'
import { fakeLocalStorage } from '../../testing/fakeLocalStorage'
import { BrowserAppLinks, noticeKey, OutsideLink } from './appLinks'
import { openFromNotice } from './offline/openFromNotice'

const HOME = 'http://localhost:8080/'
const LINK = 'pelmo://room?id=5'

/** The link that the app finds when it starts at this address, and the address that is left. */
function startAt(address: string) {
  const replaceState = vi.fn()
  vi.stubGlobal('location', new URL(address))
  vi.stubGlobal('history', { replaceState })
  vi.stubGlobal('addEventListener', () => {})
  const heard: unknown[] = []
  // `BrowserAppLinks` reads the address while it is constructed, so the stubs above must be in
  // place by then.
  new BrowserAppLinks().listen((link) => heard.push(link))
  return { heard, left: String(replaceState.mock.lastCall?.[2] ?? address) }
}

test('a link in the address comes from outside, unless a notification of this device has opened it', async () => {
  vi.stubGlobal('localStorage', fakeLocalStorage())
  const foreign = `${HOME}?link=${encodeURIComponent(LINK)}`
  // Covers a missing key, an empty one, the word "null", which a missing key turned into text
  // would match, and a wrong one.
  for (const address of [foreign, `${foreign}&key=`, `${foreign}&key=null`, `${foreign}&key=0123`])
    expect(startAt(address).heard).toEqual([new OutsideLink(LINK)])

  const worker = new EventTarget()
  const openWindow = vi.fn(async (_url: string) => {})
  openFromNotice(Object.assign(worker, { clients: { matchAll: async () => [], openWindow } }))
  // `noticeKey()` must give this same key again at the later start, or the link would come out as
  // an `OutsideLink`.
  const data = { ext: JSON.stringify({ link: LINK }), page: HOME, key: noticeKey() }
  const tap = Object.assign(new Event('notificationclick'), { notification: { data, close() {} }, waitUntil() {} })
  worker.dispatchEvent(tap)
  // `waitUntil` does nothing here, so the test polls until the handler has opened the window.
  await expect.poll(() => openWindow.mock.calls.length).toBe(1)
  const { heard, left } = startAt(openWindow.mock.lastCall![0])
  expect(heard).toEqual([LINK])
  expect(left).toBe(foreign) // who copies it to others gives no key away
})
