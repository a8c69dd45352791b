/*
 * Holds the small pieces that several wish sheets share: the look of a gift, the progress, the
 * status labels and a header with a way back. They keep no state and draw only what they are
 * given.
 */
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { ImageButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'

/** A gift on the light cards of wishes: its picture, its name, and what it costs. */
export const WishGiftLook = ({ gift, size = 56 }: { gift: GiftInfoModel; size?: number }) => (
  <>
    <AppImage class="rounded-6" source={gift.icon} width={size} height={size} />
    <span class="line-clamp-2 text-center text-12">{gift.name}</span>
    <span class="flex items-center gap-2 font-number text-9 text-page/60">
      <Diamond size={8} source="assets/images/wish/diamond_gray.png" />
      {gift.price}
    </span>
  </>
)

/**
 * The keys are the values of `wishTask.status`, which is used directly as the index, so a new
 * status needs a label here. `as const` keeps the texts as literal types for `tr`.
 */
export const WISH_STATUS = { underway: '进行中', completed: '已完成', expired: '已过期' } as const

/** How many of the wished gifts were given. */
export const WishProgress = ({ wish }: { wish: { currentCnt: number; targetCnt: number } | null }) =>
  wish && (
    <span class="font-number text-12">
      <b class="font-semibold text-accent">{wish.currentCnt}</b>
      <span class="text-page/50">/{wish.targetCnt}</span>
    </span>
  )

/**
 * Going back is left to the caller, which for the records means setting the content of the same
 * sheet.
 */
export const BackHeader = ({ title, onBack }: { title: string; onBack: () => void }) => (
  <header class="mb-12 flex shrink-0 items-center gap-4">
    <ImageButton source="assets/icons/nav_back.png" imageColor="#10101a" label={tr('返回')} onTap={onBack} />
    <h2 class="text-16 font-semibold">{title}</h2>
  </header>
)
