import type { DressBubbleModel, DressItemModel } from '../../models/dress'

/** Finds what people wear by its id; null for ids below 1. A view that asks is drawn again once the catalogue loads. */
export interface DressUp {
  findAvatarFrameIcon(id: number): string | null
  findMedalIcon(id: number): string | null
  findChatBubble(id: number): DressBubbleModel | null
  /** What two people give each other when they bind themselves. */
  findIntimateRelationProp(id: number): DressItemModel | null
  /** Worn by professional streamers. */
  readonly anchorMedalIcon: string | null
}
