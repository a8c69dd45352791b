/*
 * Shows an invitation to a game as a card whose button leads into the sender's room. The data read
 * by `customItem` supplies the texts, the icon and the room id. The icon has a second use: it is
 * the key by which the game is found in `chatGames` when the button is tapped.
 */
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr, trKnown } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import { playParameters } from '../../room/games/playParameters'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { chatGames } from '../chat/chatGames'
import { bundledAsset } from './bundledAsset'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** An invitation to a game. A tap enters the room where the sender waits. */
export const gameInviteItem = customItem('game_room_invite', {
  Look: GameInviteCard,
})

function GameInviteCard({ data: invite, isOwn }: MessageProps<DataOf<'game_room_invite'>>) {
  const join = () => {
    trackEvent('private_caht_game_join_click')
    // An icon that matches no entry leaves `game` undefined. The room is then still entered, only
    // without play parameters.
    const game = chatGames.find(({ icon }) => icon === invite.gameIcon)
    find('RoomManager').enterRoom(invite.roomId, '私聊邀请', game && playParameters(game.gameId))
  }
  // The two sides read different words: the sender gets `senderText`, the other `receiverText`. An
  // icon from outside the app's own assets becomes null.
  return (
    <section class="w-216 rounded-20 bg-linear-to-b from-[#b9d4ff] to-white p-12 text-page">
      <div class="flex items-center gap-10">
        <AppImage source={bundledAsset(invite.gameIcon)} width={48} height={48} />
        <p class="min-w-0 text-14">
          <span class="line-clamp-3 wrap-anywhere opacity-60">
            {trKnown(isOwn ? invite.senderText : invite.receiverText)}
          </span>
          <span class="block truncate font-semibold">{trKnown(invite.gameName)}</span>
        </p>
      </div>
      <AppButton class="mt-12 h-32 w-full rounded-16 bg-page text-14 font-semibold text-white" onTap={join}>
        {tr('加入游戏')}
      </AppButton>
    </section>
  )
}
