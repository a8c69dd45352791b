import { logError } from '../core/log'
import { loadCode } from '../core/lostFiles'
import { reportNoAnswer, untilReachable } from '../core/reachability'
import { tr } from '../core/translations'
import type { PutObject } from '../platform/objectStore'
import { ApiResponse } from './ApiResponse'
import { UploadCredentials } from './UploadCredentials'
import { type FileToUpload, UploadTask } from './UploadTask'

/** Uploads files to the object store, three at a time. */
export class UploadManager {
  readonly credentials = new UploadCredentials()
  private queue: UploadTask[] = []
  private running = 0

  /** Without `put` files go to the object store. */
  constructor(private put?: PutObject) {}

  /** Loads the code for uploads ahead: a photo may be sent as the network goes. */
  preload = () =>
    loadUploader().then(
      () => {},
      () => {}, // the first upload tries again
    )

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
      const { uploadFile } = await loadUploader().catch(loadUploaderLate)
      task.end(await uploadFile(task, this.credentials, this.put))
    } catch (error) {
      // The uploader's code could not be fetched.
      logError(`上传文件失败: ${error}`, 'upload')
      task.end(new ApiResponse({ status: 'networkError', message: tr('网络连接失败，请检查网络设置') }))
    } finally {
      this.running--
      this.startNext()
    }
  }
}

const MAX_RUNNING = 3
/** How long an upload waits for its own code. */
const CODE_MS = 10_000

function loadUploader() {
  // It may hang for good, and a chat waits for its photo.
  const noCode = new Promise<never>((_, fail) => setTimeout(fail, CODE_MS, new Error('no answer')))
  return Promise.race([loadCode(() => import('./uploadFile')), noCode])
}

async function loadUploaderLate() {
  reportNoAnswer()
  await untilReachable(CODE_MS)
  return loadUploader()
}
