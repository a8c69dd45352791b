import { Controller } from '../core/Controller'
import { LocalStore } from '../core/LocalStore'
import { logDebug, logError } from '../core/log'
import { OneShot } from '../core/OneShot'
import { onChange } from '../core/onChange'
import { retryOnceReachable } from '../core/reachability'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { onChanged } from '../core/upToDate'
import { WishController } from '../gift/wish/WishController'
import { showNotificationAlertAfterInteraction } from '../im/notificationAlert'
import { MyInfo, type RoomData, type RoomInfo } from '../models/room'
import type { ApiResponse } from '../net/ApiResponse'
import { isUnanswered } from '../net/isUnanswered'
import { showToast } from '../ui/toast'
import { roomActivities } from './activities/roomActivities'
import { RoomAudioService } from './audio/RoomAudioService'
import { banText } from './banText'
import { RoomGameService } from './games/RoomGameService'
import { RoomGiftService } from './gifts/RoomGiftService'
import { writeRoomChanges } from './kinds/roomChange'
import { RoomMessageService } from './messages/RoomMessageService'
import { RoomState } from './RoomState'
import {
  fetchMicApplications,
  fetchRoomDetail,
  fetchRoomEntranceConf,
  fetchRoomMembers,
  fetchRoomToken,
  fetchRoomUserInfo,
} from './roomApi'
import { visitProperties } from './roomProperties'
import { emptySeat } from './seats/MicSeat'
import { MicSeatService } from './seats/MicSeatService'
import { SeatSuggestions } from './seats/SeatSuggestions'

const TAG = 'room'
const BANNED: readonly (number | null)[] = [4109, 8218]
/** The statistics do not count a shorter visit. */
const STAYED_MS = 3000

/**
 * One visit to a room, from entering to leaving for good. Its services get the room itself, and check `isClosed` after
 * each wait. They are disposed newest first: the seat is given back before the audio ends.
 */
export class RoomController extends Controller {
  /** The server has let the person in. Until then the page has nothing to show. */
  readonly isInside = reactive(false)
  /** Settles once the message group is joined: before that the server refuses changes to the room. */
  readonly joined = new OneShot()
  readonly state = new RoomState()
  readonly audio = this.own(new RoomAudioService(this))
  readonly messages = this.own(new RoomMessageService(this))
  readonly seats = this.own(new MicSeatService(this))
  readonly inviteSuggestions = this.own(new SeatSuggestions(this))
  readonly gifts = this.own(new RoomGiftService(this))
  readonly games = this.own(new RoomGameService(this))
  readonly activities = this.own(roomActivities())
  readonly wishes = this.own(
    new WishController({
      roomId: this.id,
      gifts: () => this.gifts.wishable,
      openGift: (gift, userId) => this.gifts.openPanelFor(userId, gift),
    }),
  )

  constructor(
    readonly id: number,
    /** Where the person last entered from, for the statistics. */
    public source: string | null,
  ) {
    super()
    logDebug(`🎮 房间控制器初始化 - 房间ID: ${id}`, TAG)
    LocalStore.put('last_room_id', id)
    this.own(writeRoomChanges(this))
    void this.loadRoomData()
    this.own(() => void showNotificationAlertAfterInteraction('roomInteraction'))
    this.own(onChanged('connection', () => void this.loadRoomData()))
    // They may get these rights only later. On entering, the group has to be joined first.
    this.own(onChange(this.state.answersApplicants, () => this.joined.isDone && void this.loadApplicantCount()))
    this.own(
      onChange(find('ImManager').isElsewhere, (isElsewhere) => isElsewhere && find('RoomManager').onUsedElsewhere()),
    )
  }

  /** Enters the room. After a lost connection it enters again and reloads everything, since messages were missed. */
  async loadRoomData() {
    const fresh = this.latest('load')
    // What is missing then is asked for again, with all the rest: an owner without a role could not run their own room.
    const retryIfLost = <A extends ApiResponse<unknown>>(answer: A) => {
      if (isUnanswered(answer) && fresh()) this.own(retryOnceReachable(() => fresh() && this.loadRoomData()))
      return answer
    }
    // Side by side: the room shows as soon as the person is let in.
    const token = fetchRoomToken(this.id).then(retryIfLost)
    const detail = fetchRoomDetail(this.id).then(retryIfLost)
    void this.seats.loadSeats().then(retryIfLost)
    const answer = await token
    const { roomInfo, rtcConfig } = answer.data ?? {}
    // Even if the person has left meanwhile: the server may have them inside, and on a seat, from before a page reload.
    if (rtcConfig) this.messages.quitAtEnd(rtcConfig.channelName)
    if (!fresh()) return
    if (!roomInfo || !rtcConfig) return this.onEnterFailed(answer)
    this.state.info.take(answer.map((room) => room.roomInfo))
    void detail.then(this.takeRole)
    if (!this.isInside.peek()) this.onEntered()
    void this.audio.loginRoom(rtcConfig)
    // The group first: whatever changes after the answers below were written then arrives as a message.
    const joined = await this.messages.joinGroup(rtcConfig.channelName).then(retryIfLost)
    if (!fresh()) return
    // Also when it was refused, as to somebody who is still in the group.
    if (!isUnanswered(joined)) this.joined.complete()
    void this.seats.loadSeats()
    void this.loadMembers()
    void this.loadExtras(roomInfo)
    this.wishes.load()
  }

  private takeRole = (answer: ApiResponse<RoomData>) => {
    if (this.isClosed || isUnanswered(answer)) return
    const { myInfo } = this.state
    if (answer.isSuccess) return myInfo.take(answer.map((room) => room.myInfo ?? MyInfo.none))
    logError(`❌ 房间详情数据加载失败: ${answer.message}`, TAG)
    showToast(answer.message || tr('请求失败'))
    myInfo.showMeanwhile(MyInfo.none)
  }

  private onEntered() {
    this.isInside.value = true
    logDebug(`📋 房间配置加载完成 - 房间ID: ${this.id}`, TAG)
    this.later(STAYED_MS, () => trackEvent('enter_voice_chat_room', visitProperties(this)))
  }

  private onEnterFailed(answer: ApiResponse<RoomData>) {
    const { message, code, rawData, errorMessage } = answer
    logError(`❌ 房间配置加载失败: ${message}`, TAG)
    // A lost answer ends no visit.
    if (this.isInside.peek() && isUnanswered(answer)) return
    find('RoomManager').leaveRoom('被踢出')
    showToast(BANNED.includes(code) ? banText(secondsLeft(rawData) / 60) : errorMessage)
  }

  /** Asks again if somebody came or left during the request: the answer may not know of it. */
  private async loadMembers(triesLeft = 3) {
    const fresh = this.latest('members')
    const { members, onlineCount, memberNewsCount } = this.state
    const { data, message } = await fetchRoomMembers(this.id)
    if (!fresh()) return
    if (!data) {
      logError(`❌ 房间用户列表加载失败: ${message}`, TAG)
      return showToast(message || tr('请求失败'))
    }
    onlineCount.value = data.totalCnt
    if (this.state.memberNewsCount !== memberNewsCount && triesLeft > 0) return void this.loadMembers(triesLeft - 1)
    members.value = new Map(data.members.map((user) => [user.userId, user]))
    this.state.areMembersLoaded = true
  }

  private async loadApplicantCount() {
    if (!this.state.answersApplicants.peek()) return
    const applicants = await fetchMicApplications(this.id)
    this.state.applicantCount.take(applicants.map(({ length }) => length))
  }

  private async loadExtras({ ownerId }: RoomInfo) {
    const fresh = this.latest('extras')
    void fetchRoomEntranceConf(this.id).then(({ data }) => {
      this.state.showsRoomData.value = data?.showRoomData ?? false
    })
    void this.loadApplicantCount()
    const { data: user } = await fetchRoomUserInfo(ownerId, this.id)
    if (user && fresh()) this.state.ownerSeat.value = { ...emptySeat(0), user }
  }
}

/** How long a ban still lasts, from the data of the refusal. */
const secondsLeft = (body: unknown) => Number((body as { data?: { user_ttl?: unknown } } | null)?.data?.user_ttl) || 0
