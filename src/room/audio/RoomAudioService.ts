import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { logDebug, logError } from '../../core/log'
import { onChange } from '../../core/onChange'
import { reportNoAnswer, untilReachable } from '../../core/reachability'
import { computed, reactive } from '../../core/reactive'
import { nextMoment } from '../../core/serverValue'
import { find } from '../../core/services'
import { type AppText, tr } from '../../core/translations'
import type { RtcConfig } from '../../models/room'
import { type AudioRoom, NO_VOICES } from '../../platform/audio'
import { keepAsWanted } from '../../platform/keepAsWanted'
import type { WantedMicrophone } from '../../platform/microphone'
import { tellOnceSeen } from '../../ui/tellOnceSeen'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { postMicMuted } from '../roomApi'

const TAG = 'room'
const MUTED = 'is_muted_on_seat'
const TALKING_ABOVE = 10
/** How long somebody counts as talking after the last sound. */
const TALKING_MS = 2000
/** When what got no answer is tried again, at the latest. */
const AGAIN_MS = 5000

/**
 * The sound of a room: plays the others, and lets them hear the person. Nobody opens or closes the microphone: it follows
 * the person's seat, and whether they want to be muted.
 */
export class RoomAudioService extends Controller {
  private readonly seat = this.room.state.mySeat
  /** What the person has tapped since they sat down. Who loads the page anew still sits, and is muted as before. */
  private readonly isMuteWanted = reactive<boolean | null>(LocalStore.get(MUTED))
  /** When they have tapped to leave: they only wanted that, and not to mute themselves. */
  private leftAt = Number.POSITIVE_INFINITY
  /** What the others don't see yet. While somebody leaves, they will see an empty seat, unless that fails. */
  private readonly untoldMute = computed(() => {
    if (this.room.state.isLeavingSeat.value) return null
    const [seat, isMuted] = [this.seat.value, this.isMuteWanted.value]
    return seat && seat.isMuted !== isMuted ? isMuted : null
  })
  /** Silent at once, and heard again only when the others see it. */
  readonly isMuted = computed(() => this.isMuteWanted.value || this.seat.value?.isMuted === true)
  private readonly wantedMicrophone = computed<WantedMicrophone>(() => {
    if (!this.seat.value) return 'closed'
    return this.isMuted.value ? 'muted' : 'open'
  })
  /** What lets the person in; null until the server gives it, and when the service refuses it. */
  private config: RtcConfig | null = null
  /** Null until the room is joined, and when it can't be: nobody is heard then. */
  private audio: AudioRoom | null = null
  /** Why there are no voices here. */
  private trouble: AppText | null = null
  private isRefused = false
  private entering = new AbortController()
  private streams = new Set<string>()
  private talkingTimers = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
    this.own(this.logoutRoom)
    const hasNoSeat = computed(() => this.room.state.seated.value !== null && !this.seat.value)
    // Not when they leave: over a dead connection they keep their seat for a while, and may be back on it.
    this.own(onChange(hasNoSeat, () => this.wantMute(null)))
    // Also whom a manager has muted: the server does not tell it again.
    this.own(onChange(this.isMuted, (isMuted) => (isMuted ? LocalStore.put(MUTED, true) : LocalStore.delete(MUTED))))
    this.own(onChange(this.wantedMicrophone, this.switchMicrophone))
    this.own(onChange(this.untoldMute, () => this.tellMute()))
  }

  /** Call again after a lost connection. While the voices stand, a new token is not used: they would break off. */
  loginRoom(config: RtcConfig) {
    this.config = config
    this.audio?.reconnect()
    this.join()
  }

  private join = keepAsWanted(() => (this.config && !this.audio ? this.tryToEnter(this.config) : null))

  private async tryToEnter(config: RtcConfig) {
    try {
      await this.enter(config)
    } catch (error) {
      logError(`❌ 加入房间失败 - ${config.channelName}: ${error}`, TAG)
      reportNoAnswer() // its code has not come
      await untilReachable(AGAIN_MS)
    }
  }

  private async enter(config: RtcConfig) {
    const { channelName, token } = config
    const userId = String(find('UserStore').userId)
    const { signal } = this.entering
    const room = { channel: channelName, token, userId, stream: `${this.room.id}_${userId}`, signal }
    const events = {
      onStreams: this.onStreams,
      onLevels: this.onLevels,
      onMicrophoneRefused: (error: unknown) => {
        logError(`❌ 开始推流失败 - ${room.stream}: ${error}`, TAG)
        this.muteSelf('请开启麦克风权限后操作')
      },
      onMicrophoneLost: () => this.muteSelf('麦克风断开了，别人听不到你'),
      onState: (state: string) => {
        logDebug(`🎮 房间状态变化: ${channelName}, ${state}`, TAG)
        if (state === 'expired') this.askForToken()
      },
    }
    const entered = await find('AudioService').enter(room, events)
    if (signal.aborted) return typeof entered === 'string' ? undefined : entered.leave()
    if (typeof entered === 'string') {
      logError(`❌ 加入房间失败 - ${channelName}: ${entered}`, TAG)
      if (this.config !== config) return // a newer token has come meanwhile
      this.config = null
      return this.onRefused(entered)
    }
    logDebug(`🏠 加入房间成功 - ${channelName}`, TAG)
    this.audio = entered
    this.trouble = null
    this.isRefused = false
    for (const stream of this.streams) entered.play(stream)
    entered.setMicrophone(this.wantedMicrophone.peek())
  }

  /** A new token may be all that is missing. If it is refused too, the person would believe that they are heard. */
  private onRefused(reason: string) {
    const mayTryAgain = !this.isRefused && reason !== NO_VOICES
    this.isRefused = true
    if (mayTryAgain) return void this.room.loadRoomData()
    if (this.trouble) return
    this.trouble = reason === NO_VOICES ? '这个浏览器不支持语音，可以打字聊天' : '语音没有连上，请退出房间再进来'
    this.muteSelf(this.trouble)
  }

  private askForToken() {
    if (!this.audio) return
    this.logoutRoom()
    void this.room.loadRoomData()
  }

  setMuted = (isMuted: boolean) => this.wantMute(isMuted)

  /** Call when the person leaves their seat: if that fails, they stay there, muted. */
  noteLeaving() {
    this.wantMute(true)
    this.leftAt = nextMoment()
  }

  /**
   * Call when the person has taken a seat. Who has muted themselves, and only moves, stays muted; so does who has asked for
   * the seat before they left it.
   */
  noteSeatTaken(askedAt: number) {
    if (askedAt > this.leftAt) this.wantMute(false)
  }

  private wantMute(isMuted: boolean | null) {
    this.leftAt = Number.POSITIVE_INFINITY
    this.isMuteWanted.value = isMuted
  }

  private switchMicrophone = (wanted: WantedMicrophone) => {
    if (wanted === 'open' && this.trouble) return this.muteSelf(this.trouble)
    this.audio?.setMicrophone(wanted)
    logDebug(`🎤 麦克风状态切换: ${wanted} - 房间ID: ${this.room.id}`, TAG)
  }

  /** Shows the person as muted, so that the others see why they hear nothing. Unmuting tries the microphone again. */
  private muteSelf(why: AppText) {
    this.setMuted(true)
    tellOnceSeen(() => (this.isMuted.peek() ? tr(why) : null))
  }

  private tellMute = keepAsWanted(() => {
    const isMuted = this.untoldMute.peek()
    return isMuted === null || this.isClosed ? null : this.tell(isMuted)
  })

  private async tell(isMuted: boolean) {
    await this.room.joined.done
    const { isSuccess, errorMessage } = await postMicMuted(this.room.id, isMuted)
    if (this.isClosed) return
    if (isSuccess) {
      this.room.seats.showMuted(find('UserStore').userId, isMuted)
      // A manager may mute them later: nothing opens the microphone then but another tap.
      if (!isMuted && !this.isMuteWanted.peek()) this.wantMute(null)
      return
    }
    if (isMuted) return untilReachable(AGAIN_MS)
    this.setMuted(true)
    showToast(errorMessage)
  }

  private onStreams = (added: readonly string[], deleted: readonly string[]) => {
    for (const stream of added) {
      this.streams.add(stream)
      this.audio?.play(stream)
    }
    for (const stream of deleted) {
      this.streams.delete(stream)
      this.audio?.stopPlaying(stream)
    }
    logDebug(`🎮 房间流更新: ${this.room.id}, +${added}, -${deleted}`, TAG)
  }

  private onLevels = (levels: ReadonlyMap<string, number | null>) => {
    for (const [stream, level] of levels) {
      const userId = Number(stream.split('_')[1])
      this.room.seats.setRecording(userId, level === null)
      if (level !== null && level > TALKING_ABOVE) this.showTalking(userId)
    }
  }

  private showTalking(userId: number) {
    this.talkingTimers.get(userId)?.()
    this.room.seats.setTalking(userId, true)
    const stopTalking = () => this.room.seats.setTalking(userId, false)
    this.talkingTimers.set(userId, this.later(TALKING_MS, stopTalking))
  }

  private logoutRoom = () => {
    this.entering.abort()
    this.entering = new AbortController()
    this.config = null
    const { audio } = this
    this.audio = null
    this.streams.clear()
    if (!audio) return
    audio.leave()
    logDebug(`🚪 离开房间成功 - 房间ID: ${this.room.id}`, TAG)
  }
}
