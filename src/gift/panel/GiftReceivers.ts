import { computed, reactive } from '../../core/reactive'
import type { RoomUser } from '../../models/room'

/** A seat of a room, and who sits there. */
export interface GiftSeat {
  readonly position: number
  readonly user: RoomUser | null
}

/** Who gets what is chosen. In a room they are chosen among those on its seats. */
export class GiftReceivers {
  /** None outside of rooms. */
  readonly seats = reactive<readonly GiftSeat[]>([])
  readonly ids = reactive<readonly number[]>(this.known)
  private readonly seated = computed(() => this.seats.value.flatMap(({ user }) => (user?.userId ? [user.userId] : [])))
  readonly areAllChosen = computed(
    () => this.seated.value.length > 0 && this.seated.value.every((id) => this.ids.value.includes(id)),
  )

  constructor(private known: readonly number[]) {}

  /** Those who sit now, the host first, who is chosen unless somebody was. Who has left their seat drops out. */
  offer(seats: readonly GiftSeat[]) {
    const isFirst = this.seats.peek().length === 0
    this.seats.value = seats
    const stayed = this.ids.peek().filter((id) => this.seated.peek().includes(id))
    this.ids.value = isFirst && stayed.length === 0 ? this.seated.peek().slice(0, 1) : stayed
  }

  toggle(id: number) {
    const ids = this.ids.peek()
    this.ids.value = ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]
  }

  toggleAll() {
    this.ids.value = this.areAllChosen.peek() ? [] : this.seated.peek()
  }

  /** Not everything can be given to several. */
  chooseOne(id = this.seated.peek()[0]) {
    this.ids.value = id ? [id] : []
  }
}
