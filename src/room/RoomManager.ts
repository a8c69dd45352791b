import { type Layer, layers } from '../core/layers'
import { logDebug } from '../core/log'
import { navigateTo } from '../core/navigation'
import { reactive } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { find } from '../core/services'
import { timeEvent, trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { openTabLine } from '../platform/tabs'
import { showToast } from '../ui/toast'
import type { RoomController } from './RoomController'
import { visitProperties } from './roomModes'

declare module '../core/services' {
  interface Services {
    RoomManager: RoomManager
  }
}

const TAG = 'room'

/**
 * Which room the person is in, and the one way in and out. It starts with the app; the rest of a room comes with its
 * page.
 */
export class RoomManager {
  readonly room = reactive<RoomController | null>(null)
  private page: Layer | null = null
  /** The tabs of a device have one voice: who enters in one leaves in the others. */
  private tabs = openTabLine<number>('room')

  constructor() {
    this.tabs.listen((userId) => {
      if (userId === find('UserStore').userId) this.goneElsewhere()
    })
  }

  /** `source` says where it was asked for. */
  enterRoom(roomId: number, source: string | null = null) {
    if (!isFlagOn('is_switch') || this.room.peek()?.id === roomId) return
    void navigateTo('/room', { parameters: { id: String(roomId), ...(source && { scene: source }) } })
  }

  /** A room's page has opened, whoever opened it: now the person is in that room, and in no other. */
  receive(page: Layer, roomId: number, open: () => RoomController): RoomController {
    const { page: before } = this
    this.page = page
    this.end()
    before?.close()
    const room = open()
    timeEvent('leave_voice_chat_room')
    find('UserMotionStatistics').onRoomEntered()
    this.room.value = room
    this.tabs.tell(find('UserStore').userId)
    logDebug(`RoomManager: 进入房间 ${roomId}`, TAG)
    return room
  }

  /** The page has closed, whoever closed it. */
  pageClosed(page: Layer) {
    if (page === this.page) this.leaveRoom()
  }

  /** Ends the visit, and closes its page with all that stands over it. `source` tells the statistics what ended it. */
  leaveRoom(source: string | null = null) {
    const at = this.page ? layers.peek().indexOf(this.page) : -1
    this.page = null
    if (at >= 0) for (const layer of layers.peek().slice(at).toReversed()) layer.close()
    this.end(source)
  }

  /** The person goes on in another tab, or on another device. */
  goneElsewhere() {
    if (!this.room.peek()) return
    this.leaveRoom()
    showToast(tr('你已在别处使用，房间已退出'))
  }

  private end(source: string | null = null) {
    const room = this.room.peek()
    if (!room) return
    find('UserMotionStatistics').onRoomExited()
    trackEvent('leave_voice_chat_room', {
      ...visitProperties(room),
      leave_type: source,
    })
    this.room.value = null
    room.dispose()
    logDebug(`RoomManager: 退出房间 ${room.id}`, TAG)
  }
}
