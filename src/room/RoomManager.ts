import type { Layer } from '../core/layers'
import { logDebug } from '../core/log'
import { closeWithAllAbove, navigateTo } from '../core/navigation'
import { batch, computed, reactive } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { find } from '../core/services'
import { timeEvent, trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { openAlwaysVisible } from '../core/upToDate'
import type { RoomInfo } from '../models/room'
import { openTabConnection } from '../platform/tabs'
import { tellOnceSeen } from '../ui/tellOnceSeen'
import type { RoomController } from './RoomController'
import { visitProperties } from './roomProperties'

/** What a list knows of a room: shown while the person enters it. */
export type RoomPreview = Pick<RoomInfo, 'title' | 'cover' | 'publicId'>

const TAG = 'room'
const FLOAT_CLOSED = '点击语音房挂件关闭'

/**
 * Which room the person is in. All entering and leaving goes through here. It is loaded with the app; the rest of a
 * room's code comes with its page.
 */
export class RoomManager {
  readonly room = reactive<RoomController | null>(null)
  /** The room's page, while it is open. Without it the room is a float window over the other pages. */
  private readonly page = reactive<Layer | null>(null)
  readonly isMinimized = computed(() => this.room.value !== null && this.page.value === null)
  /** Entering a room in one browser tab leaves the room in the others. */
  private tabs = openTabConnection<number>('room')

  constructor() {
    this.tabs.listen((userId) => {
      if (userId === find('UserStore').userId) this.onUsedElsewhere()
    })
  }

  /**
   * `source` tells the statistics where it was asked for, `parameters` go to the page (see `runEntryOperation`), and
   * `preview` shows while the person enters. A room that is open already comes forward.
   */
  enterRoom(
    roomId: number,
    source: string | null = null,
    parameters: Readonly<Record<string, string>> = {},
    preview?: RoomPreview,
  ) {
    if (!isFlagOn('is_switch')) return
    void navigateTo('/room', {
      parameters: { ...parameters, id: String(roomId), ...(source && { scene: source }) },
      arguments: preview,
      keepsSheets: !parameters.operation,
    })
  }

  /**
   * Called by each room page that opens: leaves any other room, with the pages that were opened from it, and enters this
   * one unless the person is in it.
   */
  onPageOpened(page: Layer, roomId: number, source: string | null, open: () => RoomController): RoomController {
    const before = this.page.peek()
    const known = this.room.peek()
    if (known && known.id !== roomId) this.end(before ? null : FLOAT_CLOSED)
    this.page.value = page
    if (before) closeWithAllAbove(before, page)
    find('UserMotionStatistics').onRoomEntered()
    const room = this.room.peek() ?? this.begin(openAlwaysVisible(open))
    room.source = source
    logDebug(`RoomManager: 进入房间 ${roomId}`, TAG)
    return room
  }

  /** The room goes on in the float window, unless it was not entered yet. */
  onPageClosed(page: Layer) {
    if (page !== this.page.peek()) return
    this.page.value = null
    const room = this.room.peek()
    if (!room?.isInside.peek()) return this.end()
    find('UserMotionStatistics').onRoomExited()
    logDebug(`RoomManager: 退到小窗 ${room.id}`, TAG)
  }

  minimizeToFloatWindow = () => this.page.peek()?.close()
  closeFromFloatWindow = () => this.leaveRoom(FLOAT_CLOSED)

  /** Ends the visit, and closes its page with all above it that is not in use. `source` tells the statistics what ended it. */
  leaveRoom(source: string | null = null) {
    const page = this.page.peek()
    // In one batch: otherwise the float window would flash up in between.
    batch(() => {
      this.page.value = null
      if (page) closeWithAllAbove(page)
      this.end(source)
    })
  }

  /** The person has entered a room in another tab, or signed in on another device. */
  onUsedElsewhere() {
    if (!this.room.peek()) return
    this.leaveRoom()
    // The other tab lies over this one.
    tellOnceSeen(() => (this.room.peek() ? null : tr('你已在别处使用，房间已退出')))
  }

  private begin(room: RoomController) {
    timeEvent('leave_voice_chat_room')
    this.room.value = room
    this.tabs.tell(find('UserStore').userId)
    // While another device has the account, the room would wait for its messages for ever.
    void find('ImManager').comeBack()
    return room
  }

  private end(source: string | null = null) {
    const room = this.room.peek()
    if (!room) return
    find('UserMotionStatistics').onRoomExited()
    trackEvent('leave_voice_chat_room', { ...visitProperties(room), leave_type: source })
    this.room.value = null
    room.dispose()
    logDebug(`RoomManager: 退出房间 ${room.id}`, TAG)
  }
}
