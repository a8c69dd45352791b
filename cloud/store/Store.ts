import { open } from 'lmdb'
import { type Key, Table } from './Table'

/** The cloud's memory. Whatever changes it is one step: all of it or nothing, on disk before anybody hears of it. */
export class Store {
  private root
  private tables = new Map<string, Table<any, any>>()
  /** Callbacks for the end of the present step; null: no step runs. */
  private waiting: (() => void)[] | null = null
  private isLooking = false

  /** `isKept`: whether steps have to survive a crash of the machine, and not only of this process. */
  constructor(folder: string, { isKept = true } = {}) {
    this.root = open({ path: folder, maxDbs: 200, noSync: !isKept })
  }

  table<V, K extends Key>(name: string): Table<V, K> {
    const known = this.tables.get(name)
    if (known) return known
    const table = new Table<V, K>(name, this.root.openDB({ name }), this.checkStep)
    this.tables.set(name, table)
    return table
  }

  /** Runs `work` as one step, or as part of the step that runs already. What it throws undoes all of it. */
  step<T>(work: () => T): T extends Promise<unknown> ? never : T {
    if (this.isLooking) throw new Error('a question changes nothing')
    if (this.waiting) return work() as any
    const told: (() => void)[] = []
    this.waiting = told
    try {
      const result = this.root.transactionSync(work)
      if (result instanceof Promise) throw new Error('a step cannot wait: its transaction has ended by then')
      return result as any
    } catch (error) {
      told.length = 0
      throw error
    } finally {
      this.waiting = null
      for (const tell of told) runSafely(tell)
    }
  }

  /** Runs `work`, which may change nothing. */
  readOnly<T>(work: () => T): T {
    this.isLooking = true
    try {
      return work()
    } finally {
      this.isLooking = false
    }
  }

  /** Runs `tell` once this step is on disk, and never when it fails: what others hear has to be true. */
  afterwards(tell: () => void) {
    this.checkStep()
    this.waiting!.push(tell)
  }

  isClosed = false

  async close() {
    this.isClosed = true
    await this.root.flushed // closing would wait for it and hold up everything else
    await this.root.close()
  }

  private checkStep = () => {
    if (!this.waiting) throw new Error('the world changes in steps only')
  }
}

// The step is on disk: who fails to hear of it must not keep the others from it.
function runSafely(tell: () => void) {
  try {
    tell()
  } catch (error) {
    console.error(error)
  }
}
