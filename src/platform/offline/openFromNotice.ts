import { readJson } from '../../models/json'

/** In the service worker: a tap on a notification shows the tab that it came from, or opens it again. */
export function openFromNotice(worker: Worker) {
  async function open(notification: Notification) {
    notification.close()
    const { ext, page, key } = notification.data
    const tabs = await worker.clients.matchAll({ type: 'window', includeUncontrolled: true })
    const tab = tabs.find(({ url }) => url === page)
    if (!tab) return worker.clients.openWindow(withLink(page, ext, key))
    await tab.focus()
    tab.postMessage({ tapped: ext })
  }
  worker.addEventListener('notificationclick', (event) => {
    const tap = event as TapEvent
    tap.waitUntil(open(tap.notification))
  })
}

interface Tab {
  readonly url: string
  focus(): Promise<unknown>
  postMessage(words: unknown): void
}
interface TapEvent extends Event {
  readonly notification: Notification
  waitUntil(work: Promise<unknown>): void
}
interface Worker extends EventTarget {
  readonly clients: {
    matchAll(which: { type: 'window'; includeUncontrolled: boolean }): Promise<readonly Tab[]>
    openWindow(url: string): Promise<unknown>
  }
}

/** The new tab finds the notification's link in its address, and by the key that it is the app's own. */
function withLink(page: string, ext: string, key: string): string {
  const address = new URL(page)
  address.searchParams.set('link', (readJson(ext) as { link: string }).link)
  address.searchParams.set('key', key)
  return address.href
}
