import { navigateTo } from '../../core/navigation'

/** What the person can do to raise the intimacy with somebody. Null: there is no button for it. */
export interface IntimacyActions {
  openChat: (() => void) | null
  openGifts: (() => void) | null
}

/** Both open the chat with that person, unless `openGifts` can open a gift panel right here. */
export const intimacyActionsFor = (userId: number, openGifts: (() => void) | null = null): IntimacyActions => {
  const chat = (parameters?: object) =>
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '亲密关系点击', ...parameters } })
  return { openChat: () => chat(), openGifts: openGifts ?? (() => chat({ operation: '2' })) }
}
