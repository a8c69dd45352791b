import { logError } from '../core/log'
import { tr } from '../core/translations'
import type { PutObject } from '../platform/objectStore'
import { ApiResponse } from './ApiResponse'
import { UploadCredentials } from './UploadCredentials'
import { type FileToUpload, UploadTask } from './UploadTask'
import { uploadFile } from './uploadFile'

/** Uploads files to the object store, three at a time. */
export class UploadManager {
  readonly credentials = new UploadCredentials()
  private queue: UploadTask[] = []
  private running = 0

  /** Without `put` files go to the object store. */
  constructor(private put?: PutObject) {}

  get freePlaces(): number {
    return MAX_RUNNING - this.running
  }

  enqueue(file: FileToUpload): UploadTask {
    const task = new UploadTask(file)
    this.queue.push(task)
    this.startNext()
    return task
  }

  private startNext() {
    while (this.freePlaces > 0 && this.queue.length > 0) {
      const task = this.queue.shift()!
      // `run` catches its own errors: what is thrown here comes from a view that shows the task.
      if (!task.hasEnded) this.run(task).catch((error) => logError(`${error}`, 'upload'))
    }
  }

  private async run(task: UploadTask) {
    this.running++
    try {
      task.status.value = 'uploading'
      task.end(await uploadFile(task, this.credentials, this.put))
    } catch (error) {
      // A view that shows the task has thrown: whoever waits for the upload must hear of its end.
      logError(`上传文件失败: ${error}`, 'upload')
      task.end(new ApiResponse({ status: 'error', message: tr('上传失败') }))
    } finally {
      this.running--
      this.startNext()
    }
  }
}

const MAX_RUNNING = 3
