/*
 * Renders equal copies of its children in a row and leaves the movement to `runMarquee`. That
 * measures the box and the first copy, and reports through `setCopies` how many it needs.
 */
import type { ComponentChildren } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'
import { type MarqueeOptions, runMarquee } from './runMarquee'

interface Props extends Partial<MarqueeOptions> {
  speed: number
  /** Shown again and again. Its own padding separates it from the next copy. */
  children: ComponentChildren
  class?: string
}

/** Content that scrolls through its box without end. */
export function MarqueeTicker({
  speed,
  direction = 'left',
  isDraggable = true,
  startDelayMs = 0,
  resumeDelayMs = 3000,
  children,
  class: look = '',
}: Props) {
  const box = useRef<HTMLDivElement>(null)
  // Two until measured. A box of 300 pixels with copies of 120 then gets ceil(300 / 120) + 1 = 4,
  // so no gap opens at the end of a round.
  const [copies, setCopies] = useState(2)
  const isHorizontal = direction === 'left' || direction === 'right'
  useEffect(
    () => runMarquee(box.current!, { speed, direction, isDraggable, startDelayMs, resumeDelayMs }, setCopies),
    [speed, direction, isDraggable, startDelayMs, resumeDelayMs],
  )
  return (
    <div
      ref={box}
      class={`overflow-hidden ${isDraggable ? `touch-pinch-zoom ${isHorizontal ? 'touch-pan-y' : 'touch-pan-x'}` : ''} ${look}`}
    >
      <div class={`flex ${isHorizontal ? 'w-max' : 'flex-col'}`}>
        {Array.from({ length: copies }, (_, at) => (
          <div key={at} class="shrink-0" aria-hidden={at > 0}>
            {children}
          </div>
        ))}
      </div>
    </div>
  )
}
