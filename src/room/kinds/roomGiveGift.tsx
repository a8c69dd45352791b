/*
 * Plays out a given gift in the room and draws its row under the sender's header. `apply` and the
 * row read the same message: one takes the charm values from the receivers, the other their names.
 */
import { tr } from '../../core/translations'
import type { SendGiftInfo } from '../../models/gift'
import { AppImage } from '../../ui/picture/AppImage'
import type { DrawRow } from '../messages/ScreenRow'
import { SenderHeader } from '../messages/SenderHeader'
import { ScreenRowBox } from '../messages/screenRowParts'
import { roomMessage } from './roomMessage'

/**
 * Two receivers A and B read as "A,B". Without `receivers` the optional chain skips `join` as
 * well, and that place stays empty.
 */
const GiftLine: DrawRow<SendGiftInfo> = ({ room, data: { sender, receivers, gift, giftCnt, firstGift } }) => (
  <SenderHeader room={room} user={sender}>
    <ScreenRowBox class="text-12">
      <p>
        {tr('送给')} <b class="text-[#9aa8cc]">{receivers?.map(({ nickname }) => nickname).join(',')}</b> {gift.name}
      </p>
      <p class="mt-4 flex items-center gap-4 font-number font-semibold">
        <AppImage source={gift.icon} width={36} height={36} />×{giftCnt}
      </p>
      {firstGift && (
        <p class="mt-4">
          {tr('这是')} <b class="text-[#9aa8cc]">{sender.nickname}</b> {tr('送出的首个礼物哦')}
        </p>
      )}
    </ScreenRowBox>
  </SenderHeader>
)

export const roomGiveGift = roomMessage('room_give_gift', {
  apply(room, given) {
    room.gifts.effects.onGiftGiven(given)
    // A gift may come without receivers: the loop then runs over an empty list.
    for (const { userId, charmValue } of given.receivers ?? []) room.seats.showCharm(userId, charmValue)
  },
  Row: GiftLine,
})
