/*
 * Measures whether the words overflow and, if so, hands them to `MarqueeTicker`, which moves them
 * without letting a finger drag them.
 */
import type { ComponentChildren } from 'preact'
import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { MarqueeTicker } from './MarqueeTicker'

const SPEED = 30
const START_DELAY_MS = 1500

/** One line of words. Where they are longer than their box they run through it. */
export function FittingLine({ children, class: look = '' }: { children: ComponentChildren; class?: string }) {
  const line = useRef<HTMLDivElement>(null)
  const [isLong, setLong] = useState(false)
  useLayoutEffect(() => {
    const { scrollWidth, clientWidth } = line.current!
    // Measured only while the plain words stand here: the ticker clips its own overflow, so the
    // line around it would seem to fit.
    if (!isLong) setLong(scrollWidth > clientWidth)
  }, [children])
  return (
    <div ref={line} class={`overflow-hidden whitespace-nowrap ${look}`}>
      {isLong ? (
        <MarqueeTicker speed={SPEED} isDraggable={false} startDelayMs={START_DELAY_MS}>
          <span class="pr-32">{children}</span>
        </MarqueeTicker>
      ) : (
        children
      )}
    </div>
  )
}
