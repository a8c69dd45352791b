import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { batch } from '../../core/reactive'
import { nextMoment } from '../../core/serverValue'
import { find } from '../../core/services'
import { timeEvent, trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { noteInteraction } from '../../im/notificationAlert'
import type { RoomUser } from '../../models/room'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { fetchMicSeats, postMicApplyCancel, postMicDown, postMicInvite, postMicUp } from '../roomApi'
import { roomProperties } from '../roomProperties'
import { emptySeat, type MicSeat } from './MicSeat'
import { MicTime } from './MicTime'

const TAG = 'room'
const DROP = 'voice_chat_room_mic_drop'

const isMe = (user: RoomUser | null) => user?.userId === find('UserStore').userId

/** The nine seats: who sits where, and taking or leaving one. Only people on a seat are heard. */
export class MicSeatService extends Controller {
  private micTime = this.own(new MicTime(this.room.id))
  private seats = this.room.state.seats
  /** When somebody has muted or unmuted themselves: answers to older questions don't know of it. */
  private readonly mutedAt = new Map<number, number>()
  private satDownAt = 0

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
    return this.room.state.mySeat.value
  }

  /** Those that somebody sits on. The first seat is among them when asked for, also while it is empty. */
  occupiedSeats({ withHost: withOwnerSeat = false, includeSelf = false } = {}): readonly MicSeat[] {
    const ownerSeat = withOwnerSeat ? this.room.state.ownerSeat.value : null
    const others = this.seats
      .map(({ value }) => value)
      .filter(({ user }) => user && user.userId !== ownerSeat?.user?.userId)
    const all = ownerSeat ? [ownerSeat, ...others] : others
    return includeSelf ? all : all.filter(({ user }) => !isMe(user))
  }

  async loadSeats() {
    const fresh = this.latest('seats')
    const { data, askedAt } = await fetchMicSeats(this.room.id)
    if (data && fresh()) this.placeUsers(data, askedAt)
  }

  /** Takes over who sits where. An answer that `loadSeats` still waits for is older, and dropped. */
  setSeatUsers(users: readonly (RoomUser | null)[], askedAt = nextMoment()) {
    this.latest('seats')
    this.placeUsers(users, askedAt)
  }

  /**
   * Takes a seat, or applies for one if the room wants that. Without `seat` the server chooses. True if it worked. While
   * one is being taken, another tap does nothing: over a slow connection it would move the person to the next free seat.
   */
  takeMic = async (seat?: MicSeat): Promise<boolean> => {
    const { takenSeat } = this.room.state
    if (takenSeat.peek() !== null) return false
    takenSeat.value = seat?.position ?? 'any'
    try {
      return await this.takeSeat(seat)
    } finally {
      takenSeat.value = null
    }
  }

  private async takeSeat(seat?: MicSeat): Promise<boolean> {
    const { state, id } = this.room
    noteInteraction()
    if (seat?.user) {
      logError('❌ 麦位已有人', TAG)
      return false
    }
    if (!(await this.askForMicrophone())) return false
    // Whoever taps as soon as the page stands is not inside yet: the server would refuse them.
    await this.room.joined.done
    if (this.isClosed) return false
    const { isSuccess, data, errorMessage, askedAt } = await postMicUp(id, seat ? seat.position + 1 : 0)
    if (this.isClosed) return false
    logDebug(`🎤 申请上麦${isSuccess ? '成功' : '失败'} - 房间ID: ${id}, 麦位: ${(seat?.position ?? -1) + 1}`, TAG)
    if (!isSuccess) {
      showToast(errorMessage)
      return false
    }
    if (!data?.micOrder) state.isApplying.take({ data: true, askedAt })
    trackEvent('voice_chat_room_mic_take', {
      ...roomProperties(state.info.peek()),
      mic_position: (seat?.position ?? 0) + 1,
      mic_take_type: '主动上麦',
    })
    return true
  }

  /** Leaves the seat. True if it worked. From now on nobody hears the person, however slow the answer. */
  leaveMic = async (): Promise<boolean> => {
    if (!this.mySeat) return false
    this.room.state.isLeavingSeat.value = true
    try {
      return await this.leaveSeat()
    } finally {
      this.room.state.isLeavingSeat.value = false
    }
  }

  private async leaveSeat(): Promise<boolean> {
    const { isSuccess, errorMessage, askedAt } = await postMicDown(this.room.id)
    if (this.isClosed) return false
    if (!isSuccess) showToast(errorMessage)
    // Not only with the room's message: until it arrives the person would still be heard. But they may have sat down
    // again since they asked.
    else if (askedAt > this.satDownAt && this.mySeat) {
      this.latest('seats')
      this.standUp('主动下麦')
      this.emptySeatOf(find('UserStore').userId)
    }
    return isSuccess
  }

  /** A manager has taken somebody off their seat. */
  onTakenOffMic(userId: number) {
    if (userId === find('UserStore').userId && this.mySeat) {
      this.standUp('被动下麦')
      showToast(tr('你已被抱下麦'))
    }
    this.emptySeatOf(userId)
  }

  private emptySeatOf(userId: number) {
    const seat = this.seats.find(({ value }) => value.user?.userId === userId)
    if (seat) seat.value = emptySeat(seat.peek().position)
  }

  cancelApplication = async () => {
    const { isSuccess, errorMessage, askedAt } = await postMicApplyCancel(this.room.id)
    if (this.isClosed) return
    if (isSuccess) this.room.state.isApplying.take({ data: false, askedAt })
    else showToast(errorMessage)
  }

  /** The application was answered or cancelled, or is needless by now. */
  endApplication = () => void this.room.state.isApplying.change(false)

  /** True if the invitation was sent. */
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

  /** Called several times a second for everybody who talks: only a change draws the seat again. */
  setTalking(userId: number, isTalking: boolean) {
    const seat = this.seatOfUser(userId)
    if (seat && seat.isTalking !== isTalking) this.change(userId, { isTalking })
  }

  setRecording(userId: number, isRecording: boolean) {
    const seat = this.seatOfUser(userId)
    if (seat && seat.isRecording !== isRecording) this.change(userId, { isRecording })
  }

  showMuted(userId: number, isMuted: boolean) {
    this.mutedAt.set(userId, nextMoment())
    this.change(userId, { isMuted })
  }

  showCharm(userId: number, charmValue: number) {
    const { user } = this.seatOfUser(userId) ?? {}
    if (user) this.change(userId, { user: user.with({ charmValue }) })
  }

  private change(userId: number, changes: Partial<MicSeat>) {
    const seat = this.seats.find((one) => one.peek().user?.userId === userId)
    if (seat) seat.value = { ...seat.peek(), ...changes }
  }

  private async askForMicrophone() {
    const isGranted = await requestPermission('microphone')
    if (!isGranted) showToast(tr('请开启麦克风权限后操作'))
    return isGranted && !this.isClosed
  }

  private placeUsers(users: readonly (RoomUser | null)[], askedAt: number) {
    const before = this.mySeat
    if (before && !users.some(isMe)) this.standUp('主动下麦')
    // At once: whoever moves to another seat would seem to have none in between, and the microphone would close.
    batch(() => {
      for (const [at, seat] of this.seats.entries()) {
        const user = users[at] ?? null
        const { user: last, ...marks } = seat.peek()
        const isSame = user !== null && last?.userId === user.userId
        const isKnownLater = isSame && (this.mutedAt.get(user.userId) ?? 0) > askedAt
        const isMuted = (isKnownLater ? null : user?.muted) ?? (isSame && marks.isMuted)
        const [isTalking, isRecording] = [isSame && marks.isTalking, isSame && marks.isRecording]
        seat.value = { position: at, user, isMuted, isTalking, isRecording }
      }
    })
    if (!before && this.mySeat) this.sitDown()
  }

  private sitDown() {
    this.satDownAt = nextMoment()
    this.room.state.isLeavingSeat.value = false
    // They may look at other pages since they have asked.
    if (this.room.state.isApplying.peek()) showToast(tr('上麦申请已通过，大家能听到你说话啦'))
    this.endApplication()
    this.micTime.start()
    timeEvent(DROP)
  }

  private standUp(type: string) {
    this.trackDrop(type)
    this.micTime.stop()
    logDebug(`🎤 下麦成功 - 房间ID: ${this.room.id}`, TAG)
  }

  private trackDrop = (type: string) =>
    trackEvent(DROP, {
      ...roomProperties(this.room.state.info.peek()),
      mic_position: this.mySeat!.position + 1,
      mic_drop_type: type,
    })
}
