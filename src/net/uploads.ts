import { effect, untracked } from '../core/reactive'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { onAbort } from '../platform/onAbort'
import { ApiResponse } from './ApiResponse'
import type { FileToUpload, UploadTask } from './UploadTask'

export interface UploadOptions {
  /** From 0 to 1. */
  onProgress?: (share: number) => void
  /** Cancels the upload. A page gives its own `signal`, which aborts when it closes. */
  signal?: AbortSignal
}

/** Uploads a picture and gives its address. */
export const uploadImageFile = (source: FileToUpload['source'], watch?: UploadOptions) =>
  uploadOne('image', source, watch)
export const uploadSoundFile = (path: string, watch?: UploadOptions) => uploadOne('sound', path, watch)
export const uploadVideoFile = (source: FileToUpload['source'], watch?: UploadOptions) =>
  uploadOne('video', source, watch)

async function uploadOne(kind: 'image' | 'sound' | 'video', source: FileToUpload['source'], watch: UploadOptions = {}) {
  return (await uploadAll([{ kind, source }], watch))[0]!
}

export interface UploadedImage {
  url: string
  /** The path it came from. */
  file: string
}

/** Uploads pictures and gives their addresses in the same order. Fails if one of them fails. */
export async function uploadImages(
  files: readonly string[],
  watch: UploadOptions = {},
): Promise<ApiResponse<readonly UploadedImage[]>> {
  const results = await uploadAll(
    files.map((source) => ({ kind: 'image', source })),
    watch,
  )
  const failures = results.filter((result) => !result.isSuccess)
  if (failures.length === 0)
    return ApiResponse.success(results.map(({ data }, at) => ({ url: data!, file: files[at]! })))
  const reasons = new Set(failures.map((result) => result.message || tr('未知错误')))
  return new ApiResponse({ status: failures[0]!.status, message: [...reasons].join(', ') })
}

async function uploadAll(files: readonly FileToUpload[], { onProgress, signal }: UploadOptions) {
  const tasks = files.map((file) => find('UploadManager').enqueue(file))
  const cancel = () => {
    for (const task of tasks) task.cancel()
  }
  const unlink = onAbort(signal, cancel)
  const unwatch = effect(() => {
    const share = meanProgress(tasks)
    untracked(() => onProgress?.(share))
  })
  const results = await Promise.all(tasks.map((task) => task.result))
  unwatch()
  unlink()
  return results
}

/** Failed uploads count as done. */
const meanProgress = (tasks: readonly UploadTask[]) =>
  tasks.reduce((sum, task) => sum + (task.hasEnded ? 1 : task.progress.value), 0) / Math.max(1, tasks.length)
