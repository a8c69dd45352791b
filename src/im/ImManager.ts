import { logError, logInfo } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { MessageService } from '../platform/messages'

declare module '../core/services' {
  interface Services {
    ImManager: ImManager
  }
}

const TAG = 'IMSDK'
const PREFIX = 'prod_'

/** The message service knows people by their id with the environment before it. */
export const toImUserId = (id: string | number) => (String(id).startsWith(PREFIX) ? String(id) : PREFIX + id)
export const imUserIdToUid = (id: string) => Number.parseInt(id.replace(PREFIX, ''), 10) || 0

/** Signs the person into the message service, and out again. */
export class ImManager {
  readonly isLoggedIn = reactive(false)

  constructor(private service: MessageService) {}

  async login(userId: string, signature: string): Promise<boolean> {
    if (!userId || !signature) {
      logError('login failed: userID or userSig is empty', TAG)
      return false
    }
    const isLoggedIn = await this.service.login(toImUserId(userId), signature, {
      onMessage: find('ImMessageHub').dispatchMessage,
      onLoggedIn: () => {
        this.isLoggedIn.value = true
      },
      onKickedOffline: () => {
        this.isLoggedIn.value = false
      },
    })
    if (isLoggedIn) logInfo(`登录成功: ${toImUserId(userId)}`, TAG)
    else logError('登录失败', TAG)
    return isLoggedIn
  }

  logout() {
    this.service.logout()
    this.isLoggedIn.value = false
  }

  /** Who of them is online, by their id. */
  async getUserStatus(userIds: readonly number[]): Promise<ReadonlyMap<number, boolean>> {
    if (!this.isLoggedIn.peek()) return new Map()
    const statuses = await this.service.getUserStatus(userIds.map(toImUserId))
    return new Map(Object.entries(statuses).map(([id, isOnline]) => [imUserIdToUid(id), isOnline]))
  }
}
