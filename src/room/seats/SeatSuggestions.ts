import { Controller } from '../../core/Controller'
import { trackEvent } from '../../core/tracking'
import type { RoomUser } from '../../models/room'
import { InviteUpMicCard } from '../messages/InviteUpMicCard'
import type { RoomController } from '../RoomController'

const SETTLED_MS = 10_000

/** Suggests to the owner of the room to invite those who have been here for a while and have no seat. */
export class SeatSuggestions extends Controller {
  private waiting = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
  }

  schedule(user: RoomUser) {
    this.cancel(user.userId)
    this.waiting.set(
      user.userId,
      this.later(SETTLED_MS, () => this.suggest(user)),
    )
  }

  cancel(userId: number) {
    this.waiting.get(userId)?.()
    this.waiting.delete(userId)
  }

  private suggest(user: RoomUser) {
    this.waiting.delete(user.userId)
    if (this.room.seats.seatOfUser(user.userId)) return
    trackEvent('audio_chat_room_invite_to_mic_sent')
    this.room.messages.addLocalMessage(InviteUpMicCard, { user, isInvited: false })
  }
}
