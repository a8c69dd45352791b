import type { ComponentChildren } from 'preact'
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { effect } from '../../core/reactive'
import type { Carousel } from './Carousel'
import { SlideAnimation } from './SlideAnimation'

interface Props<T> {
  carousel: Carousel<T>
  draw: (item: T, index: number) => ComponentChildren
  /** How long they take to turn by themselves. */
  turnMs?: number
}

/** How long a slide takes to settle once a finger has let go. */
const LET_GO_MS = 300

/** Fills the box around it with the item in front. Fingers reach it through a `SwipeHandle`. */
export function CarouselSlides<T>({ carousel, draw, turnMs = LET_GO_MS }: Props<T>) {
  const stage = useRef<HTMLDivElement>(null)
  const animation = useMemo(() => new SlideAnimation(() => stage.current, carousel.offsetOf), [carousel])

  useEffect(() => {
    let wasHeld = false
    return effect(() => {
      const isHeld = carousel.isHeld.value
      animation.moveTo(carousel.at.value, isHeld ? 0 : wasHeld ? LET_GO_MS : turnMs)
      wasHeld = isHeld
    })
  }, [carousel, animation, turnMs])

  const items = carousel.items.value
  useLayoutEffect(() => animation.moveTo(carousel.at.peek(), 0), [items, carousel, animation])

  const front = carousel.index.value
  return (
    <div ref={stage} class="absolute inset-0 overflow-hidden">
      {items.map((item, index) => (
        <div key={index} class="absolute inset-0">
          {Math.abs(carousel.offsetOf(index, front)) <= 1 && draw(item, index)}
        </div>
      ))}
    </div>
  )
}
