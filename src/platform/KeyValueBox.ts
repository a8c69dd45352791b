import { readJson, writeJson } from '../models/json'
import { LOCKED_MS } from './BrowserDatabase'
import { deviceSuffix } from './device'

export type Stored =
  null | boolean | number | bigint | string | readonly unknown[] | { readonly [key: string]: unknown }

/** Small lasting values, all at hand in memory. */
export interface KeyValueBox {
  get(key: string): Stored | undefined
  put(key: string, value: Stored): void
  delete(key: string): void
  keys(): string[]
  clear(): void
  /** Runs when another tab of this device has changed the value. */
  watch(key: string, run: () => void): void
}

export class MemoryBox implements KeyValueBox {
  protected values = new Map<string, Stored>()
  private watchers: [key: string, run: () => void][] = []

  get(key: string) {
    return this.values.get(key)
  }
  put(key: string, value: Stored) {
    this.values.set(key, value)
  }
  delete(key: string) {
    this.values.delete(key)
  }
  keys() {
    return [...this.values.keys()]
  }
  clear() {
    for (const key of this.keys()) this.delete(key)
  }
  watch(key: string, run: () => void) {
    this.watchers.push([key, run])
  }

  /** Another tab has changed a value, or deleted it. */
  take(key: string, value: Stored | undefined) {
    if (value === undefined) this.values.delete(key)
    else this.values.set(key, value)
    for (const [watched, run] of this.watchers) if (watched === key) run()
  }
}

/**
 * Keeps its values in `localStorage`: a page may be frozen or gone a moment after a change, and one that is frozen must
 * not lock out the next.
 */
class BrowserBox extends MemoryBox {
  /** What lies on the disk, as far as this page knows: what differs there was changed by another. */
  private written = new Map<string, string>()
  /** What the disk had no space for. */
  private unwritten = new Set<string>()

  constructor(
    private prefix: string,
    private onTrouble: (error: unknown) => void,
  ) {
    super()
    this.catchUp()
    addEventListener('storage', this.catchUp)
    // A frozen page hears nothing: the person may have signed out in another.
    addEventListener('pageshow', this.catchUp)
  }

  private catchUp = () => {
    const found = Object.keys(localStorage).filter((name) => name.startsWith(this.prefix))
    const keys = found.map((name) => name.slice(this.prefix.length))
    for (const key of new Set([...this.written.keys(), ...keys])) {
      const text = localStorage.getItem(this.prefix + key) ?? undefined
      if (text === this.written.get(key)) continue
      this.note(key, text)
      this.take(key, text === undefined ? undefined : (readJson(text) as Stored))
    }
  }

  private note(key: string, text: string | undefined) {
    this.unwritten.delete(key)
    if (text === undefined) this.written.delete(key)
    else this.written.set(key, text)
  }

  override put(key: string, value: Stored) {
    // A copy: what the caller changes later must not differ from what is on the disk.
    super.put(key, structuredClone(value))
    this.unwritten.add(key)
    try {
      for (const late of this.unwritten) {
        const text = writeJson(this.values.get(late))
        localStorage.setItem(this.prefix + late, text)
        this.note(late, text)
      }
    } catch (error) {
      // The disk is full, say: they go with the next write.
      this.onTrouble(error)
    }
  }

  override delete(key: string) {
    super.delete(key)
    localStorage.removeItem(this.prefix + key)
    this.note(key, undefined)
  }
}

/**
 * Older versions kept these values in a database: a login that it holds goes on. Nothing comes where a frozen page keeps
 * it locked.
 */
const takeOlder = (name: string) =>
  new Promise<[string, Stored][]>((give) => {
    setTimeout(() => give([]), LOCKED_MS)
    const request = indexedDB.open(name)
    request.onupgradeneeded = () => request.transaction!.abort() // there is none
    request.onerror = () => give([])
    request.onsuccess = () => {
      const store = request.result.transaction('entries').objectStore('entries')
      const [keys, values] = [store.getAllKeys(), store.getAll()]
      values.onsuccess = () => {
        give(keys.result.map((key, at) => [String(key), values.result[at]]))
        request.result.close()
        indexedDB.deleteDatabase(name)
      }
    }
  })

/** Throws where the browser lets nothing be stored. */
export async function openBox(name: string, onTrouble: (error: unknown) => void): Promise<KeyValueBox> {
  const ownName = name + deviceSuffix()
  const box = new BrowserBox(`${ownName}/`, onTrouble)
  if (box.keys().length === 0) for (const [key, value] of await takeOlder(ownName)) box.put(key, value)
  return box
}
