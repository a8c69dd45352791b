import { deviceSuffix } from '../device'
import type { Asks } from './worker'

/** Keeps pictures from the network on this device. Failures give null. */
export interface PictureStore {
  /** Whether the browser still has it decoded in memory, and can draw it without delay. */
  isInMemory(address: string): boolean
  /** Gives all kept addresses, and when each expires. Only one tab can have the store open: the others wait. */
  open(): Promise<readonly [string, number][] | null>
  read(address: string): Promise<Blob | null>
  /** Fetches and keeps a picture. Gives the time when it expires; null when its server forbids keeping it. */
  keep(address: string): Promise<number | null>
  forget(address: string): void
}

const QUIET_MS = 1000

/** Keeps the pictures in the browser's cache storage, and a worker writes the index of them. */
export class BrowserPictures implements PictureStore {
  private name = `pictures${deviceSuffix()}`
  private worker: Worker | null = null
  private asked = new Map<number, (answer: any) => void>()
  private lastId = 0
  private uses = new Map<string, number>()

  isInMemory(address: string) {
    const image = new Image()
    image.src = address
    const isComplete = image.complete
    // Without this a request would start.
    image.src = ''
    return isComplete
  }

  open(): Promise<readonly [string, number][] | null> {
    // Browsers have locks and this storage only over https and on localhost.
    if (!navigator.locks) return Promise.resolve(null)
    return new Promise((opened) => {
      void navigator.locks.request(this.name, async () => {
        this.start()
        const all = await this.ask('open', this.name)
        opened(all)
        // The lock lasts as long as the tab.
        if (all) await new Promise(() => {})
        this.worker?.terminate()
      })
    })
  }

  async read(address: string) {
    this.noteUse(address)
    const answer = await caches.match(address, { cacheName: this.name }).catch(() => null)
    return answer ? answer.blob() : null
  }

  keep = (address: string) => this.ask('keep', address)
  forget = (address: string) => void this.ask('forget', address)

  private noteUse(address: string) {
    if (this.uses.size === 0) {
      setTimeout(() => {
        void this.ask('noteUses', this.uses)
        this.uses = new Map()
      }, QUIET_MS)
    }
    this.uses.set(address, Date.now())
  }

  private start() {
    this.worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
    this.worker.addEventListener('message', ({ data: { id, answer } }) => {
      this.asked.get(id)?.(answer)
      this.asked.delete(id)
    })
    this.worker.addEventListener('error', () => {
      for (const answer of this.asked.values()) answer(null)
      this.asked.clear()
    })
  }

  private ask<A extends keyof Asks>(ask: A, value: Parameters<Asks[A]>[0]) {
    const id = ++this.lastId
    this.worker!.postMessage({ id, ask, value })
    return new Promise<Awaited<ReturnType<Asks[A]>> | null>((answer) => this.asked.set(id, answer))
  }
}
