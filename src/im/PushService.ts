import { isTeenModeLocked } from '../account/teenager/teenMode'
import { logError, logInfo, logWarning } from '../core/log'
import { isFlagOn } from '../core/remoteFlags'
import { find, findOrNull } from '../core/services'
import { isObject } from '../models/fieldTypes'
import { ElementType, type ImMessage, ServiceAccount } from '../models/im'
import { readJson, writeJson } from '../models/json'
import { thumbnailUrl } from '../net/thumbnail'
import type { Push } from '../platform/push'
import { summaryOf } from './kinds/summaryOf'
import { messagePageOf } from './messagePageOf'

const TAG = 'PushService'
const ICON = 64

const notificationName = (peer: number) => `c2c_${peer}`

/** Shows a notification for messages that arrive while the app is out of sight. A tap on it opens the chat. */
export class PushService {
  /** Whose notification is removed for certain. At first nobody's: one may be left from before the start. */
  private removed = new Set<number>()

  constructor(private door: Push) {}

  /** Returns the function that ends it. */
  register(): () => void {
    const stopTaps = this.door.register(this.handlePushNotificationClick)
    const stopMessages = find('ImMessageHub').register({
      elementTypes: Object.values(ElementType),
      onNewMessage: (message) => void this.notify(message).catch((error) => logError(`设置推送失败: ${error}`, TAG)),
      onMessageModified: ({ revoker, sender }) => {
        if (revoker) this.withdraw(sender)
      },
      // Read here or in another tab.
      onConversations: (changed) => {
        for (const { peer, unread } of changed) if (unread === 0) this.withdraw(peer)
      },
    })
    return () => {
      stopTaps()
      stopMessages()
    }
  }

  private withdraw(peer: number) {
    if (this.removed.has(peer)) return
    this.removed.add(peer)
    void this.door.withdraw(notificationName(peer))
  }

  private async notify(message: ImMessage) {
    const { sender, groupId, nickname: title, avatar } = message
    // Whoever holds a locked phone sees neither who writes nor what.
    if (isTeenModeLocked()) return
    // Interactions get no notification: they are only counted on the moments page.
    if (groupId || sender === find('UserStore').userId || sender === ServiceAccount.interactions) return
    const name = notificationName(sender)
    const ext = writeJson({ conversationID: name, link: `pelmo:/${messagePageOf(sender)}?userId=${sender}` })
    this.removed.delete(sender)
    const icon = avatar && thumbnailUrl(avatar, ICON, ICON)
    await this.door.show({ title, body: summaryOf(message), icon, name, ext })
  }

  handlePushNotificationClick = (ext: string) => {
    logInfo(`推送点击: ext=${ext}`, TAG)
    const link = linkIn(ext)
    if (!link || isFlagOn('need_force_update') || isTeenModeLocked()) return
    // Do not cover the room that the person is in.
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
    const content = readJson(ext)
    return isObject(content) && typeof content.link === 'string' ? content.link : ''
  } catch (error) {
    logWarning(`推送 ext 解析失败: ${error}`, TAG)
    return ''
  }
}
