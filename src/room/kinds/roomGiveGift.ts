/*
 * Passes a gift to the effects, then has the seats show each receiver's charm value.
 */
import { roomMessage } from './roomMessage'

export const roomGiveGift = roomMessage('room_give_gift', {
  apply(room, given) {
    room.gifts.effects.onGiftGiven(given)
    for (const { userId, charmValue } of given.receivers ?? []) room.seats.showCharm(userId, charmValue)
  },
})
