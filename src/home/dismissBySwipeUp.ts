import { followFinger } from '../ui/followFinger'

/** In pixels. */
const FARTHEST = 80
const FAR_ENOUGH = 48

/** Lets a finger push `box` up. Far enough, `dismiss` is called; else it slides back. Returns what stops listening. */
export function dismissBySwipeUp(box: HTMLElement, dismiss: () => void): () => void {
  let up = 0
  const show = (pixels: number) => {
    up = pixels
    box.style.transform = pixels ? `translateY(${-pixels}px)` : ''
  }
  return followFinger(box, {
    direction: 'upOrDown',
    onMove({ y }) {
      box.style.transition = 'none'
      show(Math.min(FARTHEST, Math.max(0, -y)))
    },
    onLetGo(_, isLifted) {
      box.style.transition = ''
      if (isLifted && up >= FAR_ENOUGH) dismiss()
      else show(0)
    },
  })
}
