import type { UploadModel } from '../models/upload'

export interface Putting {
  key: string
  content: Blob
  /** The MD5 of the content. */
  digest: string
  credentials: UploadModel
  signal: AbortSignal
  /** From 0 to 1. */
  onProgress(share: number): void
}

/** Takes files that everybody may read afterwards. Trouble is thrown. */
export interface ObjectStore {
  put(putting: Putting): Promise<void>
}

export class HttpObjectStore implements ObjectStore {
  // What speaks with the store arrives with the first upload.
  async put(putting: Putting) {
    const { putObject } = await import('./putObject')
    await putObject(putting)
  }
}
