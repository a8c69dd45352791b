import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { MarqueeTicker } from './MarqueeTicker'

interface Props {
  /** Pixels a second. */
  speed?: number
  class?: string
  children: string
}

/** One line of words. What is too long for its place runs through it. */
export function MarqueeText({ speed = 20, class: look = '', children }: Props) {
  const line = useRef<HTMLSpanElement>(null)
  const [isLong, setLong] = useState(false)
  useLayoutEffect(() => {
    const place = line.current!
    const measure = () => setLong(place.scrollWidth > place.clientWidth)
    const sizes = new ResizeObserver(measure)
    sizes.observe(place)
    measure()
    return () => sizes.disconnect()
  }, [children])
  return (
    <span class={`relative min-w-0 ${look}`}>
      <span ref={line} class={`block truncate ${isLong ? 'invisible' : ''}`}>
        {children}
      </span>
      {isLong && (
        <MarqueeTicker class="absolute! inset-0" speed={speed} startDelayMs={1000} isDraggable={false}>
          <span class="pr-32 whitespace-nowrap">{children}</span>
        </MarqueeTicker>
      )}
    </span>
  )
}
