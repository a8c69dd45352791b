import { delMany, entries, setMany, type UseStore } from 'idb-keyval'
import { readJson, writeJson } from '../models/json'
import { openKeyValues } from './BrowserDatabase'
import { deviceSuffix } from './device'
import { openTabLine, type TabLine } from './tabs'

export type Stored =
  null | boolean | number | bigint | string | readonly unknown[] | { readonly [key: string]: unknown }

/** Small lasting values, all at hand in memory and written behind. */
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

type Change = [key: string, value: Stored | undefined]

/** Longer than any phone needs to read it. */
const SILENT_MS = 3000

class BrowserBox extends MemoryBox {
  private changed = new Set<string>()
  private isWaiting = false

  constructor(
    private name: string,
    private store: UseStore,
    private otherTabs: TabLine<Change>,
    private onTrouble: (error: unknown) => void,
  ) {
    super()
  }

  async open() {
    const opened = Promise.race([this.readDisk(), this.readCopy()]).then((stored) => {
      this.values = new Map(stored)
    })
    // What changes while the disk is read is newer than what it gives.
    this.otherTabs.listen((change) => void opened.then(() => this.take(...change)))
    await opened
    addEventListener('pagehide', () => localStorage.setItem(this.name, writeJson([...this.values])))
  }

  private async readDisk() {
    const stored = await entries<string, Stored>(this.store)
    localStorage.removeItem(this.name)
    return stored
  }

  /** What the last page left beside the database, in case something keeps that locked. */
  private async readCopy() {
    await new Promise((silent) => setTimeout(silent, SILENT_MS))
    const copy = localStorage.getItem(this.name)
    return copy ? (readJson(copy) as [string, Stored][]) : new Promise<never>(() => {})
  }

  override put(key: string, value: Stored) {
    // A copy: what the caller changes later must not differ from what is on the disk.
    super.put(key, typeof value === 'object' ? structuredClone(value) : value)
    this.otherTabs.tell([key, value])
    this.writeSoon(key)
  }

  override delete(key: string) {
    if (!this.values.has(key)) return
    super.delete(key)
    this.otherTabs.tell([key, undefined])
    this.writeSoon(key)
  }

  // One write for all that changes in one go, begun at once: a tab may close at any moment.
  private writeSoon(key: string) {
    this.changed.add(key)
    if (!this.isWaiting) queueMicrotask(this.write)
    this.isWaiting = true
  }

  private write = async () => {
    this.isWaiting = false
    const keys = [...this.changed]
    this.changed.clear()
    const kept = keys.filter((key) => this.values.has(key))
    const gone = keys.filter((key) => !this.values.has(key))
    try {
      await Promise.all([
        kept.length > 0 &&
          setMany(
            kept.map((key) => [key, this.values.get(key)]),
            this.store,
          ),
        gone.length > 0 && delMany(gone, this.store),
      ])
    } catch (error) {
      // The disk is full, say: they go with the next write.
      for (const key of keys) this.changed.add(key)
      this.onTrouble(error)
    }
  }
}

export async function openBox(name: string, onTrouble: (error: unknown) => void): Promise<KeyValueBox> {
  const ownName = name + deviceSuffix()
  const box = new BrowserBox(ownName, openKeyValues(ownName, 'entries'), openTabLine(name), onTrouble)
  await box.open()
  return box
}
