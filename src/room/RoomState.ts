import { computed, reactive } from '../core/reactive'
import { serverRecord, serverValue } from '../core/serverValue'
import { find } from '../core/services'
import {
  hasManagerRights,
  isCompereOrAbove,
  MicMode,
  type MyInfo,
  type RoomInfo,
  RoomMode,
  RoomPlayMode,
  RoomRole,
  type RoomUser,
  SEAT_COUNT,
} from '../models/room'
import { emptySeat, type MicSeat } from './seats/MicSeat'

/** What is known of a room, and what the person may do in it. */
export class RoomState {
  readonly info = serverValue<RoomInfo | null>(null)
  /** What the person may do here; null until it is known. */
  readonly myInfo = serverRecord<MyInfo>()
  /** The game that the room plays, null while it only talks. Some kinds of rooms never play. */
  readonly playedGame = computed(() => {
    const { roomMode, playMode, gameId } = this.info.value ?? {}
    const mayPlay = roomMode === RoomMode.normal || roomMode === RoomMode.unionNormal
    return mayPlay && playMode === RoomPlayMode.game ? gameId! : null
  })
  /** Who is inside, as far as they are known here. */
  readonly members = reactive<ReadonlyMap<number, RoomUser>>(new Map())
  /** Whether the list of members has been loaded. */
  areMembersLoaded = false
  /** Grows with all that is heard of members. After a cut, who comes back may leave `members` as it was. */
  memberNewsCount = 0
  private readonly left = new Set<number>()
  /** How many are inside; null until loaded. */
  readonly onlineCount = reactive<number | null>(null)
  /** The owner, whom the gift panel offers first; null until loaded. */
  readonly ownerSeat = reactive<MicSeat | null>(null)
  /** The person asked for a seat, and nobody has answered yet. */
  readonly isApplying = serverValue(false)
  readonly applicantCount = serverValue(0)
  /** Whether managers are offered the room's figures. */
  readonly showsRoomData = reactive(false)
  /** Who sits where, by the server; null until it has told. */
  readonly seated = serverValue<readonly (RoomUser | null)[] | null>(null)
  /** The same with what else is known of them. */
  readonly seats = Array.from({ length: SEAT_COUNT }, (_, at) => reactive(emptySeat(at)))
  /** The person's own seat. */
  readonly mySeat = computed(
    () => this.seats.find(({ value }) => value.user?.userId === find('UserStore').userId)?.value ?? null,
  )

  /** The seat that the person is taking, by its place, or `'any'`; null: none. */
  readonly takenSeat = reactive<number | 'any' | null>(null)
  /** The person leaves their seat, and the server has not answered yet. */
  readonly isLeavingSeat = reactive(false)

  private readonly role = computed(() => this.myInfo.value?.role ?? RoomRole.member)
  readonly isRoomOwner = computed(() => this.role.value === RoomRole.owner)
  readonly isCompereOrAbove = computed(() => isCompereOrAbove(this.role.value))
  readonly hasManagerRights = computed(() =>
    hasManagerRights(this.role.value, this.seats[0]!.value.user?.userId === find('UserStore').userId),
  )

  /** Whether the person answers those who have asked for a seat. */
  readonly answersApplicants = computed(
    () => this.info.value?.micMode === MicMode.request && this.hasManagerRights.value,
  )

  addMember(user: RoomUser) {
    if (!user.userId) return
    this.left.delete(user.userId)
    if (!this.members.peek().has(user.userId)) this.changeCount(1)
    this.changeMembers((members) => members.set(user.userId, user))
  }

  /**
   * Takes over newer data about somebody. They may have left long ago: an unknown person counts as inside only while the
   * list of members is incomplete.
   */
  updateMember(user: RoomUser) {
    const isUnknown = !this.left.has(user.userId) && this.hasUnknownMembers
    if (this.members.peek().has(user.userId) || isUnknown) this.changeMembers((all) => all.set(user.userId, user))
  }

  /** The list may have been loaded without them already: then they are not counted any more. */
  removeMember(userId: number) {
    const isCounted = this.members.peek().has(userId) || this.hasUnknownMembers
    this.left.add(userId)
    this.changeMembers((members) => members.delete(userId))
    if (isCounted) this.changeCount(-1)
  }

  private changeCount(by: number) {
    const count = this.onlineCount.peek()
    if (count !== null) this.onlineCount.value = count + by
  }

  private get hasUnknownMembers() {
    return this.members.peek().size < (this.onlineCount.peek() ?? Infinity)
  }

  private changeMembers(change: (members: Map<number, RoomUser>) => unknown) {
    const members = new Map(this.members.peek())
    change(members)
    this.memberNewsCount++
    this.members.value = members
  }
}
