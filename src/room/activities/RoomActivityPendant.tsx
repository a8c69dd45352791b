/*
 * Draws the carousel that an `ActivityCarousel` holds: the slides, a swipe handle over them that
 * also takes the tap, and a track below. All three share the one carousel object, so they move
 * together. The 56 of the picture, 2 of margin and 2 of track fill the outer 60.
 */
import { CarouselSlides } from '../../ui/carousel/CarouselSlides'
import { CarouselTrack } from '../../ui/carousel/CarouselTrack'
import { SwipeHandle } from '../../ui/carousel/SwipeHandle'
import { AppImage } from '../../ui/picture/AppImage'
import type { ActivityCarousel } from './ActivityCarousel'

/** The small carousel of activities at the side of a room. */
export function RoomActivityPendant({ activities }: { activities: ActivityCarousel }) {
  const { carousel, label, open } = activities
  // The list is empty until the first answer and stays so if there are no activities; in both
  // cases nothing is drawn and no space is kept.
  if (carousel.items.value.length === 0) return null
  return (
    <div class="size-60">
      <div class="relative size-56 overflow-hidden rounded-14">
        <CarouselSlides
          carousel={carousel}
          turnMs={1500}
          draw={({ icon }) => <AppImage source={icon} width={56} height={56} />}
        />
        <SwipeHandle carousel={carousel} label={label} onTap={open} />
      </div>
      <CarouselTrack carousel={carousel} class="mx-auto mt-2 h-2 w-24" />
    </div>
  )
}
