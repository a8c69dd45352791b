import type { PictureStore } from '../platform/pictures/PictureStore'

declare module '../core/services' {
  interface Services {
    ImageCache: ImageCache
  }
}

/** What the first page itself needs goes first. */
const REST_MS = 2000
/** A picture that takes longer from this device is asked for in the network. */
const PATIENCE_MS = 1000
/** Pictures that can be shown again within the same frame. */
const AT_HAND = 300
/** For so long the browser surely still has what it has just drawn. */
const FRESH_MS = 2000
/** Pictures from before the opening that are still kept. */
const CAUGHT_UP = 100

const after = (ms: number) => new Promise<null>((go) => setTimeout(go, ms, null))

/** Shows pictures of the network from this device once they were seen. Until it is open, all of them are new to it. */
export class ImageCache {
  /** When each expires. */
  private kept: Map<string, number> | null = null
  /** When the browser last had it in its memory. */
  private seen = new Map<string, number>()
  private urls = new Map<string, string>()
  private opening: Promise<void> | null = null

  constructor(private store: PictureStore) {}

  /** Happens by itself at the first picture from the network; who comes back has some to find again. */
  open = () => (this.opening ??= this.openAtRest())
  has = (address: string) => (this.kept?.get(address) ?? 0) > Date.now()

  /** The browser has shown it, and can draw it again in this very frame. To ask costs about as much as to draw it. */
  isAtHand(address: string): boolean {
    const seenAt = this.seen.get(address)
    if (seenAt === undefined) return false
    if (Date.now() - seenAt < FRESH_MS) return true
    const isInMemory = this.store.isInMemory(address)
    if (isInMemory) this.seen.set(address, Date.now())
    return isInMemory
  }

  /** Where an image element finds the picture. Null: only in a file of this device, which `read` opens. */
  find(address: string): string | null {
    return this.has(address) ? (this.urls.get(address) ?? null) : address
  }

  /** Opens the file of a picture. Where that fails, the network has it. */
  async read(address: string): Promise<string> {
    const picture = await Promise.race([this.store.read(address), after(PATIENCE_MS)])
    if (picture) return this.putAtHand(address, picture)
    this.kept!.delete(address)
    return address
  }

  /** Keeps a picture that has come from the network, or will soon be wanted. */
  remember(address: string) {
    if (this.seen.has(address)) return
    this.seen.set(address, Date.now())
    if (this.kept) void this.keep(address)
    else void this.open()
  }

  /** For a picture that cannot be shown: its file is gone, or broken. */
  forget(address: string) {
    this.kept?.delete(address)
    this.release(address)
    this.store.forget(address)
  }

  private async openAtRest() {
    await after(REST_MS)
    const all = await this.store.open()
    if (!all) return
    this.kept = new Map(all)
    for (const address of [...this.seen.keys()].slice(-CAUGHT_UP)) void this.keep(address)
  }

  private async keep(address: string) {
    if (this.has(address)) return
    const expiresAt = await this.store.keep(address)
    if (!expiresAt) return
    this.kept!.set(address, expiresAt)
    this.release(address)
  }

  private putAtHand(address: string, picture: Blob): string {
    const url = this.urls.get(address) ?? URL.createObjectURL(picture)
    this.urls.set(address, url)
    if (this.urls.size > AT_HAND) this.release(this.urls.keys().next().value!)
    return url
  }

  // A picture on the screen stays there: the browser needs its address only to load it.
  private release(address: string) {
    URL.revokeObjectURL(this.urls.get(address) ?? '')
    this.urls.delete(address)
  }
}
