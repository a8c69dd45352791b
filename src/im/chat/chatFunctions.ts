import type { AppText } from '../../core/translations'
import type { ChatPageController } from './ChatPageController'
import { chatGames, sendGameInvite } from './chatGames'
import { sendPhoto } from './sendMedia'

/** Something that a chat offers beside text: a gift, a photo, a game. */
interface ChatFunctionItem {
  name: AppText
  panelIcon: string
  /** Icon in the quick bar above the input; without it the item is in the panel alone. */
  quickIcon?: string
  /** `position` says where it was tapped, for statistics. */
  run(chat: ChatPageController, position: string): unknown
}

/** In the order in which they are shown. */
export const chatFunctions: readonly ChatFunctionItem[] = [
  {
    name: '礼物',
    panelIcon: 'assets/icons/im/chat_panel_gift.png',
    quickIcon: 'assets/icons/im/chat_tip_bar_gift.png',
    run: (chat, position) => chat.openGiftPanel(position),
  },
  {
    name: '关系',
    panelIcon: 'assets/icons/im/chat_panel_relation.png',
    quickIcon: 'assets/icons/im/chat_tip_bar_relation.png',
    run: (chat, position) => chat.openRelation(position),
  },
  { name: '照片', panelIcon: 'assets/icons/im/chat_panel_img.png', run: sendPhoto },
  ...chatGames.map((game) => ({
    name: game.name,
    panelIcon: game.icon,
    quickIcon: game.icon,
    run: (chat: ChatPageController, position: string) => sendGameInvite(chat.peer, game, position),
  })),
]
