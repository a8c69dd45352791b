import { deviceSuffix } from '../device'
import type { Asks } from './worker'

/** Pictures that stay on this device. What fails gives null. */
export interface PictureStore {
  /** Whether the browser has it in its memory, and can draw it in this very frame. */
  isInMemory(address: string): boolean
  /** The addresses it holds, and when each expires. Settles when this tab gets its turn: one at a time has it open. */
  open(): Promise<readonly [string, number][] | null>
  read(address: string): Promise<Blob | null>
  /** Fetches a picture and keeps it until the time that comes back, unless its server forbids that. */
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
    // Taken back at once, the question starts no request.
    image.src = ''
    return isComplete
  }

  open(): Promise<readonly [string, number][] | null> {
    // Only at a safe address does the browser have locks and storage of this kind.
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
