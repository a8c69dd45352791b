import './slidable.css'
import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { AppButton } from '../AppButton'
import { showOptions } from '../layers/OptionsFrame'
import { SlideGesture } from './SlideGesture'

interface Props {
  /** What stands behind the row, from left to right. */
  actions: readonly { label: string; class: string; onTap: () => unknown }[]
  class?: string
  children: ComponentChildren
}

/**
 * A row that is slid to the left, with a finger or a mouse, and then offers what can be done with it. A right click and
 * the menu key offer the same in a sheet.
 */
export function SlidableRow({ actions, class: look = '', children }: Props) {
  const row = useRef<HTMLDivElement>(null)
  const slide = useRef<SlideGesture | null>(null)
  useEffect(() => {
    slide.current = new SlideGesture(row.current!)
    return () => slide.current!.dispose()
  }, [])
  return (
    <div
      ref={row}
      class="slidable"
      onContextMenu={(event) => {
        event.preventDefault()
        // A finger that rests on the row is about to slide it.
        if ((event as unknown as PointerEvent).pointerType !== 'touch') void showOptions('row_options', actions)
      }}
    >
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
