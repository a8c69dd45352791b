import type { RoomUser } from '../../models/room'

/** One of the nine, counted from 0: the first is the host's. */
export interface MicSeat {
  readonly position: number
  readonly user: RoomUser | null
  readonly isTalking: boolean
  readonly isMuted: boolean
}

export const emptySeat = (position: number): MicSeat => ({ position, user: null, isTalking: false, isMuted: false })
