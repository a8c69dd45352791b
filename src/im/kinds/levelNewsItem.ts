import { customItem } from './MessageItemBuilder'

/** A new intimacy level. It shows nothing: a tip beside it says so in words, and the open chat reads it (`levelIn`). */
export const levelNewsItem = { ...customItem('intimacy_Level_upgrade', { Look: () => null }), read: () => null }
