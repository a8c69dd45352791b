import type { ChatPageController } from './ChatPageController'

/** What a chat offers beside words. */
export interface ChatFunctionItem {
  name: string
  /** In the row above the text; without it the item stands in the panel alone. */
  quickIcon?: string
  /** `position` says where it was tapped. */
  run(chat: ChatPageController, position: string): unknown
}

/** In their order. Each feature adds its own. */
export const chatFunctions: readonly ChatFunctionItem[] = [
  {
    name: '礼物',
    quickIcon: 'assets/icons/im/chat_tip_bar_gift.png',
    run: (chat, position) => chat.openGiftPanel(position),
  },
]
