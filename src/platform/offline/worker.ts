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
/** When the server takes longer, what lies on this device is taken. */
const PATIENCE_MS = 3000
const AT_ONCE = 4
/** After a silent connection the next start goes on. */
const LIMIT_MS = 60_000
/** For so long, whoever tries again gets files from the server: what is kept may be what fails. */
const DOUBT_MS = 10_000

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

/** A public network may give its login page in place of any file, and call that a success. */
const isWebPage = (answer: Response) => answer.headers.get('Content-Type')?.startsWith('text/html') ?? false

async function findKept(file: string | Request) {
  const kept = await caches.match(file, { ignoreVary: true })
  return kept && !isWebPage(kept) ? kept : null
}

/** The browser itself may have kept a foreign page for a file: then it has to ask again. */
async function download(file: string | Request, how: RequestInit = {}) {
  const answer = await fetch(file, how)
  return isWebPage(answer) ? fetch(file, { ...how, cache: 'reload' }) : answer
}

async function keepAll() {
  const store = await caches.open(STORE)
  const kept = await Promise.all(files.map(findKept))
  const missing = files.filter((_, at) => !kept[at])
  for (let at = 0; at < missing.length; at += AT_ONCE) {
    await Promise.all(missing.slice(at, at + AT_ONCE).map((file) => keepFile(store, file)))
  }
  // Last, so that a kept page has all files that it needs.
  for (const page of pages) await keepPage(store, page)
}

async function keepFile(store: Cache, file: string) {
  const answer = await download(file, { priority: 'low', signal: AbortSignal.timeout(LIMIT_MS) })
  if (!answer.ok || isWebPage(answer)) throw new Error(`${answer.status} ${file}`)
  await store.put(file, answer)
}

async function keepPage(store: Cache, page: string) {
  const answer = await fetch(page, { priority: 'low', cache: 'no-cache', signal: AbortSignal.timeout(LIMIT_MS) })
  const text = await answer.clone().text()
  if (!answer.ok || !text.includes('<title>Lumiq')) throw new Error(`${answer.status} ${page}`)
  const code = text.match(/code\/[\w.-]+/g)
  if (code?.some((file) => !files.includes(home + file))) throw new Error('A newer version has just come')
  await store.put(page, answer)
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

let doubtedAt = Number.NEGATIVE_INFINITY

async function openFile(request: Request) {
  const kept = await findKept(request)
  if (!kept) return download(request)
  if (performance.now() - doubtedAt > DOUBT_MS) return kept
  return (await renew(request).catch(() => null)) ?? kept
}

async function renew(request: Request) {
  const answer = await download(request, { cache: 'reload', signal: AbortSignal.timeout(PATIENCE_MS) })
  if (!answer.ok || isWebPage(answer)) return null
  await (await caches.open(STORE)).put(request, answer.clone())
  return answer
}

openFromNotice(self)
self.addEventListener('install', (event) => (event as WorkerEvent).waitUntil(keepAll()))
self.addEventListener('activate', (event) => (event as WorkerEvent).waitUntil(dropOld()))
self.addEventListener('message', () => (doubtedAt = performance.now()))
self.addEventListener('fetch', (event) => {
  const asked = event as FetchEvent
  const { request } = asked
  const page = request.url.replace(/[?#].*/, '')
  if (request.mode === 'navigate' && pages.includes(page)) asked.respondWith(openPage(request, page))
  else if (isLasting(request.url)) asked.respondWith(openFile(request))
})
