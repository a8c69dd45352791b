import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'

const HELD_MS = 500
/** A finger that moves farther scrolls. */
const SLOP = 10

interface Props {
  onTap?: () => unknown
  /** A long press, or a right click. */
  onHold?: (() => unknown) | null
  class?: string
  children: ComponentChildren
}

/** Tells a tap from a long press. Buttons inside answer for themselves. */
export function HoldArea({ onTap, onHold, class: look, children }: Props) {
  const touch = useRef({ x: 0, y: 0, timer: 0, wasHeld: false }).current
  const stop = () => clearTimeout(touch.timer)
  useEffect(() => stop, [])

  const hold = () => {
    stop()
    if (touch.wasHeld || !onHold) return
    touch.wasHeld = true
    onHold()
  }
  return (
    <div
      class={look}
      onPointerDown={({ clientX: x, clientY: y }) => {
        stop()
        Object.assign(touch, { x, y, wasHeld: false, timer: setTimeout(hold, HELD_MS) })
      }}
      onPointerMove={({ clientX, clientY }) => Math.hypot(clientX - touch.x, clientY - touch.y) > SLOP && stop()}
      onPointerUp={stop}
      onPointerCancel={stop}
      onContextMenu={(event) => {
        event.preventDefault()
        hold()
      }}
      onClick={() => touch.wasHeld || onTap?.()}
    >
      {children}
    </div>
  )
}
