import type { ComponentChildren } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'
import { type Course, runMarquee } from './runMarquee'

interface Props extends Partial<Course> {
  speed: number
  /** What is shown again and again. Its own padding parts it from the next. */
  children: ComponentChildren
  class?: string
}

/** Content that runs through its box without end. */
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
  const [copies, setCopies] = useState(2)
  const isFlat = direction === 'left' || direction === 'right'
  useEffect(
    () => runMarquee(box.current!, { speed, direction, isDraggable, startDelayMs, resumeDelayMs }, setCopies),
    [speed, direction, isDraggable, startDelayMs, resumeDelayMs],
  )
  return (
    <div ref={box} class={`overflow-hidden ${isDraggable ? (isFlat ? 'touch-pan-y' : 'touch-pan-x') : ''} ${look}`}>
      <div class={`flex ${isFlat ? 'w-max' : 'flex-col'}`}>
        {Array.from({ length: copies }, (_, at) => (
          <div key={at} class="shrink-0" aria-hidden={at > 0}>
            {children}
          </div>
        ))}
      </div>
    </div>
  )
}
