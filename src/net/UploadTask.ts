import { OneShot } from '../core/OneShot'
import { reactive } from '../core/reactive'
import { tr } from '../core/translations'
import { ApiResponse } from './ApiResponse'

export type UploadTaskStatus = 'pending' | 'uploading' | 'completed' | 'failed' | 'cancelled'

export type FileToUpload = {
  /** The path of a file, or its content. */
  source: string | Blob | BufferSource
} & (Kind | Name)
/** Becomes the folder in the address; the file is named after its digest. */
type Kind = { kind: 'image' | 'sound' | 'video' }
/** The address without its extension: "logs/1001/20250102-1". */
type Name = { name: string }

/** The upload of one file. It ends once: whatever comes later is ignored. */
export class UploadTask {
  readonly status = reactive<UploadTaskStatus>('pending')
  /** From 0 to 1. */
  readonly progress = reactive(0)
  private readonly outcome = new OneShot<ApiResponse<string>>()
  /** Settles with the file's address. */
  readonly result = this.outcome.done
  private readonly stop = new AbortController()

  constructor(readonly file: FileToUpload) {}

  get signal(): AbortSignal {
    return this.stop.signal
  }
  get hasEnded(): boolean {
    return this.status.value !== 'pending' && this.status.value !== 'uploading'
  }

  cancel = () => {
    this.stop.abort()
    this.end(new ApiResponse({ status: 'cancelled', message: tr('上传已取消') }))
  }

  end(result: ApiResponse<string>) {
    if (this.hasEnded) return
    this.outcome.complete(result) // first, since a view that throws on the new status must not block this
    if (result.isSuccess) this.progress.value = 1
    this.status.value = result.isSuccess ? 'completed' : result.status === 'cancelled' ? 'cancelled' : 'failed'
  }
}
