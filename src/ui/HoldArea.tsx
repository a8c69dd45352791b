import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { HELD_MS, SLOP } from './followFinger'

interface Props {
  onTap?: () => unknown
  /** A long press, a right click, or the menu key. */
  onHold?: (() => unknown) | null
  /** Keys stop at it, since nothing inside opens the same. */
  takesFocus?: boolean
  class?: string
  children: ComponentChildren
}

/** Tells a tap from a long press. Buttons inside answer for themselves. */
export function HoldArea({ onTap, onHold, takesFocus, class: look, children }: Props) {
  const touch = useRef({ x: 0, y: 0, since: 0, timer: 0, wasHeld: false, isDown: false }).current
  const stop = () => {
    clearTimeout(touch.timer)
    touch.timer = 0
  }
  const lift = () => {
    stop()
    touch.isDown = false
  }
  useEffect(() => stop, [])

  const hold = () => {
    stop()
    if (touch.wasHeld || !onHold) return
    touch.wasHeld = true
    onHold()
  }
  const keys = takesFocus && {
    role: 'group' as const,
    tabIndex: 0,
    onKeyDown: ({ key, target, currentTarget }: KeyboardEvent) =>
      key === 'Enter' && target === currentTarget && onHold?.(),
  }
  return (
    <div
      class={look}
      onPointerDown={({ clientX: x, clientY: y, timeStamp: since }) => {
        stop()
        Object.assign(touch, { x, y, since, wasHeld: false, isDown: true, timer: setTimeout(hold, HELD_MS) })
      }}
      onPointerMove={({ clientX, clientY }) => Math.hypot(clientX - touch.x, clientY - touch.y) > SLOP && stop()}
      onPointerUp={({ timeStamp }) => {
        if (touch.timer && timeStamp - touch.since >= HELD_MS) hold()
        lift()
      }}
      onPointerCancel={lift}
      onContextMenu={(event) => {
        event.preventDefault()
        if (touch.isDown) hold()
        else onHold?.()
      }}
      // A key presses nothing down: its click has no `detail`.
      onClick={({ detail }) => (detail > 0 && touch.wasHeld) || onTap?.()}
      {...keys}
    >
      {children}
    </div>
  )
}
