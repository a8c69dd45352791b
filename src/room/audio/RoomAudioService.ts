import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { RtcConfig } from '../../models/room'
import { type AudioRoom, type AudioService, NO_VOICES } from '../../platform/audio'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'

declare module '../../core/services' {
  interface Services {
    AudioService: AudioService
  }
}

const TAG = 'room'
const TALKING_ABOVE = 10
/** How long somebody counts as talking after the last sound. */
const TALKING_MS = 2000

/** The sound of a room: sends the person's voice while they have a seat, and plays the others'. */
export class RoomAudioService extends Controller {
  readonly isMicMuted = reactive(false)
  /** Null until the room is joined, and when it can't be: nobody is heard then. */
  private audio: AudioRoom | null = null
  private isVoiceSupported = true
  private entering = new AbortController()
  private token = ''
  private streams = new Set<string>()
  private talkingTimers = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
    this.own(this.logoutRoom)
  }

  /** After a lost connection the same token resumes. A new one means that the service has dropped us: we join anew. */
  async loginRoom({ channelName, token }: RtcConfig) {
    if (token === this.token && this.audio) return this.audio.reconnect()
    this.logoutRoom()
    this.token = token
    const { signal } = this.entering
    const room = { channel: channelName, token, userId: String(find('UserStore').userId), signal }
    const entered = await find('AudioService').enter(room, {
      onStreams: this.onStreams,
      onLevels: this.onLevels,
      onMicrophoneLost: () => this.muteSelf(tr('麦克风断开了，别人听不到你')),
      onState: (state) => logDebug(`🎮 房间状态变化: ${channelName}, ${state}`, TAG),
    })
    if (signal.aborted) return typeof entered === 'string' ? undefined : entered.leave()
    if (typeof entered === 'string') {
      this.token = ''
      if (entered === NO_VOICES && this.isVoiceSupported) this.onVoiceUnsupported()
      return logError(`❌ 加入房间失败 - ${channelName}: ${entered}`, TAG)
    }
    logDebug(`🏠 加入房间成功 - ${channelName}`, TAG)
    this.audio = entered
    for (const stream of this.streams) entered.play(stream)
    const { mySeat } = this.room.seats
    if (mySeat) void this.startPublishing(mySeat.isMuted)
  }

  /** Opens the microphone for the others to hear. Does nothing until the room is joined: `loginRoom` calls it then. */
  async startPublishing(isMuted = false) {
    const stream = `${this.room.id}_${find('UserStore').userId}`
    const { audio } = this
    if (!this.isVoiceSupported) this.onVoiceUnsupported()
    if (!audio) return
    try {
      await audio.publish(stream)
      if (audio !== this.audio) return
      this.setMicMuted(isMuted)
      logDebug(`📡 开始推流 - 流ID: ${stream}, 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ 开始推流失败 - ${stream}: ${error}`, TAG)
      this.muteSelf(tr('请开启麦克风权限后操作'))
    }
  }

  private onVoiceUnsupported() {
    this.isVoiceSupported = false
    this.muteSelf(tr('这个浏览器不支持语音，可以打字聊天'))
  }

  /** Shows the person as muted, so that the others see why they hear nothing. Unmuting tries the microphone again. */
  private muteSelf(why: string) {
    if (this.isClosed) return
    showToast(why)
    if (this.room.seats.mySeat) void this.room.seats.setMuted(true)
  }

  stopPublishing() {
    this.audio?.unpublish()
    logDebug(`⏹️ 停止推流 - 房间ID: ${this.room.id}`, TAG)
  }

  setMicMuted(isMuted: boolean) {
    if (!this.audio && this.isVoiceSupported) return
    this.audio?.setMicMuted(isMuted)
    this.isMicMuted.value = isMuted
    logDebug(`🎤 麦克风状态切换: ${isMuted ? '开启' : '关闭'} - 房间ID: ${this.room.id}`, TAG)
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

  private onLevels = (levels: ReadonlyMap<string, number>) => {
    for (const [stream, level] of levels) if (level > TALKING_ABOVE) this.showTalking(Number(stream.split('_')[1]))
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
    const { audio } = this
    this.audio = null
    this.streams.clear()
    if (!audio) return
    audio.leave()
    logDebug(`🚪 离开房间成功 - 房间ID: ${this.room.id}`, TAG)
  }
}
