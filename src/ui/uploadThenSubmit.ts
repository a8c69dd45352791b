import type { Controller } from '../core/Controller'
import { logError } from '../core/log'
import { tr } from '../core/translations'
import { ApiResponse } from '../net/ApiResponse'
import { type UploadedImage, uploadImages } from '../net/uploads'
import { showProgressLoading } from './loading'
import { successOrToast } from './runAction'

// The ring is full only once the server has answered, and then long enough to be seen.
const UPLOAD_SHARE = 0.9
const FULL_MS = 300

interface Task<T> {
  /** The paths of what is uploaded first. */
  files: readonly string[] | Promise<readonly string[]>
  /** Sends the request that names the uploaded files. `urls` are in the order of `files`. */
  submit: (urls: readonly string[]) => Promise<ApiResponse<T>>
  /** Stands before the reason why an upload failed. */
  failurePrefix?: string
}

/**
 * Uploads files and then sends the request that names them, behind one progress ring. Nothing is sent before all have
 * arrived, or once the page has closed. Null: it failed, and the person has been told, or the page has closed before
 * the server agreed. What it has agreed to is a success, whoever closes the page while the full ring is shown.
 */
export async function uploadThenSubmit<T>(page: Controller, { submit, ...sent }: Task<T>) {
  return showProgressLoading(async (onProgress) => {
    const uploaded = await upload(page, sent, (share) => onProgress(UPLOAD_SHARE * share))
    if (page.isClosed || !uploaded.data) return successOrToast<T>(page, uploaded as ApiResponse<never>, '请求失败')
    onProgress(0.95)
    const answer = successOrToast(page, await submit(uploaded.data.map(({ url }) => url)), '请求失败')
    if (!answer) return null
    onProgress(1)
    await new Promise((seen) => setTimeout(seen, FULL_MS))
    return answer
  }, page)
}

async function upload(
  page: Controller,
  { files, failurePrefix = `${tr('上传失败')}: ` }: Omit<Task<never>, 'submit'>,
  onProgress: (share: number) => void,
) {
  const failed = (reason = '') =>
    new ApiResponse<readonly UploadedImage[]>({
      status: 'error',
      // A reason that the prefix already says is left out, and so is a colon with nothing after it.
      message: failurePrefix.startsWith(reason) ? failurePrefix.replace(/[:：] ?$/, '') : failurePrefix + reason,
    })
  try {
    const uploaded = await uploadImages(await files, { signal: page.signal, onProgress })
    return uploaded.isSuccess ? uploaded : failed(uploaded.errorMessage)
  } catch (error) {
    logError(`文件读取失败: ${error}`, 'upload')
    return failed()
  }
}
