import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { find } from '../../core/services'
import { timeEvent, trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { noteInteraction } from '../../im/notificationAlert'
import type { RoomUser } from '../../models/room'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { fetchMicSeats, postMicApplyCancel, postMicDown, postMicInvite, postMicMuted, postMicUp } from '../roomApi'
import { roomProperties } from '../roomModes'
import type { MicSeat } from './MicSeat'
import { MicTime } from './MicTime'

const TAG = 'room'
const DROP = 'voice_chat_room_mic_drop'

const isMe = (user: RoomUser | null) => user?.userId === find('UserStore').userId

/** The nine seats: only who sits on one is heard. */
export class MicSeatService extends Controller {
  private micTime = this.own(new MicTime(this.room.id))
  private seats = this.room.state.seats

  constructor(private room: RoomController) {
    super()
    this.own(() => {
      if (!this.mySeat) return
      this.trackDrop('主动下麦')
      void postMicDown(room.id)
    })
  }

  seatOfUser = (userId: number): MicSeat | null =>
    this.seats.find(({ value }) => value.user?.userId === userId)?.value ?? null

  get mySeat(): MicSeat | null {
    return this.seatOfUser(find('UserStore').userId)
  }

  /** Those that somebody sits on. The host comes first when asked for, also while their seat is empty. */
  occupiedSeats({ withHost = false, includeSelf = false } = {}): readonly MicSeat[] {
    const host = withHost ? this.room.state.hostSeat.value : null
    const others = this.seats.map(({ value }) => value).filter(({ user }) => user && user.userId !== host?.user?.userId)
    const all = host ? [host, ...others] : others
    return includeSelf ? all : all.filter(({ user }) => !isMe(user))
  }

  async loadSeats() {
    const fresh = this.latest('seats')
    const { data } = await fetchMicSeats(this.room.id)
    if (data && fresh()) this.placeUsers(data)
  }

  /** What the room tells is newer than any answer that is still on its way. */
  takeSeats(users: readonly (RoomUser | null)[]) {
    this.latest('seats')
    this.placeUsers(users)
  }

  /** Sits down, or asks to where the room wants it. Without a seat the server chooses one. Says whether it worked. */
  takeMic = async (seat?: MicSeat): Promise<boolean> => {
    const { state, id } = this.room
    noteInteraction()
    if (seat?.user) {
      logError('❌ 麦位已有人', TAG)
      return false
    }
    if (!(await this.mayRecord())) return false
    const fresh = this.latest('application')
    const { isSuccess, data, errorMessage } = await postMicUp(id, seat ? seat.position + 1 : 0)
    if (this.isClosed) return false
    logDebug(`🎤 申请上麦${isSuccess ? '成功' : '失败'} - 房间ID: ${id}, 麦位: ${(seat?.position ?? -1) + 1}`, TAG)
    if (!isSuccess) {
      showToast(errorMessage)
      return false
    }
    if (!data?.micOrder && fresh()) state.isApplying.value = true
    trackEvent('voice_chat_room_mic_take', {
      ...roomProperties(state.info.peek()),
      mic_position: (seat?.position ?? 0) + 1,
      mic_take_type: '主动上麦',
    })
    return true
  }

  /** Gives the seat back. Says whether it worked. */
  leaveMic = async (): Promise<boolean> => {
    if (!this.mySeat) return false
    const { isSuccess, errorMessage } = await postMicDown(this.room.id)
    if (this.isClosed) return false
    // Nobody is to be heard any longer because the room's word comes late.
    if (isSuccess) this.takeSeats(this.seats.map(({ value: { user } }) => (isMe(user) ? null : user)))
    else showToast(errorMessage)
    return isSuccess
  }

  /** Somebody who runs the room has taken a person off their seat. */
  takeOff(userId: number) {
    if (userId === find('UserStore').userId && this.mySeat) {
      this.standUp('被动下麦')
      showToast(tr('你已被抱下麦'))
    }
    const seat = this.seats.find(({ value }) => value.user?.userId === userId)
    if (seat) seat.value = { ...seat.peek(), user: null }
  }

  cancelApplication = async () => {
    const { isSuccess, errorMessage } = await postMicApplyCancel(this.room.id)
    if (this.isClosed) return
    if (isSuccess) this.endApplication()
    else showToast(errorMessage)
  }

  /** It was answered, or there is nothing to ask for any more. */
  endApplication() {
    this.latest('application')
    this.room.state.isApplying.value = false
  }

  /** The microphone follows once the server has agreed. */
  setMuted = async (isMuted: boolean) => {
    const { isSuccess, errorMessage } = await postMicMuted(this.room.id, isMuted)
    if (this.isClosed) return
    if (!isSuccess) return showToast(errorMessage)
    if (isMuted) this.room.audio.setMicMuted(true)
    else void this.room.audio.startPublishing()
    logDebug(`🔇 麦位${isMuted ? '静音' : '取消静音'}成功 - 房间ID: ${this.room.id}`, TAG)
  }

  /** Says whether the person was asked. */
  inviteToMic = async (userId: number): Promise<boolean> => {
    if (!this.room.state.members.peek().has(userId)) {
      showToast(tr('当前用户已离开房间'))
      return false
    }
    const { isSuccess, errorMessage } = await postMicInvite(this.room.id, userId)
    if (this.isClosed) return false
    if (!isSuccess) showToast(errorMessage)
    return isSuccess
  }

  /** Told several times a second of everybody who talks: most of it is no news. */
  setTalking(userId: number, isTalking: boolean) {
    const seat = this.seatOfUser(userId)
    if (seat && seat.isTalking !== isTalking) this.change(userId, { isTalking })
  }
  showMuted = (userId: number, isMuted: boolean) => this.change(userId, { isMuted })

  showCharm(userId: number, charmValue: number) {
    const { user } = this.seatOfUser(userId) ?? {}
    if (user) this.change(userId, { user: user.with({ charmValue }) })
  }

  private change(userId: number, changes: Partial<MicSeat>) {
    const seat = this.seats.find((one) => one.peek().user?.userId === userId)
    if (seat) seat.value = { ...seat.peek(), ...changes }
  }

  private async mayRecord() {
    const isGranted = await requestPermission('microphone')
    if (!isGranted) showToast(tr('请开启麦克风权限后操作'))
    return isGranted && !this.isClosed
  }

  private placeUsers(users: readonly (RoomUser | null)[]) {
    const before = this.mySeat
    if (before && !users.some(isMe)) this.standUp('主动下麦')
    for (const [at, seat] of this.seats.entries()) {
      const user = users[at] ?? null
      const { user: last, ...marks } = seat.peek()
      const isSame = user !== null && last?.userId === user.userId
      const isMuted = user?.muted ?? (isSame && marks.isMuted)
      seat.value = { position: at, user, isMuted, isTalking: isSame && marks.isTalking }
    }
    if (!before && this.mySeat) this.sitDown()
  }

  private sitDown() {
    this.endApplication()
    this.micTime.start()
    timeEvent(DROP)
    void this.room.audio.startPublishing(this.mySeat!.isMuted)
  }

  private standUp(type: string) {
    this.trackDrop(type)
    this.micTime.stop()
    this.room.audio.stopPublishing()
    logDebug(`🎤 下麦成功 - 房间ID: ${this.room.id}`, TAG)
  }

  private trackDrop = (type: string) =>
    trackEvent(DROP, {
      ...roomProperties(this.room.state.info.peek()),
      mic_position: this.mySeat!.position + 1,
      mic_drop_type: type,
    })
}
