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

  constructor(
    private store: UseStore,
    stored: [string, Stored][],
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
    if (this.changed.size === 0) queueMicrotask(this.write)
    this.changed.add(key)
  }

  private write = () => {
    const keys = [...this.changed]
    this.changed.clear()
    const kept = keys.filter((key) => this.values.has(key))
    if (kept.length > 0)
      void setMany(
        kept.map((key) => [key, this.values.get(key)]),
        this.store,
      )
    const gone = keys.filter((key) => !this.values.has(key))
    if (gone.length > 0) void delMany(gone, this.store)
  }
}

export async function openBox(name: string): Promise<KeyValueBox> {
  const store = createStore(name, 'entries')
  return new BrowserBox(store, await entries<string, Stored>(store))
}
