import type { ComponentChildren } from 'preact'
import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { MarqueeTicker } from './MarqueeTicker'

interface Props {
  /** Pixels a second. */
  speed?: number
  startDelayMs?: number
  class?: string
  children: ComponentChildren
}

/** One line of text, which may contain pictures. If it is too long for its box, it scrolls through it. */
export function MarqueeText({ speed = 20, startDelayMs = 1000, class: look = '', children }: Props) {
  const line = useRef<HTMLSpanElement>(null)
  const [isLong, setLong] = useState(false)
  const measure = () => setLong(line.current!.scrollWidth > line.current!.clientWidth)
  // For whom nothing may move by itself, it is moved by a finger.
  const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches
  useLayoutEffect(measure)
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(measure)
    sizes.observe(line.current!)
    return () => sizes.disconnect()
  }, [])
  return (
    <span class={`relative min-w-0 ${look}`}>
      <span
        ref={line}
        class={`block ${isLong && isCalm ? 'scroll-row whitespace-nowrap' : 'truncate'} ${isLong && !isCalm ? 'invisible' : ''}`}
      >
        {children}
      </span>
      {isLong && !isCalm && (
        // Fades out at both sides, and begins where it would stand if it were shorter.
        <MarqueeTicker
          class="absolute! inset-y-0 right-0 -left-8 [mask:linear-gradient(90deg,#0000,#000_8px_calc(100%-16px),#0000)]"
          speed={speed}
          startDelayMs={startDelayMs}
          isDraggable={false}
        >
          <span class="pr-24 pl-8 whitespace-nowrap">{children}</span>
        </MarqueeTicker>
      )}
    </span>
  )
}
