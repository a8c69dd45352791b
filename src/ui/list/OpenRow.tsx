import type { ComponentChildren } from 'preact'
import { useRef } from 'preact/hooks'
import { SLOP } from '../followFinger'

interface Props {
  onOpen: () => unknown
  /** For one that can be read by itself. */
  role?: 'article'
  class?: string
  children: ComponentChildren
}

/**
 * A row or a card that opens something: a finger taps it anywhere beside its buttons. It needs a `RowLink` or a button, around its
 * text or its time, for keys and screen readers: a button around everything would swallow those inside.
 */
export function OpenRow({ onOpen, role, class: look, children }: Props) {
  const press = useRef({ x: 0, y: 0 })
  const open = ({ target, detail, clientX, clientY }: MouseEvent) => {
    // Who drags over words wants to select them. A key presses nothing down: its click has no `detail`.
    const isDrag = detail > 0 && Math.hypot(clientX - press.current.x, clientY - press.current.y) > SLOP
    if (!isDrag && !(target as Element).closest('button')) onOpen()
  }
  return (
    <div
      class={look}
      role={role}
      onPointerDown={({ clientX: x, clientY: y }) => (press.current = { x, y })}
      onClick={open}
    >
      {children}
    </div>
  )
}

/** Opens the row that it stands in, as a tap beside it does. */
export const RowLink = ({ class: look = '', children }: { class?: string; children: ComponentChildren }) => (
  <span
    class={look}
    role="link"
    tabIndex={0}
    onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.click()}
  >
    {children}
  </span>
)
