import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { OneShot } from '../../core/OneShot'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { RtcConfig } from '../../models/room'
import type { AudioRoom, AudioService } from '../../platform/audio'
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
  /** Null when the room could not be joined: nobody is heard then. */
  private joined = new OneShot<AudioRoom | null>()
  private silences = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
    this.own(() => this.joined.complete(null))
  }

  async loginRoom({ channelName, token }: RtcConfig) {
    const entering = { channel: channelName, token, userId: String(find('UserStore').userId) }
    const entered = await find('AudioService').enter(entering, {
      onStreams: this.hearStreams,
      onLevels: this.showTalking,
      onMicrophoneLost: () => showToast(tr('麦克风断开了，别人听不到你')),
      onState: (state) => logDebug(`🎮 房间状态变化: ${channelName}, ${state}`, TAG),
    })
    if (typeof entered === 'string') {
      logError(`❌ 加入房间失败 - ${channelName}: ${entered}`, TAG)
      return this.joined.complete(null)
    }
    this.own(() => this.logoutRoom(entered, channelName))
    logDebug(`🏠 加入房间成功 - ${channelName}`, TAG)
    this.joined.complete(entered)
  }

  /** Once the person sits: the microphone opens, and all others hear them. */
  async startPublishing(isMuted = false) {
    const stream = `${this.room.id}_${find('UserStore').userId}`
    const audio = await this.joined.done
    if (!audio || this.isClosed) return
    try {
      await audio.publish(stream)
      await this.setMicMuted(isMuted)
      logDebug(`📡 开始推流 - 流ID: ${stream}, 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ 开始推流失败 - ${stream}: ${error}`, TAG)
      if (!this.isClosed) showToast(tr('请开启麦克风权限后操作'))
    }
  }

  async stopPublishing() {
    const audio = await this.joined.done
    audio?.unpublish()
    logDebug(`⏹️ 停止推流 - 房间ID: ${this.room.id}`, TAG)
  }

  async setMicMuted(isMuted: boolean) {
    const audio = await this.joined.done
    if (!audio || this.isClosed) return
    audio.setMicMuted(isMuted)
    this.isMicMuted.value = isMuted
    logDebug(`🎤 麦克风状态切换: ${isMuted ? '开启' : '关闭'} - 房间ID: ${this.room.id}`, TAG)
  }

  private hearStreams = async (added: readonly string[], deleted: readonly string[]) => {
    const audio = await this.joined.done
    if (!audio || this.isClosed) return
    for (const stream of added) audio.play(stream)
    for (const stream of deleted) audio.stopPlaying(stream)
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

  private logoutRoom(audio: AudioRoom, channelName: string) {
    audio.leave()
    logDebug(`🚪 离开房间成功 - ${channelName}`, TAG)
  }
}
