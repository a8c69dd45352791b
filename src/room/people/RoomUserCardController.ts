/*
 * Decides what the signed-in person may do to one user of a room, and does it. The user's record
 * comes from the room's member list if they are in it, otherwise from the server, and follows the
 * list from then on. Each action is a computed value that is either a handler or null, derived
 * from that record, the manager rights and the room mode. A changed role is written both to the
 * card's record and to the room's members, so the two agree.
 */
import { reportRoute } from '../../account/feedback/reportRoute'
import { navigateTo, type RouteName } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { computed, reactive } from '../../core/reactive'
import { nextMoment, serverRecord } from '../../core/serverValue'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { RoomMode, RoomRole, type RoomUser } from '../../models/room'
import { whenDone } from '../../net/whenDone'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showLoading } from '../../ui/loading'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import {
  fetchRoomUserInfo,
  grantRoomAdmin,
  grantRoomEmcee,
  kickOffMic,
  kickOutOfRoom,
  setAudienceBlacklisted,
} from '../roomApi'
import { showKickOutDurationSheet } from './KickOutDurationSheet'

/**
 * Widened to number so that includes accepts the plain role number of a RoomUser.
 */
const NEVER_KICKED_OUT = [RoomRole.owner, RoomRole.admin] as readonly number[]

/** The card of somebody in the room, and what the person may do there. What they may not do is null. */
export class RoomUserCardController extends RoomSheetController<{ room: RoomController; userId: number }> {
  readonly userId = this.sheet.arguments.userId
  readonly isMe = this.userId === find('UserStore').userId
  readonly user = serverRecord<RoomUser>()
  readonly isMoreOpen = reactive(false)
  readonly isSeated = computed(() => this.room.seats.seatOfUser(this.userId) !== null)

  /**
   * Includes the check that the user has loaded; kickOut relies on it when it reads the role with
   * a non-null assertion.
   */
  private readonly canManage = computed(
    () => !this.isMe && this.user.value !== null && this.room.state.hasManagerRights.value,
  )
  private readonly hasMore = computed(
    () => this.canManage.value && this.room.state.info.value?.roomMode !== RoomMode.normal,
  )
  private readonly isOwner = this.room.state.isRoomOwner

  readonly micAction = computed(() => (this.canManage.value ? this.toggleSeat : null))
  readonly kickOut = computed(() =>
    this.canManage.value && !NEVER_KICKED_OUT.includes(this.user.value!.role) ? this.askAndKickOut : null,
  )
  readonly toggleMore = computed(() =>
    this.hasMore.value ? () => void (this.isMoreOpen.value = !this.isMoreOpen.peek()) : null,
  )
  /**
   * Stricter than the other actions behind "more": manager rights are not enough, the person has
   * to own the room.
   */
  readonly toggleAdmin = computed(() =>
    this.hasMore.value && this.isOwner.value ? () => this.toggleRole(RoomRole.admin, grantRoomAdmin) : null,
  )
  readonly toggleEmcee = computed(() =>
    this.hasMore.value ? () => this.toggleRole(RoomRole.compere, grantRoomEmcee) : null,
  )
  readonly addToBlacklist = computed(() => (this.hasMore.value ? this.askToBan : null))

  constructor(sheet: RoomUserCardController['sheet']) {
    super(sheet)
    void this.loadUserInfo()
    // If the person leaves the room while the card is open, takeFromMembers finds nobody and the
    // card keeps the last record.
    this.own(onChange(this.room.state.members, this.takeFromMembers))
    // One's own card has no gift panel, so the room's gift state stays untouched.
    if (this.isMe) return
    this.room.gifts.giveOnlyTo(this.userId)
    this.room.gifts.panelHost.refresh()
  }

  hasRole = (role: number) => this.user.value?.role === role

  /** Opens a page in the card's place. */
  leaveFor = (name: RouteName, scene: string) => {
    this.sheet.close()
    void navigateTo(name, { arguments: this.userId, parameters: { scene } })
  }

  report = () => {
    this.sheet.close()
    void navigateTo(reportRoute('user', this.userId))
  }

  /**
   * Asks the server only if the member list has no entry. A null answer means that the list has
   * already filled the card, so show has nothing to do. Otherwise the record also goes to
   * updateMember, which does not add somebody who has left, and an error is shown only if the card
   * still has no user.
   */
  private readonly loadUserInfo = this.own(
    upToDate(async () => (this.takeFromMembers() ? null : fetchRoomUserInfo(this.userId, this.room.id)), {
      show: (answer) => {
        if (!answer) return
        this.user.take(answer)
        const user = this.user.peek()
        if (user) this.room.state.updateMember(user)
        else showToast(answer.errorMessage)
      },
    }),
  )

  /** Shows the person as the room's list of members has them; false if they are not in it. */
  private takeFromMembers = () => {
    const known = this.room.state.members.peek().get(this.userId)
    if (known) this.user.take({ data: known, askedAt: nextMoment() })
    return known !== undefined
  }

  /**
   * An invitation leaves the card open, as the other person has yet to agree. Taking somebody off
   * their seat closes it, but only on success; after a failure the card stays.
   */
  private toggleSeat = async () => {
    if (!this.isSeated.peek()) return void (await showLoading(() => this.room.seats.inviteToMic(this.userId), this))
    if (!(await runAction(this, () => kickOffMic(this.room.id, this.userId)))) return
    this.sheet.close()
    showToast(tr('抱下麦位成功'))
  }

  private askAndKickOut = async () => {
    // Taken out before the card closes, because the rest runs without it. For the same reason the
    // request below is tied to the room and not to this controller.
    const { room, userId } = this
    trackEvent('audio_chat_room_kick_off_click')
    this.sheet.close()
    const minutes = await showKickOutDurationSheet()
    // Undefined means cancelled. The room may also have closed while the durations were on show.
    if (!minutes || room.isClosed) return
    if (await runAction(room, () => kickOutOfRoom(room.id, userId, minutes))) showToast(tr('踢出房间成功'))
  }

  private async toggleRole(role: number, grant: typeof grantRoomAdmin) {
    // Asks for the opposite of the present state. For a compere, the emcee action sends false and
    // the role falls back to member; the admin action sends true and replaces compere, since a
    // record holds a single role.
    const isGranted = !this.hasRole(role)
    const answer = await runAction(this, () =>
      whenDone(grant(this.room.id, this.userId, isGranted), () => {
        // The card's record changes first, since the next step passes that same record on to the
        // room. This runs in whenDone's callback, so the room learns of it even if the card has
        // closed meanwhile.
        this.user.change({ role: isGranted ? role : RoomRole.member })
        this.room.state.updateMember(this.user.peek()!)
      }),
    )
    if (answer) showToast(tr('设置成功'))
  }

  private askToBan = async () => {
    const isSure = await showConfirmDialog('personal_sheet_ban_alert', {
      message: tr('确认将该用户加入房间黑名单吗？'),
      until: this.signal,
      confirmColor: '#f7342c',
    })
    // The card stays open beneath the question, so it may have been closed by the time the answer
    // comes.
    if (!isSure || this.isClosed) return
    if (!(await runAction(this, () => setAudienceBlacklisted(this.userId, true, this.room.id)))) return
    showToast(tr('操作成功'))
    this.sheet.close()
  }
}
