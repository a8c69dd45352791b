import { despiteCuts } from '../core/despiteCuts'
import { logError, logInfo } from '../core/log'
import { askAgain } from '../core/reachability'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { RequestFailure } from '../platform/http'
import { putObject } from '../platform/putObject'
import { ApiResponse } from './ApiResponse'
import { fileMd5 } from './fileMd5'
import { mapRequestError } from './mapRequestError'
import type { UploadCredentials } from './UploadCredentials'
import type { FileToUpload, UploadTask } from './UploadTask'

const failed = (message: string) => new ApiResponse<string>({ status: 'error', message })

/** Uploads one file. It is named after its digest, so that the store has one copy of equal files. */
export async function uploadFile(
  task: UploadTask,
  known: UploadCredentials,
  put = putObject,
  isRetry = false,
): Promise<ApiResponse<string>> {
  const { file, signal, progress } = task
  try {
    const content = await contentOf(file.source)
    if (!content) return missing()
    const answer = await known.get()
    const { data: credentials } = answer
    if (!credentials) return answer.map(() => '') // without an answer it is worth another try
    const digest = await fileMd5(content, signal)
    const name = 'name' in file ? file.name : `${file.kind}/${digest}`
    const key = `${credentials.pathPrefix}/${name}${extensionOf(file.source)}`
    signal.throwIfAborted()
    logInfo(`上传文件: ${typeof file.source === 'string' ? file.source : `${content.size} bytes`} -> ${key}`, 'upload')
    const onProgress = (share: number) => {
      progress.value = Math.max(share, progress.peek()) // never goes back, also when a part has to be sent again
    }
    await despiteCuts((attempt) => put({ key, content, digest, credentials, signal: attempt, onProgress }), signal)
    logInfo(`上传文件成功: ${key}`, 'upload')
    return ApiResponse.success(credentials.cdnHost + key)
  } catch (error) {
    const failure = error instanceof RequestFailure ? error : null
    const answer = failure?.answer
    if (!signal.aborted) logError(`上传文件失败: ${error} ${answer?.data ?? ''}`, 'upload')
    if (answer?.status === 403) known.forget()
    // The credentials may have ended a moment ago.
    if (answer?.status === 403 && !isRetry) return uploadFile(task, known, put, true)
    if (answer?.status === 413) return failed(tr('有图片无法使用，请换一张'))
    // The store's own error text is only for the log.
    return failure && !answer ? mapRequestError(failure) : failed(tr('上传失败'))
  }
}

async function contentOf(source: FileToUpload['source']): Promise<Blob | null> {
  if (typeof source !== 'string') return source instanceof Blob ? source : new Blob([source])
  return (await find('Files').read(source))?.content ?? null
}

function missing() {
  const { unlocking } = find('Files')
  if (!unlocking) return failed(tr('文件不存在'))
  // It is there, and can be sent once the other page has let go.
  void unlocking.then(askAgain)
  return new ApiResponse<string>({ status: 'timeout', message: tr('上传失败') })
}

const extensionOf = (source: FileToUpload['source']) =>
  typeof source === 'string' ? (/\.\w+$/.exec(source)?.[0] ?? '') : ''
