import { delMany, get, getMany, keys, set, type UseStore, update } from 'idb-keyval'
import { openKeyValues, waitWhileUnlocked } from './BrowserDatabase'
import { deviceSuffix } from './device'

interface StoredFile {
  content: Blob
  /** When it was last written, in milliseconds. */
  modifiedAt: number
}

/** The app's own files, by path. Paths begin with "/", web addresses with "http". */
export interface FileStore {
  /** Null where there is no such file, and while another page keeps the files locked. */
  read(path: string): Promise<StoredFile | null>
  /** Set by a `read` that found the files locked. Settles once they can be read again. */
  readonly unlocking?: Promise<void> | null
  write(path: string, content: Blob | BufferSource | string): Promise<void>
  /** Adds to the end, without writing the rest again. */
  append(path: string, content: BufferSource): Promise<void>
  delete(path: string): Promise<void>
  /** The paths inside a directory, its subdirectories included. */
  list(directory: string): Promise<string[]>
}

/** Files in `unsent` stay until their messages have gone. On a full phone they are in memory, as other temporary ones. */
export const directories = {
  documents: '/documents',
  cache: '/cache',
  temporary: '/tmp',
  unsent: '/tmp/unsent',
} as const

interface Kept {
  content: Blob | BufferSource
  /** The MIME type, where only the bytes are kept. */
  type?: string
  modifiedAt: number
  /** How many entries of their own hold what was appended. */
  pieces?: number
}

const PIECE = '\n'
const pieceKey = (path: string, piece: number) => path + PIECE + piece
const pieceKeys = (path: string, { pieces = 0 }: Kept) =>
  Array.from({ length: pieces }, (_, at) => pieceKey(path, at + 1))

const DAY_MS = 24 * 3600 * 1000

/**
 * Keeps the files in the browser's database. Temporary files are deleted at a start once they are a day old. On a full
 * phone they stay in memory, so that a photo can be sent all the same. While another page keeps the database locked,
 * only files that this page has written can be read.
 */
export class BrowserFiles implements FileStore {
  unlocking: Promise<void> | null = null
  private store: UseStore = openKeyValues(`files${deviceSuffix()}`, 'files')
  private inTime = waitWhileUnlocked()
  /** Files that are still being written, and temporary ones that the phone has no space for. */
  private fresh = new Map<string, Kept & { written: Promise<void> }>()

  constructor() {
    void this.deleteLeftovers()
  }

  // Not while there are other tabs: what somebody has chosen there is needed for as long as its page is open.
  private async deleteLeftovers() {
    const { locks } = globalThis.navigator
    if (!locks) return this.deleteOld() // only https and localhost have them
    const name = `temporary files${deviceSuffix()}`
    await locks.request(name, { ifAvailable: true }, (lock) => lock && this.deleteOld())
    await locks.request(name, { mode: 'shared' }, () => new Promise(() => {}))
  }
  private async deleteOld() {
    for (const path of await this.list(directories.temporary)) {
      if (path.startsWith(`${directories.unsent}/`)) continue
      const file = await this.read(path)
      if (file && Math.abs(Date.now() - file.modifiedAt) > DAY_MS) await this.delete(path)
    }
  }

  async read(path: string): Promise<StoredFile | null> {
    const fresh = this.fresh.get(path)
    if (fresh) return { content: asBlob(fresh.content), modifiedAt: fresh.modifiedAt }
    const found = this.find(path)
    const noteUnlocked = () => {
      this.unlocking = null
    }
    return this.inTime(found, () => {
      this.unlocking ??= found.then(noteUnlocked, noteUnlocked)
      return null
    })
  }
  private async find(path: string): Promise<StoredFile | null> {
    const file = await get<Kept>(path, this.store)
    if (!file) return null
    const { content, type, modifiedAt } = file
    if (content instanceof Blob && !file.pieces) return { content, modifiedAt }
    const pieces = await getMany<BufferSource>(pieceKeys(path, file), this.store)
    return { content: new Blob([content, ...pieces.filter((piece) => piece !== undefined)], { type }), modifiedAt }
  }

  write(path: string, content: Blob | BufferSource | string) {
    // For a text, a Blob would cost more than its bytes: the browser makes a file of each.
    const copy = typeof content === 'string' ? new TextEncoder().encode(content) : asBlob(content)
    const forget = () => {
      if (this.fresh.get(path)?.written === written) this.fresh.delete(path)
    }
    const written = this.put(path, copy).then(forget, (error) => {
      if (path.startsWith(`${directories.temporary}/`)) return
      forget()
      throw error
    })
    this.fresh.set(path, { content: copy, modifiedAt: Date.now(), written })
    return this.inTime(written, () => {})
  }
  private async put(path: string, content: Blob | Uint8Array<ArrayBuffer>) {
    const old = await get<Kept>(path, this.store)
    const keep = (kept: Pick<Kept, 'content' | 'type'>) => set(path, { ...kept, modifiedAt: Date.now() }, this.store)
    // Safari's private windows can store bytes, but no Blobs.
    await keep({ content }).catch(async (error) => {
      if (!(content instanceof Blob)) throw error
      await keep({ content: await content.arrayBuffer(), type: content.type })
    })
    if (old?.pieces) await delMany(pieceKeys(path, old), this.store)
  }

  append = (path: string, content: BufferSource) => this.inTime(this.addPiece(path, content), () => {})
  private async addPiece(path: string, content: BufferSource) {
    let pieces = 0
    const grow = (file?: Kept): Kept => {
      pieces = (file?.pieces ?? 0) + 1
      return { content: file?.content ?? new Uint8Array(), modifiedAt: Date.now(), pieces }
    }
    await update(path, grow, this.store)
    await set(pieceKey(path, pieces), content, this.store)
  }

  delete(path: string) {
    const written = this.fresh.get(path)?.written
    this.fresh.delete(path)
    return this.inTime(this.remove(path, written), () => {})
  }
  private async remove(path: string, written?: Promise<void>) {
    await written?.catch(() => {})
    const file = await get<Kept>(path, this.store)
    if (file) await delMany([path, ...pieceKeys(path, file)], this.store)
  }

  async list(directory: string) {
    const paths = await this.inTime(keys<string>(this.store), () => [...this.fresh.keys()])
    return paths.filter((path) => path.startsWith(`${directory}/`) && !path.includes(PIECE))
  }
}

const asBlob = (content: Blob | BufferSource) => (content instanceof Blob ? content : new Blob([content]))
