/*
 * Holds the games that a chat can invite to, and carries an invitation from the tap to the sent
 * message. The order in `sendGameInvite` matters: the dialog asks first, then the person's own
 * room is started with the game, and only then is the card written, since it needs the id of that
 * room. A dialog that is not confirmed, or a room that does not come about, ends it without a
 * message.
 */
import type { Layer } from '../../core/layers'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { GameRoomInviteMsg } from '../../models/room'
import { startPrivateChatGame } from '../../room/party/ownRoom'
import { AppButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { showToast } from '../../ui/toast'
import { sendWritten } from '../sendWritten'
import { customContent, writeMessage } from '../writeMessage'

interface ChatGame {
  name: AppText
  /** The other's app tells by it which game an invitation is for: no two games share one. */
  icon: `assets/${string}.png`
  /**
   * A bigint, because ids of this size are beyond 2^53: numbers near 1739914495960793090 are 256
   * apart, so the id would be rounded to another one.
   */
  gameId: bigint
}

/** The games that a chat can invite to. */
export const chatGames: readonly ChatGame[] = [
  { name: '桌球', icon: 'assets/icons/im/chat_panel_pole.png', gameId: 1739914495960793090n },
  { name: '方块大师', icon: 'assets/icons/im/chat_panel_block.png', gameId: 1800792634548629505n },
  { name: '五子棋', icon: 'assets/icons/im/chat_panel_wzq.png', gameId: 1676069429630722049n },
]

/** Opens the person's own room with the game, and sends the other an invitation. */
export async function sendGameInvite(peer: number, game: ChatGame, position: string) {
  trackEvent('private_chat_function_click', { click_content: game.name, display_position: position })
  // Only the button of the card closes the dialog with true. Whoever turns back here has been
  // counted by the first event but not by the second.
  if (!(await showChatGameInviteDialog(game))) return
  trackEvent('private_chat_game_send_click')
  const roomId = await startPrivateChatGame(game.gameId)
  if (!roomId) return
  // Each of the two reads it in their own language.
  const words: Record<'senderText' | 'receiverText', AppText> = {
    senderText: '你邀请对方一起玩',
    receiverText: '对方邀请你一起玩',
  }
  // The name of the game goes in untranslated, like the two texts; `tr` is applied to it only in
  // the dialog.
  const card = GameRoomInviteMsg.whole({ roomId, gameIcon: game.icon, gameName: game.name, ...words })
  // A function, so the message is written when `sendWritten` calls it and not at this point.
  const invitation = () => writeMessage(peer, customContent('game_room_invite', card))
  const { sendMessage } = find('ImConversationService')
  const answer = await sendWritten(`invite ${peer} to play ${game.gameId}`, invitation, sendMessage)
  if (answer?.message) showToast(answer.message)
}

const showChatGameInviteDialog = (game: ChatGame) =>
  showDialog<boolean>('chat_game_invite_dialog', (dialog) => <ChatGameInviteCard game={game} dialog={dialog} />)

/**
 * Gets its own layer, because its button has to close it: the `true` passed there becomes the
 * result that `sendGameInvite` waits for.
 */
const ChatGameInviteCard = ({ game, dialog }: { game: ChatGame; dialog: Layer<undefined, boolean> }) => (
  <section class="flex w-312 flex-col items-center rounded-28 bg-linear-to-b from-[#93bcff] to-[#eaf2ff] p-20 text-page">
    <div class="flex w-full items-center gap-12">
      <AppImage source={game.icon} width={80} height={80} />
      <div class="min-w-0">
        <h2 class="text-16 font-semibold">{tr(game.name)}</h2>
        <p class="mt-4 text-14 opacity-60">{tr('赢的人可以让对方做一个小惩罚，不许耍赖～')}</p>
      </div>
    </div>
    <AppButton
      class="mt-20 h-40 w-231 rounded-20 bg-page text-14 font-semibold text-white"
      onTap={() => dialog.close(true)}
    >
      {tr('发起邀请')}
    </AppButton>
  </section>
)
