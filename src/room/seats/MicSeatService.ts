import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { noteInteraction } from '../../im/notificationAlert'
import type { RoomUser } from '../../models/room'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { fetchMicSeats, postMicDown, postMicUp } from '../roomApi'
import type { MicSeat } from './MicSeat'

const TAG = 'room'

/** The nine seats: only who sits on one is heard. */
export class MicSeatService extends Controller {
  constructor(private room: RoomController) {
    super()
    this.own(() => void this.leaveMic())
  }

  seatOfUser = (userId: number): MicSeat | null =>
    this.room.state.seats.find(({ value }) => value.user?.userId === userId)?.value ?? null

  get mySeat(): MicSeat | null {
    return this.seatOfUser(find('UserStore').userId)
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

  /** Without a seat the server chooses one. */
  takeMic = async (seat?: MicSeat) => {
    noteInteraction()
    if (seat?.user) return logError('❌ 麦位已有人', TAG)
    if (!(await requestPermission('microphone'))) return showToast(tr('请开启麦克风权限后操作'))
    const answer = await postMicUp(this.room.id, seat ? seat.position + 1 : 0)
    if (this.isClosed) return
    if (!answer.isSuccess) showToast(answer.errorMessage)
    logDebug(`🎤 申请上麦${answer.isSuccess ? '成功' : '失败'} - 房间ID: ${this.room.id}`, TAG)
  }

  leaveMic = async () => {
    if (!this.mySeat) return
    const answer = await postMicDown(this.room.id)
    if (this.isClosed) return
    if (!answer.isSuccess) showToast(answer.errorMessage)
  }

  setTalking(userId: number, isTalking: boolean) {
    const seat = this.room.state.seats.find(({ value }) => value.user?.userId === userId)
    if (seat) seat.value = { ...seat.peek(), isTalking }
  }

  private placeUsers(users: readonly (RoomUser | null)[]) {
    const wasSeated = this.mySeat !== null
    for (const [at, seat] of this.room.state.seats.entries()) {
      const user = users[at] ?? null
      const { position, isTalking, isMuted, user: before } = seat.peek()
      const isSame = user !== null && before?.userId === user.userId
      seat.value = { position, user, isTalking: isSame && isTalking, isMuted: isSame && isMuted }
    }
    const isSeated = this.mySeat !== null
    if (isSeated && !wasSeated) void this.room.audio.startPublishing()
    if (wasSeated && !isSeated) void this.room.audio.stopPublishing()
  }
}
