import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { find } from '../../core/services'
import type { Payload } from '../../im/payloadOf'
import type { ImMessage } from '../../models/im'
import { isRoomCmd } from '../../models/roomKinds'
import { kinds } from '../kinds'
import type { RoomController } from '../RoomController'

const TAG = 'room'

/** The room's one ear: it hears the messages of its own group, and nothing else knows their kinds. */
export class RoomMessageService extends Controller {
  private group = ''

  constructor(
    private room: RoomController,
    private service = find('ImConversationService'),
  ) {
    super()
    this.own(find('ImMessageHub').register({ onNewMessage: this.hear }))
  }

  /** Says whether the room's messages come now. Joined again, it is one joining. */
  async joinGroup(group: string): Promise<boolean> {
    if (!this.group) this.own(() => void this.service.quitGroup(group))
    this.group = group
    return (await this.service.joinGroup(group)).isSuccess
  }

  private hear = ({ groupId }: ImMessage, { cmd, data }: Payload) => {
    if (groupId !== this.group || !isRoomCmd(cmd)) return
    try {
      kinds[cmd].apply(this.room, data)
      logDebug(`📋 ${cmd}消息处理成功 - 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ ${cmd}消息解析失败: ${error}`, TAG)
    }
  }
}
