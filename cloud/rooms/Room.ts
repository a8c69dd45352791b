import { SEAT_COUNT } from '../../src/models/room'

/** The name of the group for a room's messages, and of the channel for its voices. */
export const channelOf = (roomId: number) => `prod_room_${roomId}`

/** A room as it is now: who is inside, who sits where, and who has asked for a seat. Nothing of it is stored. */
export class Room {
  /** In the order in which they came. */
  readonly inside: Set<number>
  readonly seats: (number | null)[] = Array(SEAT_COUNT).fill(null)
  /** Who has muted themselves on their seat. */
  readonly muted = new Set<number>()
  /** Who has asked for a seat, and for which one; and who was invited to sit down. */
  readonly applicants = new Map<number, number>()
  readonly invited = new Set<number>()
  /** Until when a place at its game is promised to people who were asked to come, or are on their way. */
  readonly promisedUntil = new Map<number, number>()
  /** When people have left. */
  readonly leftAt = new Map<number, number>()
  /** Since when people sit, and how many milliseconds they have sat that nobody has counted yet. */
  private readonly satDownAt = new Map<number, number>()
  private readonly uncountedMs = new Map<number, number>()
  /** How the tokens begin with which those who were let in connect to the voices. */
  readonly tokens = new Map<number, string>()

  /** `guests` are inside from the start: residents, who have no connection. */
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

  /** The first free seat, or -1. Only owners and comperes get the first of all. */
  freeSeat = (maySitFirst: boolean) => this.seats.findIndex((user, at) => user === null && (at > 0 || maySitFirst))

  /** The seat that an applicant asked for, or another free one if that is taken by now. */
  seatFor(applicant: number) {
    const wanted = this.applicants.get(applicant) ?? -1
    return this.seats[wanted] === null ? wanted : this.freeSeat(false)
  }

  /** Seats somebody. Whoever sits already changes seats. */
  sit(userId: number, at: number) {
    const isMuted = this.muted.has(userId)
    this.stand(userId)
    this.seats[at] = userId
    this.satDownAt.set(userId, Date.now())
    if (isMuted) this.muted.add(userId)
    this.applicants.delete(userId)
    this.invited.delete(userId)
  }

  /** Gives whether they sat. */
  stand(userId: number): boolean {
    const at = this.seatOf(userId)
    if (at < 0) return false
    this.keepTime(userId)
    this.satDownAt.delete(userId)
    this.seats[at] = null
    this.muted.delete(userId)
    return true
  }

  /** Takes up to `most` seconds of the time that somebody has sat here. Each second is given once. */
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
    this.stand(userId)
  }
}
