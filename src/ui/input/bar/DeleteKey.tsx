/*
 * Tells a tap from a hold with one timer: pressing starts it, and lifting, leaving or cancelling
 * clears it. A tap deletes in the click that follows; after a hold, `wasHeld` keeps that click
 * from deleting once more.
 */
import { useEffect, useRef } from 'preact/hooks'
import { tr } from '../../../core/translations'
import { AppImage } from '../../picture/AppImage'

const HELD_MS = 400
const REPEAT_MS = 80

/** Deletes one character at a tap, and goes on while it is held. */
export function DeleteKey({ onDelete }: { onDelete: () => void }) {
  const touch = useRef({ timer: 0, wasHeld: false }).current
  const stop = () => clearTimeout(touch.timer)
  useEffect(() => stop, [])

  // Sets its own next run until `stop` clears it. A press of 600 ms deletes at about 400, 480 and
  // 560.
  const repeat = () => {
    touch.wasHeld = true
    touch.timer = window.setTimeout(repeat, REPEAT_MS)
    onDelete()
  }
  return (
    <button
      type="button"
      class="grid h-44 w-48 touch-none place-items-center active:opacity-70"
      aria-label={tr('删除')}
      onPointerDown={() => {
        stop()
        touch.wasHeld = false
        touch.timer = window.setTimeout(repeat, HELD_MS)
      }}
      onPointerUp={stop}
      onPointerLeave={stop}
      onPointerCancel={stop}
      onContextMenu={(event) => event.preventDefault()}
      onClick={() => touch.wasHeld || onDelete()}
    >
      <AppImage source="assets/icons/im/input_delete.png" width={24} height={24} />
    </button>
  )
}
