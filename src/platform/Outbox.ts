import { writeJson } from '../models/json'
import { randomId } from './device'
import { directories, type FileStore } from './files'

/** Sends records to a receiver. Each is kept on the device until the receiver has it, also over a restart. */
export class Outbox {
  private waiting: Entry[] = []
  private timer: ReturnType<typeof setTimeout> | undefined
  private directory: string
  private start = `${Date.now()}-${randomId(8)}`
  private count = 0

  constructor(private options: Options) {
    this.directory = `${directories.documents}/outbox/${options.name}`
    globalThis.addEventListener?.('visibilitychange', () => document.hidden && void this.send())
    globalThis.addEventListener?.('online', () => void this.send())
    setTimeout(() => this.sendLeftovers().catch(() => {}), REST_MS)
  }

  add(record: Readonly<Record<string, unknown>>) {
    const id = `${this.start}-${String(++this.count).padStart(6, '0')}`
    const [path, text] = [`${this.directory}/${id}`, writeJson({ id, ...record })]
    // When the disk is full, it waits in memory only.
    const kept = this.options.files.write(path, text).catch(() => {})
    this.waiting.push({ path, text, kept })
    this.dropOldest()
    this.timer ??= setTimeout(this.send, SEND_AFTER_MS)
  }

  private send = async () => {
    clearTimeout(this.timer)
    this.timer = undefined
    const batch = this.waiting.splice(0, RECORDS_AT_ONCE)
    if (batch.length === 0) return
    if (await this.isAccepted(batch)) {
      for (const entry of batch) this.forget(entry)
      await this.send()
    } else {
      this.waiting.unshift(...batch) // the next record, the next network or the next start tries again
    }
  }

  private async isAccepted(batch: readonly Entry[]): Promise<boolean> {
    const body = `[${batch.map(({ text }) => text).join()}]`
    try {
      const { status } = await fetch(this.options.receiver, {
        method: 'POST',
        credentials: 'omit', // as with all requests (`http.ts`)
        headers: { 'Content-Type': 'application/json' },
        body,
        signal: AbortSignal.timeout(LIMIT_MS),
        keepalive: new Blob([body]).size < KEEPALIVE_BYTES,
      })
      // A record that was refused for good need not be sent again.
      return status < 500 && status !== 429
    } catch {
      return false
    }
  }

  /** Sends what earlier starts could not send. */
  private async sendLeftovers() {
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

  private dropOldest() {
    let size = this.waiting.reduce((sum, { text }) => sum + text.length, 0)
    while (size > MAX_LENGTH && this.waiting.length > 1) {
      const oldest = this.waiting.shift()!
      size -= oldest.text.length
      this.forget(oldest)
    }
  }

  private forget({ path, kept }: Entry) {
    void kept.then(() => this.options.files.delete(path)).catch(() => {})
  }
}

interface Entry {
  path: string
  text: string
  /** Settles once it is on the disk. */
  kept: Promise<void>
}

interface Options {
  files: FileStore
  /** Its records are kept under this name: no two outboxes of a device share one. */
  name: string
  /** Takes a list of records by POST. One that arrives twice has the same `id`. */
  receiver: string
}

const SEND_AFTER_MS = 1000
/** Lets the first page load first. */
const REST_MS = 3000
const RECORDS_AT_ONCE = 50
/** What comes later waits behind them. */
const LIMIT_MS = 30_000
/** In characters. Beyond it the oldest records are dropped. */
const MAX_LENGTH = 1 << 20
/** Browsers still send requests of up to 64 kB after a page has closed. Larger ones end with the page. */
const KEEPALIVE_BYTES = 60_000
