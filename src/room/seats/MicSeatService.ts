import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { batch } from '../../core/reactive'
import { nextMoment } from '../../core/serverValue'
import { find } from '../../core/services'
import { cancelThrottle } from '../../core/throttle'
import { timeEvent, trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { noteInteraction } from '../../im/notificationAlert'
import { MicMode, type RoomUser } from '../../models/room'
import type { ApiResponse } from '../../net/ApiResponse'
import { isUnanswered } from '../../net/isUnanswered'
import { requestPermission } from '../../ui/requestPermission'
import { tellOnceSeen } from '../../ui/tellOnceSeen'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import type { RoomState } from '../RoomState'
import { agreeMicInvite, fetchMicSeats, postMicApplyCancel, postMicDown, postMicInvite, postMicUp } from '../roomApi'
import { roomProperties } from '../roomProperties'
import { emptySeat, type MicSeat } from './MicSeat'
import { SeatTime } from './SeatTime'

const TAG = 'room'
const DROP = 'voice_chat_room_mic_drop'

const isMe = (user: RoomUser | null) => user?.userId === find('UserStore').userId

/** The nine seats: who sits where, and taking or leaving one. Only people on a seat are heard. */
export class MicSeatService extends Controller {
  private seatTime = this.own(new SeatTime(this.room.id))
  private seats = this.room.state.seats
  private satDownAt = 0
  /** They have just asked for a seat, and know that they are heard there. */
  private expectsSeat = false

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

  /** On entering, and after a lost connection. */
  async loadSeats() {
    const answer = await fetchMicSeats(this.room.id)
    if (this.isClosed) return answer
    const hadSeat = this.mySeat !== null
    this.changeSeated((seated) => {
      // Who is not inside yet may be refused, and still have their seat from before the page loaded anew.
      const isUnknown = isUnanswered(answer) || !this.room.joined.isDone
      const whenRefused = isUnknown ? null : (seated.peek() ?? [])
      seated.take({ data: answer.data ?? whenRefused, askedAt: answer.askedAt })
    })
    // Otherwise they would talk on, and nobody would hear them.
    if (hadSeat && !this.mySeat) this.tellSeatLost('断线太久，你已下麦')
    return answer
  }

  setSeatUsers = (users: readonly (RoomUser | null)[]) => this.changeSeated((seated) => seated.change(users))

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
    const answer = await this.ask(postMicUp(id, seat ? seat.position + 1 : 0))
    if (this.isClosed) return false
    const { errorMessage, askedAt } = answer
    const isThere = seat ? this.mySeat?.position === seat.position : this.mySeat !== null
    const isSuccess = answer.isSuccess || (isUnanswered(answer) && isThere)
    logDebug(`🎤 申请上麦${isSuccess ? '成功' : '失败'} - 房间ID: ${id}, 麦位: ${(seat?.position ?? -1) + 1}`, TAG)
    if (!isSuccess) {
      showToast(errorMessage)
      return false
    }
    // Until they sit, whatever the answer says.
    const isAsked = state.info.peek()?.micMode === MicMode.request && !this.mySeat
    if (isAsked) {
      this.expectsSeat = false
      state.isApplying.take({ data: true, askedAt })
    }
    this.room.audio.noteSeatTaken(askedAt)
    trackEvent('voice_chat_room_mic_take', {
      ...roomProperties(state.info.peek()),
      mic_position: (seat?.position ?? 0) + 1,
      mic_take_type: '主动上麦',
    })
    return true
  }

  /** Takes a seat that a manager has offered. */
  acceptInvitation = () => this.ask(agreeMicInvite(this.room.id))

  /** Without an answer they may get the seat all the same, when they no longer think of it. */
  private async ask<T>(request: Promise<ApiResponse<T>>) {
    this.expectsSeat = !this.mySeat
    const answer = await request
    if (!answer.isSuccess) this.expectsSeat = false
    return answer
  }

  /** Leaves the seat. True if it worked. From now on nobody hears the person, whatever the answer. */
  leaveMic = async (): Promise<boolean> => {
    if (!this.mySeat) return false
    this.room.state.isLeavingSeat.value = true
    this.room.audio.noteLeaving()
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
    else if (askedAt > this.satDownAt) this.emptySeatOf(find('UserStore').userId)
    return isSuccess
  }

  /** A manager has taken somebody off their seat. */
  onTakenOffSeat(userId: number) {
    const isMine = isMe(this.seatOfUser(userId)?.user ?? null)
    this.emptySeatOf(userId, '被动下麦')
    if (isMine) this.tellSeatLost('你已被抱下麦')
  }

  private tellSeatLost = (text: AppText) => tellOnceSeen(() => (this.isClosed || this.mySeat ? null : tr(text)))

  /** Somebody has left the room, or their seat. `how` tells the statistics. */
  emptySeatOf = (userId: number, how?: string) =>
    this.changeUsers((user) => (user?.userId === userId ? null : user), how)

  cancelApplication = async () => {
    const { isSuccess, errorMessage, askedAt } = await postMicApplyCancel(this.room.id)
    if (this.isClosed) return
    if (isSuccess) this.room.state.isApplying.take({ data: false, askedAt })
    else showToast(errorMessage)
  }

  /** The application was answered or cancelled, or is needless by now. */
  endApplication = () => void this.room.state.isApplying.change(false)

  /** The server has had the person enter anew: who is away for long has left, and with them their application. */
  onEnteredAnew() {
    if (this.room.state.isApplying.peek()) this.endApplication()
  }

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

  showMuted = (userId: number, isMuted: boolean) => this.change(userId, { isMuted })

  showCharm = (userId: number, charmValue: number) =>
    this.changeUsers((user) => (user?.userId === userId ? user.with({ charmValue }) : user))

  private change(userId: number, changes: Partial<MicSeat>) {
    const seat = this.seats.find((one) => one.peek().user?.userId === userId)
    if (seat) seat.value = { ...seat.peek(), ...changes }
  }

  private async askForMicrophone() {
    const isGranted = await requestPermission('microphone')
    if (!isGranted) showToast(tr('请开启麦克风权限后操作'))
    return isGranted && !this.isClosed
  }

  private changeUsers = (change: (user: RoomUser | null) => RoomUser | null, how?: string) =>
    this.changeSeated((seated) => seated.edit((users) => users?.map(change) ?? null), how)

  /** Changes who sits where. What else is known of people goes with them to another seat. */
  private changeSeated(change: (seated: RoomState['seated']) => void, how = '主动下麦') {
    // At once: whoever moves to another seat would seem to have none in between, and the microphone would close.
    batch(() => {
      const before = this.mySeat
      const isFirstNews = this.room.state.seated.peek() === null
      change(this.room.state.seated)
      const users = this.room.state.seated.peek() ?? []
      if (before && !users.some(isMe)) this.standUp(how)
      const marks = this.seats.map((_, at) => this.seatOfUser(users[at]?.userId ?? 0) ?? emptySeat(at))
      for (const [at, seat] of this.seats.entries())
        seat.value = { ...marks[at]!, position: at, user: users[at] ?? null }
      if (!before && this.mySeat) this.sitDown(isFirstNews)
    })
  }

  /** `isFromBefore`: they sat there already when they entered. */
  private sitDown(isFromBefore: boolean) {
    this.satDownAt = nextMoment()
    cancelThrottle('leave_mic') // however they sat down, and however soon after they had left: they are heard
    this.room.state.isLeavingSeat.value = false
    const { isApplying, hasManagerRights } = this.room.state
    const hasApplied = isApplying.peek()
    const isNews = hasApplied ? !hasManagerRights.peek() : !this.expectsSeat && !isFromBefore
    const text = hasApplied ? '上麦申请已通过，大家能听到你说话啦' : '你已上麦，大家能听到你说话'
    const isHeard = () => !this.isClosed && this.mySeat && !this.room.audio.isMuted.peek()
    if (isNews) tellOnceSeen(() => (isHeard() ? tr(text) : null))
    this.expectsSeat = false
    this.endApplication()
    this.seatTime.start()
    timeEvent(DROP)
  }

  private standUp(type: string) {
    cancelThrottle('request_mic')
    this.trackDrop(type)
    this.seatTime.stop()
    logDebug(`🎤 下麦成功 - 房间ID: ${this.room.id}`, TAG)
  }

  private trackDrop = (type: string) =>
    trackEvent(DROP, {
      ...roomProperties(this.room.state.info.peek()),
      mic_position: this.mySeat!.position + 1,
      mic_drop_type: type,
    })
}
