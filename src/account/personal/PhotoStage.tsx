import type { Ref } from 'preact'
import { CarouselSlides } from '../../ui/carousel/CarouselSlides'
import { AppImage } from '../../ui/picture/AppImage'
import type { PersonPhotos } from './PersonPhotos'

/** Draws the photos behind the head of the page. */
export const PhotoStage = ({ photos, ref }: { photos: PersonPhotos; ref: Ref<HTMLDivElement> }) => (
  <div ref={ref} class={`photo-stage ${photos.isAvatarOnly.value ? 'is-face' : ''}`}>
    <CarouselSlides
      carousel={photos}
      draw={(url, at) => (
        <div class="photo-slide" data-hero={photos.tagOf(at)}>
          <AppImage source={url} width={375} height={360} class="appearing size-full!" />
        </div>
      )}
    />
  </div>
)
