import { tr } from '../../core/translations'
import { CarouselSlides } from '../../ui/carousel/CarouselSlides'
import { CarouselTrack } from '../../ui/carousel/CarouselTrack'
import { SwipeHandle } from '../../ui/carousel/SwipeHandle'
import { AppImage } from '../../ui/picture/AppImage'
import type { ActivityRing } from './ActivityRing'

/** Turns through what is on today. */
export function RoomActivityPendant({ activities: { ring, open } }: { activities: ActivityRing }) {
  if (ring.items.value.length === 0) return null
  return (
    <div class="size-60">
      <div class="relative size-56 overflow-hidden rounded-14">
        <CarouselSlides
          carousel={ring}
          turnMs={1500}
          draw={({ icon }) => <AppImage source={icon} width={56} height={56} />}
        />
        <SwipeHandle carousel={ring} label={tr('活动')} onTap={open} />
      </div>
      <CarouselTrack carousel={ring} class="mx-auto mt-2 h-2 w-24" />
    </div>
  )
}
