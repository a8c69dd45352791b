import { logError, logInfo } from '../core/log'
import type { Push } from '../platform/push'

declare module '../core/services' {
  interface Services {
    PushService: PushService
  }
}

const TAG = 'PushService'

/** Messages that call the person back into the app. */
export class PushService {
  constructor(private door: Push) {}

  async unregister() {
    logInfo('取消注册推送', TAG)
    await this.door.unregister().catch((error) => logError(`取消推送注册异常: ${error}`, TAG))
  }
}
