/*
 * Keeps one timer per person and, after ten seconds, adds a local card to the room's messages
 * unless they sit by then. `expect` starts the wait and `forget` ends it.
 */
import { Controller } from '../../core/Controller'
import { trackEvent } from '../../core/tracking'
import type { RoomUser } from '../../models/room'
import { InviteUpMicCard } from '../messages/InviteUpMicCard'
import type { RoomController } from '../RoomController'

const SETTLED_MS = 10_000

/** Whoever has been here for a while and has no seat: the owner is offered to invite them. */
export class MicOffers extends Controller {
  private waiting = new Map<number, () => void>()

  constructor(private room: RoomController) {
    super()
  }

  expect(user: RoomUser) {
    // Without this a second call would lose the first timer's cancel function, and two cards would
    // appear.
    this.forget(user.userId)
    this.waiting.set(
      user.userId,
      this.later(SETTLED_MS, () => this.offer(user)),
    )
  }

  forget(userId: number) {
    this.waiting.get(userId)?.()
    this.waiting.delete(userId)
  }

  private offer(user: RoomUser) {
    this.waiting.delete(user.userId)
    if (this.room.seats.seatOfUser(user.userId)) return
    trackEvent('audio_chat_room_invite_to_mic_sent')
    this.room.messages.addLocalMessage(InviteUpMicCard, { user, isInvited: false })
  }
}
