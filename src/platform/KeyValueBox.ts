import { readJson, writeJson } from '../models/json'
import { LOCKED_MS } from './BrowserDatabase'
import { deviceSuffix } from './device'

export type Stored =
  null | boolean | number | bigint | string | readonly unknown[] | { readonly [key: string]: unknown }

/** A small key-value store whose values are all in memory, so that reading never waits. */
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

  /** Call when another tab has changed a value, or deleted it. */
  takeChange(key: string, value: Stored | undefined) {
    if (value === undefined) this.values.delete(key)
    else this.values.set(key, value)
    for (const [watched, run] of this.watchers) if (watched === key) run()
  }
}

/**
 * Keeps its values in `localStorage`, which writes at once and knows no locks: a phone may freeze or close the page a
 * moment after a change.
 */
class BrowserBox extends MemoryBox {
  /** What this page knows to be on the disk. Whatever differs there was changed by another tab. */
  private written = new Map<string, string>()
  /** Keys that the disk had no space for. */
  private unwritten = new Set<string>()

  constructor(
    private prefix: string,
    private onTrouble: (error: unknown) => void,
  ) {
    super()
    this.catchUp()
    addEventListener('storage', this.catchUp)
    // A frozen page gets no events: the person may have signed out in another tab.
    addEventListener('pageshow', this.catchUp)
  }

  private catchUp = () => {
    const found = Object.keys(localStorage).filter((name) => name.startsWith(this.prefix))
    const keys = found.map((name) => name.slice(this.prefix.length))
    for (const key of new Set([...this.written.keys(), ...keys])) {
      const text = localStorage.getItem(this.prefix + key) ?? undefined
      if (text === this.written.get(key)) continue
      this.note(key, text)
      this.takeChange(key, text === undefined ? undefined : (readJson(text) as Stored))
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
 * Older versions kept these values in a database: without them the person would be signed out. Gives nothing when a
 * frozen page keeps the database locked, and fails where the browser has no databases.
 */
const moveFromDatabase = (name: string) =>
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
  if (box.keys().length === 0) {
    const moved = await moveFromDatabase(ownName).catch(() => [])
    for (const [key, value] of moved) box.put(key, value)
  }
  return box
}
