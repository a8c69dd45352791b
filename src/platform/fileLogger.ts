import type { FileStore } from './files'

/** Writes lines to sealed daily files. Levels run from 0, debug, to 3, error. */
export interface FileLogger {
  write(level: number, line: string): void
  /** Settles once everything written so far lies on the disk. */
  flush(): Promise<void>
}

/** Files of older versions end in ".log": their key was no secret, so they are not sent any more. */
export const logFileExtension = '.sealed'

const LEVELS = ['D', 'I', 'W', 'E']
const WRITE_AFTER_MS = 10_000
const MAX_AGE_MS = 172_800_000
const MAX_BYTES = 10 << 20
/** More than a few seconds can bring. */
const RESERVE_BYTES = 1 << 20

interface Options {
  files: FileStore
  directory: string
  /** Tells for whom the files are sealed. It is asked when the first lines go to the disk. */
  findKey(): Promise<string>
  /** Stands at the beginning, and again after each start. */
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
    // A full disk, or a key that can't be had, costs these lines and nothing else.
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
      lines.unshift(header)
    }
    const block = await this.pack(`${lines.join('\n')}\n`)
    this.size += block.length
    await files.append(path, block)
    this.path = path
  }

  /** A block: the length of the rest in four bytes, and the packed and sealed text. */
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
