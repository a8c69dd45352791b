import { withoutSize } from '../models/pictureAddress'
import type { PictureStore } from '../platform/pictures/PictureStore'
import { deviceNow } from '../platform/serverClock'
import { isLarger } from './thumbnail'

/** Keeps pictures from the network on this device. Until its store is open, all pictures come from the network. */
export class ImageCache {
  /** When each kept picture expires, by its address; null until the store is open. */
  private kept: Map<string, number> | null = null
  /** When the browser last had it in its memory. */
  private seen = new Map<string, number>()
  private urls = new Map<string, string>()
  /** The address of the largest size that was seen of each picture. */
  private largest = new Map<string, string>()
  private opening: Promise<void> | null = null

  constructor(private store: PictureStore) {}

  /** Runs by itself when the first picture is shown. Call it earlier if there may be kept pictures. */
  open = () => (this.opening ??= this.openAtRest())
  has = (address: string) => (this.kept?.get(address) ?? 0) > deviceNow()

  /** Whether the browser still has it in memory, and draws it without delay. Asking costs about as much as drawing. */
  isAtHand(address: string): boolean {
    const seenAt = this.seen.get(address)
    if (seenAt === undefined) return false
    if (performance.now() - seenAt < FRESH_MS) return true
    const isInMemory = this.store.isInMemory(address)
    if (isInMemory) this.seen.set(address, performance.now())
    return isInMemory
  }

  /** The address for an image element. Null: the picture is in a file on this device, so call `read`. */
  find(address: string): string | null {
    return this.has(address) ? (this.urls.get(address) ?? null) : address
  }

  /** Another size of this picture, as an address that can be drawn at once. */
  findOtherSize(address: string): string | null {
    const other = this.largest.get(withoutSize(address))
    if (!other || other === address) return null
    return this.urls.get(other) ?? (this.isAtHand(other) ? other : null)
  }

  /** Opens a kept picture and gives its address; its network address when that fails. */
  async read(address: string): Promise<string> {
    const picture = await Promise.race([this.store.read(address), after(READ_LIMIT_MS)])
    if (picture) return this.putAtHand(address, picture)
    this.kept!.delete(address)
    return address
  }

  /**
   * For a picture that the network does not give: waits until the store is open. Gives another size if only that was
   * seen before; null if none was.
   */
  async readLate(address: string): Promise<string | null> {
    await this.open()
    const known = this.has(address) ? address : this.largest.get(withoutSize(address))
    // One that was seen a moment ago may not be kept yet: the browser has it.
    return known && this.has(known) ? this.read(known) : (known ?? null)
  }

  /** Call when a picture has loaded from the network, or will soon be needed: keeps it on this device. */
  remember(address: string) {
    if (this.seen.has(address)) return
    this.seen.set(address, performance.now())
    this.noteSize(address)
    if (this.kept) void this.keep(address)
    else void this.open()
  }

  /** Call when a kept picture cannot be shown: its file is gone or broken. */
  forget(address: string) {
    this.kept?.delete(address)
    this.release(address)
    this.store.forget(address)
  }

  /** Call at sign-out: photos of chats are among the pictures. */
  async clear() {
    this.seen.clear()
    this.largest.clear()
    await this.open()
    for (const address of this.kept?.keys() ?? []) this.forget(address)
  }

  private async openAtRest() {
    await after(REST_MS)
    const all = await this.store.open()
    if (!all) return
    this.kept = new Map(all)
    for (const address of this.kept.keys()) this.noteSize(address)
    for (const address of [...this.seen.keys()].slice(-MAX_EARLY)) void this.keep(address)
  }

  private noteSize(address: string) {
    const picture = withoutSize(address)
    const known = this.largest.get(picture)
    if (!known || isLarger(address, known)) this.largest.set(picture, address)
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
    if (this.urls.size > MAX_URLS) this.release(this.urls.keys().next().value!)
    return url
  }

  // A picture on the screen stays there: the browser needs its address only to load it.
  private release(address: string) {
    URL.revokeObjectURL(this.urls.get(address) ?? '')
    this.urls.delete(address)
  }
}

/** Lets the first page load first. */
const REST_MS = 2000
/** When reading from this device takes longer, the picture is loaded from the network. */
const READ_LIMIT_MS = 1000
/** How many pictures stay open as object URLs, which show without delay. */
const MAX_URLS = 300
/** For this long the browser surely still has a picture in memory. */
const FRESH_MS = 2000
/** Of the pictures seen before the store was open, so many are kept afterwards. */
const MAX_EARLY = 100

const after = (ms: number) => new Promise<null>((go) => setTimeout(go, ms, null))
