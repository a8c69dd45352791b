import { customItem } from './MessageItemBuilder'

/** Tells the open chat its level, and shows nothing: a line beside it says so in words. */
export const levelNewsItem = { ...customItem('intimacy_Level_upgrade', { Look: () => null }), read: () => null }
