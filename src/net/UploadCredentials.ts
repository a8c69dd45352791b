import { logError } from '../core/log'
import { UploadModel } from '../models/upload'
import { serverNow } from '../platform/serverClock'
import { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'
import { shareAnswer } from './shareAnswer'

/** The credentials for uploads to the object store. Kept until they expire or the login ends. */
export class UploadCredentials {
  private kept: UploadModel | null = null

  async get(): Promise<ApiResponse<UploadModel>> {
    if (this.kept && this.kept.expireTimestamp >= serverNow()) return ApiResponse.success(this.kept)
    return this.ask()
  }

  /** Call at sign-out, and when the store refuses them. */
  forget() {
    this.kept = null
  }

  private ask = shareAnswer(async () => {
    const answer = await AppRequest.get('/api/v1/user/upload/token', { as: UploadModel })
    if (answer.data) this.kept = answer.data
    if (!answer.isSuccess) logError(`获取上传令牌失败: ${answer.errorMessage}`, 'upload')
    return answer
  })
}
