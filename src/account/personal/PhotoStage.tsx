import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { effect } from '../../core/reactive'
import { AppImage } from '../../ui/picture/AppImage'
import { Glide } from '../../ui/picture/Glide'
import type { PersonPhotos } from './PersonPhotos'

/** Draws the photos behind the head of the page. Fingers reach them through the `PhotoHandle` above. */
export function PhotoStage({ photos }: { photos: PersonPhotos }) {
  const stage = useRef<HTMLDivElement>(null)
  const glide = useMemo(() => {
    const place = ({ at }: { at: number }) =>
      ([...(stage.current?.children ?? [])] as HTMLElement[]).forEach((slide, photo) => {
        slide.style.transform = `translateX(${photos.offsetOf(photo, at) * 100}%)`
      })
    return new Glide(place)
  }, [photos])

  useEffect(() => {
    const stop = effect(() => glide[photos.isHeld.value ? 'jump' : 'go']({ at: photos.at.value }))
    return () => {
      stop()
      glide.dispose()
    }
  }, [photos, glide])

  const urls = photos.urls.value
  useLayoutEffect(() => glide.jump({ at: photos.at.peek() }), [urls, photos, glide])

  const front = photos.index.value
  return (
    <div class={`photo-stage ${photos.isFaceAlone.value ? 'is-face' : ''}`}>
      <div ref={stage}>
        {urls.map((url, at) => (
          <div key={at} class="photo-slide" data-hero={photos.tagOf(at)}>
            {Math.abs(photos.offsetOf(at, front)) <= 1 && (
              <AppImage source={url} noThumbnail class="appearing size-full" />
            )}
          </div>
        ))}
      </div>
      <div class="personal-dusk" />
    </div>
  )
}
