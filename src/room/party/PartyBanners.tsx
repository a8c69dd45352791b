import { CarouselSlides } from '../../ui/carousel/CarouselSlides'
import { CarouselTrack } from '../../ui/carousel/CarouselTrack'
import { SwipeHandle } from '../../ui/carousel/SwipeHandle'
import { AppImage } from '../../ui/picture/AppImage'
import type { ActivityCarousel } from '../activities/ActivityCarousel'

/** The carousel of activities above the list of rooms. */
export function PartyBanners({ banners }: { banners: ActivityCarousel }) {
  const { carousel, isLoading, label, open } = banners
  if (carousel.items.value.length === 0 && !isLoading.value) return null
  return (
    // With a width: Safari ignores the margins when it computes the height of a stretched box, which gets too high.
    <div class="relative mx-20 mt-8 aspect-[335/80] w-[calc(100%-40px)] shrink-0 overflow-hidden rounded-16 bg-white/12">
      <CarouselSlides
        carousel={carousel}
        turnMs={1500}
        draw={({ icon }) => <AppImage class="size-full" source={icon} />}
      />
      <SwipeHandle carousel={carousel} label={label} onTap={open} />
      <CarouselTrack
        carousel={carousel}
        class="pointer-events-none absolute bottom-6 left-1/2 h-4 w-60 -translate-x-1/2"
      />
    </div>
  )
}
