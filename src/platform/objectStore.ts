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

/** Puts a file into the store of uploaded files, which everybody may read. Throws when it fails. */
export type PutObject = (upload: ObjectUpload) => Promise<void>
