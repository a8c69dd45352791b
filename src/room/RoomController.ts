import { Controller } from '../core/Controller'
import { logDebug, logError } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { showToast } from '../ui/toast'
import { RoomAudioService } from './audio/RoomAudioService'
import { RoomMessageService } from './messages/RoomMessageService'
import { RoomState } from './RoomState'
import { fetchRoomMembers, fetchRoomToken } from './roomApi'
import { MicSeatService } from './seats/MicSeatService'

const TAG = 'room'

/**
 * One visit to a room, from coming in to leaving for good. Its parts are handed the room itself, and ask `isClosed`
 * after each wait. They end newest first: the seat is given back while the audio still stands.
 */
export class RoomController extends Controller {
  /** The person is inside: before that there is nothing to see. */
  readonly isInside = reactive(false)
  readonly state = new RoomState()
  readonly audio = this.own(new RoomAudioService(this))
  readonly messages = this.own(new RoomMessageService(this))
  readonly seats = this.own(new MicSeatService(this))

  constructor(
    readonly id: number,
    /** Where the person came from, for the statistics. */
    readonly source: string | null,
  ) {
    super()
    logDebug(`🎮 房间控制器初始化 - 房间ID: ${id}`, TAG)
    void this.loadRoomData()
  }

  private async loadRoomData() {
    const answer = await fetchRoomToken(this.id)
    if (this.isClosed) return
    const { roomInfo, rtcConfig, myInfo } = answer.data ?? {}
    if (!roomInfo || !rtcConfig) {
      logError(`❌ 房间配置加载失败: ${answer.message}`, TAG)
      find('RoomManager').leaveRoom()
      return showToast(answer.errorMessage)
    }
    this.state.info.value = roomInfo
    this.state.myInfo.value = myInfo ?? null
    this.isInside.value = true
    void this.audio.loginRoom(rtcConfig)
    // First the group: what changes after an answer was written is heard then.
    await this.messages.joinGroup(rtcConfig.channelName)
    if (this.isClosed) return
    void this.seats.loadSeats()
    void this.loadMembers()
  }

  private async loadMembers() {
    const { data } = await fetchRoomMembers(this.id)
    if (!data || this.isClosed) return
    this.state.onlineCount.value = data.totalCnt
    this.state.members.value = new Map(data.members.map((user) => [user.userId, user]))
  }
}
