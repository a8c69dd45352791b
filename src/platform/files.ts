import { createStore, del, get, keys, set, type UseStore } from 'idb-keyval'
import { deviceSuffix } from './device'

export interface StoredFile {
  content: Blob
  /** When it was last written, in milliseconds. */
  modifiedAt: number
}

/** The app's own files, by path. A path begins with "/": that is how a file is told from a web address. */
export interface FileStore {
  read(path: string): Promise<StoredFile | null>
  write(path: string, content: Blob | BufferSource | string): Promise<void>
  delete(path: string): Promise<void>
  /** The paths inside a directory, its subdirectories included. */
  list(directory: string): Promise<string[]>
}

export const directories = { documents: '/documents', cache: '/cache', temporary: '/tmp' } as const

export class MemoryFiles implements FileStore {
  private files = new Map<string, StoredFile>()

  async read(path: string) {
    return this.files.get(path) ?? null
  }
  async write(path: string, content: Blob | BufferSource | string) {
    this.files.set(path, { content: asBlob(content), modifiedAt: Date.now() })
  }
  async delete(path: string) {
    this.files.delete(path)
  }
  async list(directory: string) {
    return [...this.files.keys()].filter((path) => path.startsWith(`${directory}/`))
  }
}

/** Keeps the files in the browser's database. What lies in the temporary directory is gone after a start. */
export class BrowserFiles implements FileStore {
  private store: UseStore = createStore(`files${deviceSuffix()}`, 'files')

  constructor() {
    void this.list(directories.temporary).then((left) => Promise.all(left.map((path) => this.delete(path))))
  }

  async read(path: string) {
    return (await get<StoredFile>(path, this.store)) ?? null
  }
  write(path: string, content: Blob | BufferSource | string) {
    return set(path, { content: asBlob(content), modifiedAt: Date.now() } satisfies StoredFile, this.store)
  }
  delete(path: string) {
    return del(path, this.store)
  }
  async list(directory: string) {
    const paths = await keys<string>(this.store)
    return paths.filter((path) => path.startsWith(`${directory}/`))
  }
}

const asBlob = (content: Blob | BufferSource | string) => (content instanceof Blob ? content : new Blob([content]))
