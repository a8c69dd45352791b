import './slidable.css'
import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { AppButton } from '../AppButton'
import { SlideGesture } from './SlideGesture'

interface Props {
  /** What stands behind the row, from left to right. */
  actions: readonly { label: string; class: string; onTap: () => unknown }[]
  class?: string
  children: ComponentChildren
}

/** A row that is slid to the left, with a finger or a mouse, and then offers what can be done with it. */
export function SlidableRow({ actions, class: look = '', children }: Props) {
  const row = useRef<HTMLDivElement>(null)
  const slide = useRef<SlideGesture | null>(null)
  useEffect(() => {
    slide.current = new SlideGesture(row.current!)
    return () => slide.current!.dispose()
  }, [])
  return (
    <div ref={row} class="slidable">
      <div class="slidable-actions">
        {actions.map(({ label, class: color, onTap }) => (
          <AppButton
            key={label}
            class={`min-w-0 flex-1 px-4 text-14 text-white ${color}`}
            onTap={() => {
              slide.current?.close()
              return onTap()
            }}
          >
            {label}
          </AppButton>
        ))}
      </div>
      <div class={`slidable-body ${look}`}>{children}</div>
    </div>
  )
}
