import { isTeenModeLocked } from '../account/teenager/teenMode'
import { logError, logInfo, logWarning } from '../core/log'
import { isFlagOn } from '../core/remoteFlags'
import { find, findOrNull } from '../core/services'
import { ElementType, type ImMessage, ServiceAccount } from '../models/im'
import { readJson, writeJson } from '../models/json'
import { isObject } from '../models/kinds'
import type { Push } from '../platform/push'
import { summaryOf } from './kinds/summaryOf'
import { messagePageOf } from './messagePageOf'

declare module '../core/services' {
  interface Services {
    PushService: PushService
  }
}

const TAG = 'PushService'

const nameOf = (peer: number) => `c2c_${peer}`

/** Messages that call the person back into the app. */
export class PushService {
  /** Of whom no notice tells: one may have outlived the last start. */
  private silent = new Set<number>()

  constructor(private door: Push) {}

  /** Names who writes while the person looks elsewhere. The answer ends it. */
  register(): () => void {
    const stopTaps = this.door.register(this.handlePushNotificationClick)
    const stopMessages = find('ImMessageHub').register({
      elementTypes: Object.values(ElementType),
      onNewMessage: (message) => void this.tell(message).catch((error) => logError(`设置推送失败: ${error}`, TAG)),
      onMessageModified: ({ revoker, sender }) => void (revoker && this.withdraw(sender)),
      // Read here or in another tab.
      onConversations: (changed) => changed.forEach(({ peer, unread }) => void (unread === 0 && this.withdraw(peer))),
    })
    return () => {
      stopTaps()
      stopMessages()
    }
  }

  private withdraw(peer: number) {
    if (this.silent.has(peer)) return
    this.silent.add(peer)
    void this.door.withdraw(nameOf(peer))
  }

  private async tell(message: ImMessage) {
    const { sender, groupId, nickname: title, avatar: icon } = message
    // Interactions are counted on the square; they call nobody.
    if (groupId || sender === find('UserStore').userId || sender === ServiceAccount.interactions) return
    const name = nameOf(sender)
    const ext = writeJson({ conversationID: name, link: `pelmo:/${messagePageOf(sender)}?userId=${sender}` })
    this.silent.delete(sender)
    await this.door.show({ title, body: summaryOf(message), icon, name, ext })
  }

  handlePushNotificationClick = (ext: string) => {
    logInfo(`推送点击: ext=${ext}`, TAG)
    const link = linkIn(ext)
    if (!link || isFlagOn('need_force_update') || isTeenModeLocked()) return
    // Who is in a room stays there.
    if (findOrNull('RoomManager')?.room.peek()) return
    logInfo('使用 deeplink 跳转', TAG)
    find('JumpManager').handleLink(link)
  }

  async unregister() {
    logInfo('取消注册推送', TAG)
    await this.door.unregister().catch((error) => logError(`取消推送注册异常: ${error}`, TAG))
  }
}

function linkIn(ext: string): string {
  try {
    const said = readJson(ext)
    return isObject(said) && typeof said.link === 'string' ? said.link : ''
  } catch (error) {
    logWarning(`推送 ext 解析失败: ${error}`, TAG)
    return ''
  }
}
