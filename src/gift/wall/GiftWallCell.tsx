import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { Face } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { GiftWallController } from './GiftWallController'

/** One gift of the wall: how many there are, and whose name it bears. */
export const GiftWallCell = ({ gift, wall }: { gift: GiftInfoModel; wall: GiftWallController }) => {
  const isLit = wall.isLitShown.value
  const side = wall.side.value
  return (
    <div class="relative flex aspect-[0.8814] flex-col items-center justify-center gap-2 rounded-16 bg-white/5 text-12">
      <AppImage class="h-scaled-60 w-scaled-60" source={gift.icon} grayscale={!isLit} />
      <b class="max-w-full truncate px-4 font-bold">{gift.name}</b>
      <span class="text-white/60">
        {isLit ? <span class="font-number">×{wall.wall.value?.data?.countFor(gift.id, side)}</span> : tr('未点亮')}
      </span>
      {gift.namer && isLit && side === 'received' && (
        <span class="absolute top-6 right-6">
          <Face source={gift.namer.avatar} size={22} borderWidth={1} borderColor="#ffffff80" />
        </span>
      )}
    </div>
  )
}
