import { SEAT_COUNT } from '../../src/models/room'

/** A room while people are in it: who they are, and where they sit. Nothing of it is kept. */
export class Room {
  /** In the order in which they came. */
  readonly inside: Set<number>
  readonly seats: (number | null)[] = Array(SEAT_COUNT).fill(null)
  /** Who was let in, and what they show to hear the others. */
  readonly tokens = new Map<number, string>()

  /** `guests` never left: residents need no line. */
  constructor(
    readonly id: number,
    guests: readonly number[] = [],
  ) {
    this.inside = new Set(guests)
  }

  /** Names the group that carries the room's messages, and its voices. */
  get channel() {
    return `prod_room_${this.id}`
  }

  seatOf = (userId: number) => this.seats.indexOf(userId)
  isSeated = (userId: number) => this.seats.includes(userId)

  /** The first free seat, or -1. The host's is not for everybody. */
  freeSeat = (mayHost: boolean) => this.seats.findIndex((user, at) => user === null && (at > 0 || mayHost))

  /** Whoever sits elsewhere changes seats. */
  sit(userId: number, at: number) {
    this.stand(userId)
    this.seats[at] = userId
  }

  /** Says whether they sat. */
  stand(userId: number): boolean {
    const at = this.seatOf(userId)
    if (at >= 0) this.seats[at] = null
    return at >= 0
  }
}
