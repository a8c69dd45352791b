import type { GiftPanelModel, SendGiftResultModel } from '../../models/gift'

/** The panel after a gift from the backpack was sent: with what is left of it, or without it. */
export function reduceSentGiftInPanel(panel: GiftPanelModel | null, result: SendGiftResultModel) {
  const { giftId = 0, remainCount = 0 } = result.gift ?? {}
  if (!panel || !giftId) return panel
  const count = remainCount ?? 0
  return panel.with({
    tabs: panel.tabs.map((tab) => {
      if (!tab.isBackpackTab) return tab
      const gifts = tab.gifts.map((gift) => (gift.id === giftId ? gift.with({ count }) : gift))
      return tab.with({ gifts: gifts.filter((gift) => gift.count > 0) })
    }),
  })
}
