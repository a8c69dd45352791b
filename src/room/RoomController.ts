import { Controller } from '../core/Controller'
import { logDebug, logError } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { trackEvent } from '../core/tracking'
import { MicMode, type RoomInfo } from '../models/room'
import { showToast } from '../ui/toast'
import { RoomAudioService } from './audio/RoomAudioService'
import { banText } from './banText'
import { RoomMessageService } from './messages/RoomMessageService'
import { RoomState } from './RoomState'
import { fetchMicApplications, fetchRoomMembers, fetchRoomToken, fetchRoomUserInfo } from './roomApi'
import { visitProperties } from './roomModes'
import { emptySeat } from './seats/MicSeat'
import { MicSeatService } from './seats/MicSeatService'

const TAG = 'room'
const BANNED = 4109
/** Who leaves at once was not there, for the statistics. */
const STAYED_MS = 3000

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
      find('RoomManager').leaveRoom('被踢出')
      return showToast(answer.code === BANNED ? banText(secondsLeft(answer.rawData) / 60) : answer.errorMessage)
    }
    this.state.info.value = roomInfo
    this.state.myInfo.value = myInfo ?? null
    this.isInside.value = true
    void this.audio.loginRoom(rtcConfig)
    // First the group: what changes after an answer was written is heard then.
    await this.messages.joinGroup(rtcConfig.channelName)
    if (this.isClosed) return
    void this.loadExtras(roomInfo)
    await Promise.all([this.seats.loadSeats(), this.loadMembers()])
    this.later(STAYED_MS, () => trackEvent('enter_voice_chat_room', visitProperties(this)))
  }

  private async loadMembers() {
    const { data } = await fetchRoomMembers(this.id)
    if (!data || this.isClosed) return
    this.state.onlineCount.value = data.totalCnt
    this.state.members.value = new Map(data.members.map((user) => [user.userId, user]))
  }

  private async loadExtras({ ownerId, micMode }: RoomInfo) {
    const owner = fetchRoomUserInfo(ownerId, this.id)
    if (micMode === MicMode.request && this.state.hasManagerRights.peek()) {
      const { data } = await fetchMicApplications(this.id)
      this.state.micApplyCount.value = data?.length ?? 0
    }
    const { data: user } = await owner
    if (user) this.state.hostSeat.value = { ...emptySeat(0), user }
  }
}

/** Of the refusal's own data: for how long somebody is put out. */
const secondsLeft = (body: unknown) => Number((body as { data?: { user_ttl?: unknown } } | null)?.data?.user_ttl) || 0
