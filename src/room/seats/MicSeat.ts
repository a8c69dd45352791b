import type { RoomUser } from '../../models/room'

/** One of the nine, counted from 0: the first is the owner's, or a compere's. */
export interface MicSeat {
  readonly position: number
  readonly user: RoomUser | null
  readonly isTalking: boolean
  readonly isMuted: boolean
  /** They record something else, such as a voice message: nobody in the room hears them. */
  readonly isRecording: boolean
}

export const emptySeat = (position: number): MicSeat => ({
  position,
  user: null,
  isTalking: false,
  isMuted: false,
  isRecording: false,
})
