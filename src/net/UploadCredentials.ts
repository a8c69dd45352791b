import { logError } from '../core/log'
import { UploadModel } from '../models/upload'
import { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'

/** What the object store asks for: it says who brings a file. It is kept while it holds, and forgotten with the login. */
export class UploadCredentials {
  private kept: UploadModel | null = null
  private asking: Promise<ApiResponse<UploadModel>> | null = null

  /** All who ask at the same time wait for one answer. */
  async get(): Promise<ApiResponse<UploadModel>> {
    if (this.kept && this.kept.expireTimestamp >= Date.now()) return ApiResponse.success(this.kept)
    this.asking ??= this.ask().finally(() => {
      this.asking = null
    })
    return this.asking
  }

  /** They are another person's now, or the store refused them though they seemed to hold: clocks may be wrong. */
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
