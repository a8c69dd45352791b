/*
 * Keeps blobs in a map under their full paths. Directories exist only as prefixes of those paths,
 * and a write replaces the whole entry.
 */
import type { FileStore } from '../src/platform/files'

/** The app's files, without a browser. */
export class MemoryFiles implements FileStore {
  private files = new Map<string, { content: Blob; modifiedAt: number }>()

  async read(path: string) {
    return this.files.get(path) ?? null
  }
  async write(path: string, content: Blob | BufferSource | string) {
    const blob = content instanceof Blob ? content : new Blob([content])
    this.files.set(path, { content: blob, modifiedAt: Date.now() })
  }
  async append(path: string, content: BufferSource) {
    // No `await` separates reading the old content from storing the new, so overlapping appends
    // lose nothing.
    await this.write(path, new Blob([this.files.get(path)?.content ?? '', content]))
  }
  async delete(path: string) {
    this.files.delete(path)
  }
  async list(directory: string) {
    // The slash keeps `a` from matching `ab/x`.
    return [...this.files.keys()].filter((path) => path.startsWith(`${directory}/`))
  }
}
