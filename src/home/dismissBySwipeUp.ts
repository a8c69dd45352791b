/** In pixels. Before that a touch may still be a tap. */
const SLOP = 8
const FARTHEST = 80
const FAR_ENOUGH = 48

/** Lets a finger push `box` up. Far enough, `dismiss` is called; else it slides back. Returns what stops listening. */
export function dismissBySwipeUp(box: HTMLElement, dismiss: () => void): () => void {
  let finger: { id: number; y: number } | null = null
  let isHeld = false
  let up = 0

  const show = (pixels: number) => {
    up = pixels
    box.style.transform = pixels ? `translateY(${-pixels}px)` : ''
  }
  const start = ({ pointerId: id, clientY: y, button }: PointerEvent) => {
    if (!finger && button === 0) finger = { id, y }
  }
  const move = ({ pointerId, clientY }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    const distance = finger.y - clientY
    if (!isHeld) {
      if (Math.abs(distance) <= SLOP) return
      isHeld = true
      box.setPointerCapture(pointerId) // from here on the finger is no tap on what lies under it
      box.style.transition = 'none'
    }
    show(Math.min(FARTHEST, Math.max(0, distance)))
  }
  const letGo = ({ pointerId, type }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    finger = null
    if (!isHeld) return
    isHeld = false
    box.style.transition = ''
    if (type === 'pointerup' && up >= FAR_ENOUGH) dismiss()
    else show(0)
  }

  const life = new AbortController()
  const { signal } = life
  box.addEventListener('pointerdown', start, { signal })
  box.addEventListener('pointermove', move, { signal })
  box.addEventListener('pointerup', letGo, { signal })
  box.addEventListener('pointercancel', letGo, { signal })
  return () => life.abort()
}
