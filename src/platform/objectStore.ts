import type { UploadModel } from '../models/upload'

/** A file to put into the object store. */
export interface ObjectUpload {
  key: string
  content: Blob
  /** The MD5 of the content. */
  digest: string
  credentials: UploadModel
  signal: AbortSignal
  /** From 0 to 1. */
  onProgress(share: number): void
}

/** The store of uploaded files, which everybody may read. `put` throws when it fails. */
export interface ObjectStore {
  put(upload: ObjectUpload): Promise<void>
}

export class HttpObjectStore implements ObjectStore {
  // Its code loads with the first upload.
  async put(upload: ObjectUpload) {
    const { putObject } = await import('./putObject')
    await putObject(upload)
  }
}
