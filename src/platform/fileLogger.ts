import type { FileStore } from './files'

/** Writes lines to enciphered daily files. Levels run from 0, debug, to 3, error. */
export interface FileLogger {
  write(level: number, line: string): void
  /** Settles once everything written so far lies on the disk. */
  flush(): Promise<void>
}

export const logFileExtension = '.log'

const LEVELS = ['D', 'I', 'W', 'E']
const WRITE_AFTER_MS = 10_000
const MAX_AGE_MS = 172_800_000
const MAX_BYTES = 10 << 20
/** More than a few seconds can bring. */
const RESERVE_BYTES = 1 << 20

interface Options {
  files: FileStore
  directory: string
  /** 16 letters. */
  secret: string
  /** Stands at the beginning, and again after each start. */
  header: string
}

/** Null where the browser has no cryptography for this page: over plain http, say. */
export async function openFileLogger(options: Options): Promise<FileLogger | null> {
  if (!globalThis.crypto?.subtle || !globalThis.CompressionStream) return null
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(options.secret), 'AES-GCM', false, [
    'encrypt',
  ])
  return new BrowserFileLogger(options, key)
}

class BrowserFileLogger implements FileLogger {
  private lines: string[] = []
  private timer: ReturnType<typeof setTimeout> | undefined
  private written = Promise.resolve()
  /** Today's file. */
  private path = ''
  /** Of all files together. */
  private size = 0

  constructor(
    private options: Options,
    private key: CryptoKey,
  ) {}

  write(level: number, line: string) {
    this.lines.push(`${new Date().toISOString()} ${LEVELS[level]} ${line}`)
    this.timer ??= setTimeout(() => void this.flush(), WRITE_AFTER_MS)
  }

  flush(): Promise<void> {
    clearTimeout(this.timer)
    this.timer = undefined
    // A full disk costs these lines, and nothing else.
    this.written = this.written.then(() => this.save()).catch(() => {})
    return this.written
  }

  private async save() {
    const lines = this.lines.splice(0)
    if (lines.length === 0) return
    const { files, directory, header } = this.options
    const path = `${directory}/${new Date().toLocaleDateString('sv').replaceAll('-', '_')}${logFileExtension}`
    if (path !== this.path || this.size > MAX_BYTES - RESERVE_BYTES) {
      await this.makeRoom()
      this.path = path
      lines.unshift(header)
    }
    const block = await seal(`${lines.join('\n')}\n`, this.key)
    this.size += block.length
    await files.append(path, block)
  }

  /** Deletes what is old, and the oldest of what is too much. */
  private async makeRoom() {
    const { files, directory } = this.options
    const kept = []
    for (const path of await files.list(directory)) {
      const file = await files.read(path)
      if (file) kept.push({ path, size: file.content.size, modifiedAt: file.modifiedAt })
    }
    kept.sort((one, other) => other.modifiedAt - one.modifiedAt)
    this.size = 0
    for (const { path, size, modifiedAt } of kept) {
      const isKept = Date.now() - modifiedAt <= MAX_AGE_MS && this.size + size <= MAX_BYTES - 2 * RESERVE_BYTES
      if (isKept) this.size += size
      else await files.delete(path)
    }
  }
}

/** A block: the length of the rest in four bytes, twelve that are used once, and the packed and enciphered text. */
async function seal(text: string, key: CryptoKey): Promise<Uint8Array<ArrayBuffer>> {
  const packed = new Blob([text]).stream().pipeThrough(new CompressionStream('gzip'))
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, await new Response(packed).arrayBuffer())
  const block = new Uint8Array(4 + iv.length + sealed.byteLength)
  new DataView(block.buffer).setUint32(0, block.length - 4)
  block.set(iv, 4)
  block.set(new Uint8Array(sealed), 4 + iv.length)
  return block
}
