import { tr } from '../../core/translations'
import { CarouselSlides } from '../../ui/carousel/CarouselSlides'
import { SwipeHandle } from '../../ui/carousel/SwipeHandle'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomActivities } from './RoomActivities'

/** Turns through what is on today. */
export function RoomActivityPendant({ activities: { ring, open } }: { activities: RoomActivities }) {
  const count = ring.items.value.length
  if (count === 0) return null
  return (
    <div class="size-60">
      <div class="relative size-56 overflow-hidden rounded-14">
        <CarouselSlides carousel={ring} draw={({ icon }) => <AppImage source={icon} width={56} height={56} />} />
        <SwipeHandle carousel={ring} label={tr('活动')} onTap={open} />
      </div>
      {count > 1 && (
        <div class="mx-auto mt-2 h-2 w-24 rounded-full bg-white/20">
          <div
            class="h-full rounded-full bg-white transition-transform duration-300 ease-in-out"
            style={{ width: `${100 / count}%`, transform: `translateX(${ring.index.value * 100}%)` }}
          />
        </div>
      )}
    </div>
  )
}
