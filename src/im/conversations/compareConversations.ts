import type { ImConversation } from '../../models/im'

export const placeOf = ({ last }: ImConversation) => last?.place ?? 0

/** Pinned ones stand first, then those with the newest words. */
export const compareConversations = (one: ImConversation, other: ImConversation) =>
  Number(other.isPinned) - Number(one.isPinned) || placeOf(other) - placeOf(one)
