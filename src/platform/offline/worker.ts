/// The service worker: answers requests for the app's own files from this device, so that the app opens offline.

import { openFromNotice } from './openFromNotice'

interface WorkerEvent extends Event {
  waitUntil(work: Promise<unknown>): void
}
interface FetchEvent extends WorkerEvent {
  readonly request: Request
  respondWith(answer: Promise<Response>): void
}
declare const self: EventTarget & {
  /** Everything that was built; the build writes it here. */
  readonly __WB_MANIFEST: { url: string }[]
  readonly registration: ServiceWorkerRegistration
  readonly clients: { claim(): Promise<void> } & Parameters<typeof openFromNotice>[0]['clients']
}

const STORE = 'app'
/** When the server takes longer, the page on this device opens. */
const PATIENCE_MS = 3000
const AT_ONCE = 4
/** After a silent connection the next start goes on. */
const LIMIT_MS = 60_000

const home = self.registration.scope
const isPage = (address: string) => address === home || address.endsWith('.html')
/** Files with their version in the address never change, so they may always come from this device. */
const isLasting = (address: string) =>
  address.startsWith(`${home}code/`) || (address.startsWith(`${home}assets/`) && address.includes('.svg?'))

const addresses = self.__WB_MANIFEST.map(({ url }) => {
  if (url === 'index.html') return home
  return home + url + (url.endsWith('.svg') ? `?${import.meta.env.VITE_PICTURES}` : '')
})
const pages = addresses.filter(isPage)
const files = addresses.filter(isLasting)

async function keepAll() {
  const store = await caches.open(STORE)
  const kept = new Set((await store.keys()).map(({ url }) => url))
  const missing = files.filter((file) => !kept.has(file))
  for (let at = 0; at < missing.length; at += AT_ONCE) {
    await Promise.all(missing.slice(at, at + AT_ONCE).map((file) => keep(store, file)))
  }
  // Last, so that a kept page has all files that it needs.
  for (const page of pages) await keep(store, page)
}

async function keep(store: Cache, address: string) {
  const cache = isPage(address) ? 'no-cache' : 'default'
  const answer = await fetch(address, { priority: 'low', cache, signal: AbortSignal.timeout(LIMIT_MS) })
  if (!answer.ok) throw new Error(`${answer.status} ${address}`)
  const code = isPage(address) ? (await answer.clone().text()).match(/code\/[\w.-]+/g) : null
  if (code?.some((file) => !files.includes(home + file))) throw new Error('A newer version has just come')
  await store.put(address, answer)
}

// Runs when the last tab of the older version is closed.
async function dropOld() {
  await self.clients.claim()
  // The next version is adding its files already.
  if (self.registration.installing) return
  const store = await caches.open(STORE)
  for (const request of await store.keys()) if (!addresses.includes(request.url)) await store.delete(request)
}

async function openPage(request: Request, page: string) {
  const fresh = fetch(request)
  const patience = new Promise<null>((end) => setTimeout(end, PATIENCE_MS, null))
  const answer = await Promise.race([fresh.catch(() => null), patience])
  if (answer && answer.status < 500) return answer
  return (await caches.match(page)) ?? fresh
}

async function openFile(request: Request) {
  return (await caches.match(request, { ignoreVary: true })) ?? fetch(request)
}

openFromNotice(self)
self.addEventListener('install', (event) => (event as WorkerEvent).waitUntil(keepAll()))
self.addEventListener('activate', (event) => (event as WorkerEvent).waitUntil(dropOld()))
self.addEventListener('fetch', (event) => {
  const asked = event as FetchEvent
  const { request } = asked
  const page = request.url.replace(/[?#].*/, '')
  if (request.mode === 'navigate' && pages.includes(page)) asked.respondWith(openPage(request, page))
  else if (isLasting(request.url)) asked.respondWith(openFile(request))
})
