import { logError } from '../core/log'
import { UploadModel } from '../models/upload'
import { serverNow } from '../platform/serverClock'
import { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'

/** The credentials for uploads to the object store. Kept until they expire or the login ends. */
export class UploadCredentials {
  private kept: UploadModel | null = null
  private asking: Promise<ApiResponse<UploadModel>> | null = null

  /** Several calls at the same time share one request. */
  async get(): Promise<ApiResponse<UploadModel>> {
    if (this.kept && this.kept.expireTimestamp >= serverNow()) return ApiResponse.success(this.kept)
    this.asking ??= this.ask().finally(() => {
      this.asking = null
    })
    return this.asking
  }

  /** Call at sign-out, and when the store refuses them. */
  forget() {
    this.kept = null
  }

  private async ask() {
    const answer = await AppRequest.get('/api/v1/user/upload/token', { as: UploadModel })
    this.kept = answer.data
    if (!answer.isSuccess) logError(`获取上传令牌失败: ${answer.errorMessage}`, 'upload')
    return answer
  }
}
