import type { ComponentChildren } from 'preact'
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { effect } from '../../core/reactive'
import { GLIDE_MS, Glide } from '../picture/Glide'
import type { Carousel } from './Carousel'

interface Props<T> {
  carousel: Carousel<T>
  draw: (item: T, at: number) => ComponentChildren
  /** How slowly they turn: the time in which the way left shrinks to a third. */
  glideMs?: number
}

/** Fills the box around it with the item in front. Fingers reach it through a `SwipeHandle`. */
export function CarouselSlides<T>({ carousel, draw, glideMs = GLIDE_MS }: Props<T>) {
  const stage = useRef<HTMLDivElement>(null)
  const glide = useMemo(() => {
    const place = ({ at }: { at: number }) =>
      ([...(stage.current?.children ?? [])] as HTMLElement[]).forEach((slide, item) => {
        slide.style.transform = `translateX(${carousel.offsetOf(item, at) * 100}%)`
      })
    return new Glide(place, glideMs)
  }, [carousel, glideMs])

  useEffect(() => {
    const stop = effect(() => glide[carousel.isHeld.value ? 'jump' : 'go']({ at: carousel.at.value }))
    return () => {
      stop()
      glide.dispose()
    }
  }, [carousel, glide])

  const items = carousel.items.value
  useLayoutEffect(() => glide.jump({ at: carousel.at.peek() }), [items, carousel, glide])

  const front = carousel.index.value
  return (
    <div ref={stage} class="absolute inset-0 overflow-hidden">
      {items.map((item, at) => (
        <div key={at} class="absolute inset-0">
          {Math.abs(carousel.offsetOf(at, front)) <= 1 && draw(item, at)}
        </div>
      ))}
    </div>
  )
}
