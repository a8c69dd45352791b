import { deviceSuffix } from '../device'
import type { Asks } from './worker'

/** Pictures that stay on this device. What fails gives null. */
export interface PictureStore {
  /** Whether the browser has it in its memory, and can draw it in this very frame. */
  isInMemory(address: string): boolean
  /** The addresses it holds. Settles when this tab gets its turn: one at a time can have it open. */
  open(): Promise<readonly string[] | null>
  read(address: string): Promise<Blob | null>
  /** Fetches a picture and keeps it, unless its server forbids that. True: it is here now. */
  keep(address: string): Promise<boolean | null>
  forget(address: string): void
}

/** Keeps them in the origin's private files, in a worker with an index. */
export class BrowserPictures implements PictureStore {
  private worker: Worker | null = null
  private asked = new Map<number, (answer: any) => void>()
  private lastId = 0

  isInMemory(address: string) {
    const image = new Image()
    image.src = address
    const isComplete = image.complete
    // Taken back at once, the question starts no request.
    image.src = ''
    return isComplete
  }

  open(): Promise<readonly string[] | null> {
    const folder = `pictures${deviceSuffix()}`
    // Only at a safe address does the browser have locks and private files.
    if (!navigator.locks) return Promise.resolve(null)
    return new Promise((opened) => {
      void navigator.locks.request(folder, async () => {
        this.start()
        const addresses = await this.ask('open', folder)
        opened(addresses)
        // The lock lasts as long as the tab.
        if (addresses) await new Promise(() => {})
        this.worker?.terminate()
      })
    })
  }

  read = (address: string) => this.ask('read', address)
  keep = (address: string) => this.ask('keep', address)
  forget = (address: string) => void this.ask('forget', address)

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

  private ask<A extends keyof Asks>(ask: A, value: string): Promise<Awaited<ReturnType<Asks[A]>> | null> {
    const id = ++this.lastId
    this.worker!.postMessage({ id, ask, value })
    return new Promise((answer) => this.asked.set(id, answer))
  }
}
