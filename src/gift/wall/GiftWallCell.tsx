/*
 * Draws a gift with its icon, name and count, or the text for an unlit gift when the count is 0,
 * and passes a tap to its parent. The parent supplies the count because it depends on which side
 * of the wall is shown.
 */
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { AppButton } from '../../ui/AppButton'
import { Face } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  gift: GiftInfoModel
  /** How many were received or sent. With 0 the gift is grey. */
  count: number
  /**
   * Permits the namer's face in the corner. It still needs `gift.namer`, so a gift nobody has
   * named shows none.
   */
  hasNamer: boolean
  onTap: () => void
}

/** One gift of the gift wall. */
export const GiftWallCell = ({ gift, count, hasNamer, onTap }: Props) => (
  <AppButton class="aspect-[0.8814] flex-col gap-2 rounded-16 bg-white/5 text-12" onTap={onTap}>
    <AppImage class="h-scaled-60 w-scaled-60" source={gift.icon} grayscale={!count} />
    <b class="max-w-full truncate px-4 font-bold">{gift.name}</b>
    <span class="text-white/60">{count ? <span class="font-number">×{count}</span> : tr('未点亮')}</span>
    {hasNamer && gift.namer && (
      <span class="absolute top-6 right-6">
        <Face source={gift.namer.avatar} size={22} borderWidth={1} borderColor="#ffffff80" />
      </span>
    )}
  </AppButton>
)
