import { clear, createStore, delMany, entries, setMany, type UseStore } from 'idb-keyval'

export type Stored =
  null | boolean | number | bigint | string | readonly unknown[] | { readonly [key: string]: unknown }

/** Small lasting values, all at hand in memory and written behind. */
export interface KeyValueBox {
  get(key: string): Stored | undefined
  put(key: string, value: Stored): void
  delete(key: string): void
  keys(): string[]
  clear(): void
}

export class MemoryBox implements KeyValueBox {
  protected values = new Map<string, Stored>()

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
    this.values.clear()
  }
}

class BrowserBox extends MemoryBox {
  private changed = new Set<string>()
  private isWaiting = false

  constructor(
    private store: UseStore,
    stored: [string, Stored][],
    private onTrouble: (error: unknown) => void,
  ) {
    super()
    this.values = new Map(stored)
  }

  override put(key: string, value: Stored) {
    // A copy: what the caller changes later must not differ from what is on the disk.
    super.put(key, typeof value === 'object' ? structuredClone(value) : value)
    this.writeSoon(key)
  }

  override delete(key: string) {
    super.delete(key)
    this.writeSoon(key)
  }

  override clear() {
    super.clear()
    void clear(this.store)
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
  const store = createStore(name, 'entries')
  return new BrowserBox(store, await entries<string, Stored>(store), onTrouble)
}
