import { SEAT_COUNT } from '../../src/models/room'

/** Names the group that carries a room's messages, and its voices. */
export const channelOf = (roomId: number) => `prod_room_${roomId}`

/** A room while people are in it: who they are, where they sit, and who asked to. Nothing of it is kept. */
export class Room {
  /** In the order in which they came. */
  readonly inside: Set<number>
  readonly seats: (number | null)[] = Array(SEAT_COUNT).fill(null)
  /** Who keeps quiet on their seat. */
  readonly muted = new Set<number>()
  /** Who asked for a seat, and for which; and who was asked to take one. */
  readonly applicants = new Map<number, number>()
  readonly invited = new Set<number>()
  /** Until when a place at its game is kept for somebody who was asked to come. */
  guestAwaitedUntil = 0
  /** Since when people sit, and how many milliseconds they have sat that nobody has counted yet. */
  private readonly satDownAt = new Map<number, number>()
  private readonly uncountedMs = new Map<number, number>()
  /** Who was let in, and what they show to hear the others. */
  readonly tokens = new Map<number, string>()

  /** `guests` never left: residents need no line. */
  constructor(
    readonly id: number,
    guests: readonly number[] = [],
  ) {
    this.inside = new Set(guests)
  }

  get channel() {
    return channelOf(this.id)
  }

  seatOf = (userId: number) => this.seats.indexOf(userId)
  isSeated = (userId: number) => this.seats.includes(userId)

  /** The first free seat, or -1. The host's is not for everybody. */
  freeSeat = (mayHost: boolean) => this.seats.findIndex((user, at) => user === null && (at > 0 || mayHost))

  /** The seat that an applicant has tapped, or another one where that is taken by now. */
  seatFor(applicant: number) {
    const wished = this.applicants.get(applicant) ?? -1
    return this.seats[wished] === null ? wished : this.freeSeat(false)
  }

  /** Whoever sits elsewhere changes seats. */
  sit(userId: number, at: number) {
    const isMuted = this.muted.has(userId)
    this.stand(userId)
    this.seats[at] = userId
    this.satDownAt.set(userId, Date.now())
    if (isMuted) this.muted.add(userId)
    this.applicants.delete(userId)
    this.invited.delete(userId)
  }

  /** Says whether they sat. */
  stand(userId: number): boolean {
    const at = this.seatOf(userId)
    if (at < 0) return false
    this.keepTime(userId)
    this.satDownAt.delete(userId)
    this.seats[at] = null
    this.muted.delete(userId)
    return true
  }

  /** Counts up to `most` seconds of those that somebody has sat here, each of them once. */
  countSeconds(userId: number, most: number): number {
    if (this.isSeated(userId)) this.keepTime(userId)
    const left = this.uncountedMs.get(userId) ?? 0
    const seconds = Math.max(0, Math.min(most, Math.floor(left / 1000)))
    if (seconds > 0) this.uncountedMs.set(userId, left - seconds * 1000)
    return seconds
  }

  private keepTime(userId: number) {
    const [now, before] = [Date.now(), this.uncountedMs.get(userId) ?? 0]
    this.uncountedMs.set(userId, before + now - (this.satDownAt.get(userId) ?? now))
    this.satDownAt.set(userId, now)
  }

  leave(userId: number) {
    this.inside.delete(userId)
    this.applicants.delete(userId)
    this.invited.delete(userId)
    return this.stand(userId)
  }
}
