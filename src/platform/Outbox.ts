import { writeJson } from '../models/json'
import { drawId } from './device'
import { directories, type FileStore } from './files'

interface Entry {
  path: string
  text: string
  /** Settles once it lies on this device. */
  kept: Promise<void>
}

interface Options {
  files: FileStore
  /** Tells this box from the others on the device. */
  name: string
  /** Takes a list of records by POST. One that arrives twice has the same `id`. */
  receiver: string
}

const SEND_AFTER_MS = 1000
/** What the first page itself needs goes first. */
const REST_MS = 3000
const RECORDS_AT_ONCE = 50
/** Of what waits, in letters. The oldest goes first. */
const ROOM = 1 << 20
/** Browsers carry 64 kB for a page that closes. More goes as any request does, and ends with the page. */
const CARRIED_BYTES = 60_000

/** Records on their way to a receiver. Each stays on the device until it was taken, also over a restart. */
export class Outbox {
  private waiting: Entry[] = []
  private timer: ReturnType<typeof setTimeout> | undefined
  private directory: string
  private start = `${Date.now()}-${drawId(8)}`
  private count = 0

  constructor(private options: Options) {
    this.directory = `${directories.documents}/outbox/${options.name}`
    globalThis.addEventListener?.('visibilitychange', () => document.hidden && void this.send())
    globalThis.addEventListener?.('online', () => void this.send())
    setTimeout(() => this.lookBack().catch(() => {}), REST_MS)
  }

  add(record: Readonly<Record<string, unknown>>) {
    const id = `${this.start}-${String(++this.count).padStart(6, '0')}`
    const [path, text] = [`${this.directory}/${id}`, writeJson({ id, ...record })]
    // A full disk: then it waits in memory alone.
    const kept = this.options.files.write(path, text).catch(() => {})
    this.waiting.push({ path, text, kept })
    this.makeRoom()
    this.timer ??= setTimeout(this.send, SEND_AFTER_MS)
  }

  private send = async () => {
    clearTimeout(this.timer)
    this.timer = undefined
    const batch = this.waiting.splice(0, RECORDS_AT_ONCE)
    if (batch.length === 0) return
    if (await this.isTaken(batch)) {
      for (const entry of batch) this.forget(entry)
      await this.send()
    } else {
      this.waiting.unshift(...batch) // the next record, the next network or the next start tries again
    }
  }

  private async isTaken(batch: readonly Entry[]): Promise<boolean> {
    const body = `[${batch.map(({ text }) => text).join()}]`
    try {
      const { status } = await fetch(this.options.receiver, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body,
        keepalive: new Blob([body]).size < CARRIED_BYTES,
      })
      // What a receiver refuses to read today it will not read tomorrow.
      return status < 500 && status !== 429
    } catch {
      return false
    }
  }

  /** Finds what earlier starts could not send. */
  private async lookBack() {
    const { files } = this.options
    const left: Entry[] = []
    for (const path of (await files.list(this.directory)).toSorted()) {
      if (path.includes(this.start)) continue
      const file = await files.read(path)
      if (file) left.push({ path, text: await file.content.text(), kept: Promise.resolve() })
    }
    this.waiting.unshift(...left)
    if (left.length > 0) await this.send()
  }

  private makeRoom() {
    let size = this.waiting.reduce((sum, { text }) => sum + text.length, 0)
    while (size > ROOM && this.waiting.length > 1) {
      const oldest = this.waiting.shift()!
      size -= oldest.text.length
      this.forget(oldest)
    }
  }

  private forget({ path, kept }: Entry) {
    void kept.then(() => this.options.files.delete(path)).catch(() => {})
  }
}
