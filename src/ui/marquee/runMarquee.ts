import { followFinger } from '../followFinger'

/**
 * Moves a row of equal copies by the length of one copy, over and over, as an animation that needs no script while it
 * runs. `onCopies` is told how many copies fill the box.
 */
export function runMarquee(box: HTMLElement, options: MarqueeOptions, onCopies: (needed: number) => void): () => void {
  const row = box.firstElementChild as HTMLElement
  const isHorizontal = options.direction === 'left' || options.direction === 'right'
  const isForward = options.direction === 'left' || options.direction === 'up'
  const msOf = (pixels: number) => (pixels / options.speed) * 1000
  const run = row.animate(null, { iterations: Number.POSITIVE_INFINITY })
  run.pause()

  let length = 0
  const measure = () => {
    // Unlike a measured box, this does not shrink while a dialog is still growing.
    const copy = getComputedStyle(row.firstElementChild!)
    const boxLength = isHorizontal ? box.clientWidth : box.clientHeight
    const now = Number.parseFloat(isHorizontal ? copy.width : copy.height)
    if (!(now > 0)) return // not a number while nothing of it can be seen
    onCopies(Math.ceil(boxLength / now) + 1)
    if (now === length) return
    const gone = length ? Number(run.currentTime) % msOf(length) : 0
    length = now
    const places = ['none', isHorizontal ? `translateX(-${length}px)` : `translateY(-${length}px)`]
    const effect = run.effect as KeyframeEffect
    effect.setKeyframes({ transform: isForward ? places : places.reverse() })
    effect.updateTiming({ duration: msOf(length) })
    run.currentTime = ROUNDS_BEHIND * msOf(length) + gone
  }
  const sizes = new ResizeObserver(measure)
  sizes.observe(box)
  sizes.observe(row.firstElementChild!)

  const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches
  const play = () => isCalm || run.play()
  let timer = setTimeout(play, options.startDelayMs)
  const drag = (distance: number) => {
    if (distance === 0) return
    run.currentTime = Number(run.currentTime) + msOf(distance)
    run.playbackRate = Math.sign(distance)
  }
  const stopFollowing = options.isDraggable
    ? followFinger(box, {
        direction: isHorizontal ? 'sideways' : 'upOrDown',
        // Under a finger it stands still: what it touches can be tapped.
        onTouch() {
          clearTimeout(timer)
          run.pause()
        },
        onMove: ({ stepX, stepY }) => drag((isHorizontal ? stepX : stepY) * (isForward ? -1 : 1)),
        onGone() {
          timer = setTimeout(play, options.resumeDelayMs)
        },
      })
    : () => {}

  return () => {
    stopFollowing()
    clearTimeout(timer)
    sizes.disconnect()
    run.cancel()
  }
}

export interface MarqueeOptions {
  /** Pixels a second. */
  speed: number
  /** The direction in which the content moves. */
  direction: 'left' | 'right' | 'up' | 'down'
  /** People may drag it. After `resumeDelayMs` it goes on in the direction in which it was dragged. */
  isDraggable: boolean
  startDelayMs: number
  resumeDelayMs: number
}

/** The animation starts after this many rounds, so that it can be dragged backwards. */
const ROUNDS_BEHIND = 10_000
