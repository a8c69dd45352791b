import { computed, reactive } from '../../core/reactive'
import type { RoomUser } from '../../models/room'

/** A seat of a room, and who sits there. */
export interface GiftSeat {
  readonly position: number
  readonly user: RoomUser | null
}

/** Who gets the gift. In a room the person chooses among those with a seat. */
export class GiftReceivers {
  /** Empty outside of rooms. */
  readonly seats = reactive<readonly GiftSeat[]>([])
  readonly ids = reactive<readonly number[]>(this.initialIds)
  private readonly seated = computed(() => this.seats.value.flatMap(({ user }) => (user?.userId ? [user.userId] : [])))
  readonly areAllChosen = computed(
    () => this.seated.value.length > 0 && this.seated.value.every((id) => this.ids.value.includes(id)),
  )

  constructor(private initialIds: readonly number[]) {}

  /** Takes over who has a seat. The first of them is chosen unless somebody is; who has left their seat no longer is. */
  setSeats(seats: readonly GiftSeat[]) {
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

  /** Without `id` the first one who has a seat. */
  chooseOne(id = this.seated.peek()[0]) {
    this.ids.value = id ? [id] : []
  }
}
