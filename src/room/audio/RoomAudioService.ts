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

/** The voices of a room: the own one, and those of everybody on a seat. */
export class RoomAudioService extends Controller {
  readonly isMicMuted = reactive(false)
  /** Null until the room is joined, and when it can't be: nobody is heard then. */
  private audio: AudioRoom | null = null
  private hasVoices = true
  private token = ''
  private streams = new Set<string>()
  private silences = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
    this.own(this.logoutRoom)
  }

  /** After a cut one goes on with the same token. With a new one the service has forgotten us: we join anew. */
  async loginRoom({ channelName, token }: RtcConfig) {
    if (token === this.token) return this.audio?.comeBack()
    this.logoutRoom()
    this.token = token
    const entering = { channel: channelName, token, userId: String(find('UserStore').userId) }
    const entered = await find('AudioService').enter(entering, {
      onStreams: this.hearStreams,
      onLevels: this.showTalking,
      onMicrophoneLost: () => this.fallSilent(tr('麦克风断开了，别人听不到你')),
      onState: (state) => logDebug(`🎮 房间状态变化: ${channelName}, ${state}`, TAG),
    })
    if (typeof entered === 'string') {
      if (this.token === token) this.token = ''
      if (entered === NO_VOICES && this.hasVoices) this.tellOfNoVoices()
      return logError(`❌ 加入房间失败 - ${channelName}: ${entered}`, TAG)
    }
    if (this.isClosed || this.token !== token) return entered.leave()
    logDebug(`🏠 加入房间成功 - ${channelName}`, TAG)
    this.audio = entered
    for (const stream of this.streams) entered.play(stream)
    const { mySeat } = this.room.seats
    if (mySeat) void this.startPublishing(mySeat.isMuted)
  }

  /** Once the person sits, the microphone opens, and all others hear them. Before the room is joined it waits for that. */
  async startPublishing(isMuted = false) {
    const stream = `${this.room.id}_${find('UserStore').userId}`
    const { audio } = this
    if (!this.hasVoices) this.tellOfNoVoices()
    if (!audio) return
    try {
      await audio.publish(stream)
      if (audio !== this.audio) return
      this.setMicMuted(isMuted)
      logDebug(`📡 开始推流 - 流ID: ${stream}, 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ 开始推流失败 - ${stream}: ${error}`, TAG)
      this.fallSilent(tr('请开启麦克风权限后操作'))
    }
  }

  private tellOfNoVoices() {
    this.hasVoices = false
    this.fallSilent(tr('这个浏览器不支持语音，可以打字聊天'))
  }

  /** One stays seated, and the others see why they hear nothing. Who opens the microphone again tries it anew. */
  private fallSilent(why: string) {
    if (this.isClosed) return
    showToast(why)
    if (this.room.seats.mySeat) void this.room.seats.setMuted(true)
  }

  stopPublishing() {
    this.audio?.unpublish()
    logDebug(`⏹️ 停止推流 - 房间ID: ${this.room.id}`, TAG)
  }

  setMicMuted(isMuted: boolean) {
    if (!this.audio && this.hasVoices) return
    this.audio?.setMicMuted(isMuted)
    this.isMicMuted.value = isMuted
    logDebug(`🎤 麦克风状态切换: ${isMuted ? '开启' : '关闭'} - 房间ID: ${this.room.id}`, TAG)
  }

  private hearStreams = (added: readonly string[], deleted: readonly string[]) => {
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

  private showTalking = (levels: ReadonlyMap<string, number>) => {
    for (const [stream, level] of levels) if (level > TALKING_ABOVE) this.markTalking(Number(stream.split('_')[1]))
  }

  private markTalking(userId: number) {
    this.silences.get(userId)?.()
    this.room.seats.setTalking(userId, true)
    const fallSilent = () => this.room.seats.setTalking(userId, false)
    this.silences.set(userId, this.later(TALKING_MS, fallSilent))
  }

  private logoutRoom = () => {
    const { audio } = this
    this.audio = null
    this.streams.clear()
    if (!audio) return
    audio.leave()
    logDebug(`🚪 离开房间成功 - 房间ID: ${this.room.id}`, TAG)
  }
}
