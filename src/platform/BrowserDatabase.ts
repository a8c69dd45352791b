import type { UseStore } from 'idb-keyval'

/** An IndexedDB database that starts its work anew when the phone froze the page or cut the connection meanwhile. */
export class BrowserDatabase {
  private opening: Promise<IDBDatabase> | null = null
  private lost = new WeakSet<IDBDatabase>()

  constructor(
    private name: string,
    private create: (database: IDBDatabase) => void,
  ) {}

  /** `work` may run twice: all that it changes has to be one transaction. */
  async run<T>(work: (database: IDBDatabase) => Promise<T>): Promise<T> {
    await isShown
    const before = departures
    let database: IDBDatabase | undefined
    try {
      this.opening ??= this.open()
      database = await this.opening
      return await work(database)
    } catch (error) {
      await new Promise((told) => setTimeout(told)) // the "close" event comes after the errors that it causes
      if (before === departures && !(database && this.lost.has(database))) throw error
      return this.run(work)
    }
  }

  close() {
    void this.opening?.then(
      (database) => database.close(),
      () => {},
    )
  }

  private async open() {
    try {
      const database = await this.request()
      const begin = database.transaction.bind(database)
      database.transaction = (...about) => abortOnLeave(begin(...about))
      database.addEventListener('close', () => {
        this.lost.add(database)
        this.opening = null
      })
      return database
    } catch (error) {
      this.opening = null
      throw error
    }
  }

  private request() {
    return new Promise<IDBDatabase>((opened, failed) => {
      const request = indexedDB.open(this.name, 1)
      request.onupgradeneeded = () => {
        abortOnLeave(request.transaction!)
        this.create(request.result)
      }
      request.onsuccess = () => opened(request.result)
      request.onerror = () => failed(request.error)
    })
  }
}

/** The running transactions of all databases of this page. */
const running = new Set<IDBTransaction>()
let departures = 0
let isShown = Promise.resolve()

// An iPhone freezes the page that one leaves: a transaction that runs then would lock its database for all later pages.
globalThis.addEventListener?.('pagehide', ({ persisted }) => {
  if (!persisted) return
  departures++
  isShown = new Promise((shown) => addEventListener('pageshow', () => shown(), { once: true }))
  for (const transaction of running) {
    try {
      transaction.abort()
    } catch {} // it has all that it asked for, and ends by itself
  }
})

function abortOnLeave(transaction: IDBTransaction) {
  running.add(transaction)
  for (const end of ['complete', 'abort']) transaction.addEventListener(end, () => running.delete(transaction))
  return transaction
}

/** No phone needs longer for anything in a database: after this time it counts as locked. */
export const LOCKED_MS = 2000
/** A page that was busy or asleep meanwhile hears of the answer only afterwards: so the time is counted in steps. */
const STEPS = 20

/**
 * Another page may keep a database locked for as long as it is open. The function that this gives waits for `work` only
 * for a moment, and then settles with `none()`. `work` still finishes once the lock is gone.
 */
export function waitWhileUnlocked() {
  let isLocked = false
  return <T>(work: Promise<T>, none: () => T): Promise<T> =>
    new Promise((settle, fail) => {
      const giveUp = () => {
        isLocked = true
        settle(none())
      }
      let timer: ReturnType<typeof setTimeout>
      const wait = (steps: number) => {
        timer = steps > 0 ? setTimeout(wait, LOCKED_MS / STEPS, steps - 1) : setTimeout(giveUp)
      }
      wait(isLocked ? 0 : STEPS)
      const noteEnd = () => {
        isLocked = false
        clearTimeout(timer)
      }
      work.finally(noteEnd).then(settle, fail)
    })
}

/** A database with a single store, for the functions of `idb-keyval`. */
export function openKeyValues(name: string, store: string): UseStore {
  const database = new BrowserDatabase(name, (created) => created.createObjectStore(store))
  return (mode, work) => database.run(async (opened) => work(opened.transaction(store, mode).objectStore(store)))
}
