import type { FileStore } from './files'

/** Writes log lines to encrypted files, one for each day. Levels go from 0 (debug) to 3 (error). */
export interface FileLogger {
  write(level: number, line: string): void
  /** Settles once everything written so far is on the disk. */
  flush(): Promise<void>
}

/** Older versions wrote ".log" files with a key that was no secret: those are not sent any more. */
export const logFileExtension = '.sealed'

const LEVELS = ['D', 'I', 'W', 'E']
const WRITE_AFTER_MS = 10_000
const MAX_AGE_MS = 172_800_000
const MAX_BYTES = 10 << 20
/** Kept free for the lines that come until the next clean-up. */
const RESERVE_BYTES = 1 << 20

interface Options {
  files: FileStore
  directory: string
  /** Gives the public key to encrypt with. Called when the first lines are written. */
  findKey(): Promise<string>
  /** The first line of each file, written again after each start. */
  header: string
}

export class BrowserFileLogger implements FileLogger {
  private lines: string[] = []
  private timer: ReturnType<typeof setTimeout> | undefined
  private written = Promise.resolve()
  private seal: ((content: Uint8Array) => Uint8Array) | null = null
  /** Today's file. */
  private path = ''
  /** Of all files together. */
  private size = 0

  constructor(private options: Options) {}

  write(level: number, line: string) {
    this.lines.push(`${new Date().toISOString()} ${LEVELS[level]} ${line}`)
    this.timer ??= setTimeout(() => void this.flush(), WRITE_AFTER_MS)
  }

  flush(): Promise<void> {
    clearTimeout(this.timer)
    this.timer = undefined
    // When the disk is full or the key cannot be loaded, only these lines are lost.
    this.written = this.written.then(() => this.save()).catch(() => {})
    return this.written
  }

  private async save() {
    const lines = this.lines.splice(0)
    if (lines.length === 0) return
    const { files, directory, header } = this.options
    const path = `${directory}/${new Date().toLocaleDateString('sv').replaceAll('-', '_')}${logFileExtension}`
    if (path !== this.path || this.size > MAX_BYTES - RESERVE_BYTES) {
      await this.deleteOldFiles()
      lines.unshift(header)
    }
    const block = await this.pack(`${lines.join('\n')}\n`)
    this.size += block.length
    await files.append(path, block)
    this.path = path
  }

  /** Gives a block: its length in four bytes, then the compressed and encrypted text. */
  private async pack(text: string): Promise<Uint8Array<ArrayBuffer>> {
    this.seal ??= await this.createSeal()
    const packed = new Blob([text]).stream().pipeThrough(new CompressionStream('gzip'))
    const sealed = this.seal(new Uint8Array(await new Response(packed).arrayBuffer()))
    const block = new Uint8Array(4 + sealed.length)
    new DataView(block.buffer).setUint32(0, sealed.length)
    block.set(sealed, 4)
    return block
  }

  private async createSeal() {
    const [{ createSeal }, key] = await Promise.all([import('./createSeal'), this.options.findKey()])
    return createSeal(key)
  }

  /** Deletes files that are too old, and the oldest ones while there is too much. */
  private async deleteOldFiles() {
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
