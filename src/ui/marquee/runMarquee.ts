export interface Course {
  /** Pixels a second. */
  speed: number
  /** Where the content goes. */
  direction: 'left' | 'right' | 'up' | 'down'
  /** People may drag it. It goes on some time later, the way it was dragged. */
  isDraggable: boolean
  startDelayMs: number
  resumeDelayMs: number
}

const STILL = 6
/** It begins after so many rounds: there is always a way back. */
const ROUNDS_BEHIND = 10_000

/** Moves a row of equal copies by one copy, over and over. The compositor does it: no frame runs any code. */
export function runMarquee(box: HTMLElement, course: Course, onCopies: (needed: number) => void): () => void {
  const row = box.firstElementChild as HTMLElement
  const isFlat = course.direction === 'left' || course.direction === 'right'
  const isForward = course.direction === 'left' || course.direction === 'up'
  const msOf = (pixels: number) => (pixels / course.speed) * 1000
  const run = row.animate(null, { iterations: Number.POSITIVE_INFINITY })
  run.pause()

  let length = 0
  const measure = () => {
    // Unlike a measured box, this does not shrink while a dialog is still growing.
    const copy = getComputedStyle(row.firstElementChild!)
    const room = isFlat ? box.clientWidth : box.clientHeight
    const now = Number.parseFloat(isFlat ? copy.width : copy.height)
    if (!(now > 0)) return // not a number while nothing of it can be seen
    onCopies(Math.ceil(room / now) + 1)
    if (now === length) return
    const gone = length ? Number(run.currentTime) % msOf(length) : 0
    length = now
    const places = ['none', isFlat ? `translateX(-${length}px)` : `translateY(-${length}px)`]
    const effect = run.effect as KeyframeEffect
    effect.setKeyframes({ transform: isForward ? places : places.reverse() })
    effect.updateTiming({ duration: msOf(length) })
    run.currentTime = ROUNDS_BEHIND * msOf(length) + gone
  }
  const sizes = new ResizeObserver(measure)
  sizes.observe(box)
  sizes.observe(row.firstElementChild!)

  let timer = setTimeout(() => run.play(), course.startDelayMs)
  const life = new AbortController()
  if (course.isDraggable) followDrag()

  function followDrag() {
    let held: { id: number; from: number; last: number } | null = null
    const at = (event: PointerEvent) => (isFlat ? event.clientX : event.clientY)
    const down = (event: PointerEvent) => {
      if (!event.isPrimary) return
      clearTimeout(timer)
      run.pause()
      held = { id: event.pointerId, from: at(event), last: at(event) }
    }
    const move = (event: PointerEvent) => {
      if (held?.id !== event.pointerId) return
      // Only a drag takes the finger: what it just touches can still be tapped.
      if (Math.abs(at(event) - held.from) > STILL) box.setPointerCapture(event.pointerId)
      const way = (at(event) - held.last) * (isForward ? -1 : 1)
      held.last = at(event)
      if (way === 0) return
      run.currentTime = Number(run.currentTime) + msOf(way)
      run.playbackRate = Math.sign(way)
    }
    const up = (event: PointerEvent) => {
      if (held?.id !== event.pointerId) return
      held = null
      timer = setTimeout(() => run.play(), course.resumeDelayMs)
    }
    box.addEventListener('pointerdown', down, { signal: life.signal })
    box.addEventListener('pointermove', move, { signal: life.signal })
    box.addEventListener('pointerup', up, { signal: life.signal })
    box.addEventListener('pointercancel', up, { signal: life.signal })
  }

  return () => {
    life.abort()
    clearTimeout(timer)
    sizes.disconnect()
    run.cancel()
  }
}
