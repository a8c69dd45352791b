import type { FieldBalloon } from './BalloonField'
import { DRIFT, flameOf } from './flame'

const isCalm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/**
 * Lets a balloon come, drift and burn. All of it is told to the browser once, and costs no script from then on.
 * The answer ends it: what is endless goes on without its balloon, and keeps the main thread awake for nothing.
 */
export function setAfloat(box: HTMLElement, balloon: FieldBalloon): () => void {
  const { angle, floatDistance, floatMs, appearMs } = balloon
  fade(box, [0, balloon.opacity], { duration: appearMs, easing: 'ease-out' })
  const fire = box.querySelector<HTMLElement>('.balloon-fire')!
  if (isCalm()) fire.style.opacity = '0'
  else {
    const way = floatDistance * (box.offsetWidth / balloon.width)
    const direction = (angle * Math.PI) / 180
    const goal = `translate(${Math.sin(direction) * way}px, ${-Math.cos(direction) * way}px)`
    const endless = { iterations: Number.POSITIVE_INFINITY }
    box.animate(
      { transform: ['none', goal] },
      { ...endless, duration: floatMs, direction: 'alternate', easing: `cubic-bezier(${DRIFT})` },
    )
    fire.animate({ opacity: [...flameOf(angle)] }, { ...endless, duration: 2 * floatMs })
  }
  return () => {
    for (const animation of box.getAnimations({ subtree: true })) animation.cancel()
  }
}

export const fadeOut = (box: HTMLElement, { leaveMs }: FieldBalloon) =>
  fade(box, [Number(getComputedStyle(box).opacity), 0], { duration: leaveMs, easing: 'ease-in', fill: 'forwards' })

const FADE = 'fade'

/** One at a time, and none that has ended: beside another the browser leaves a fading to the main thread. */
function fade(box: HTMLElement, opacity: number[], timing: KeyframeAnimationOptions) {
  for (const before of box.getAnimations()) if (before.id === FADE) before.cancel()
  const fading = box.animate({ opacity }, { ...timing, id: FADE })
  if (timing.fill !== 'forwards') fading.onfinish = () => fading.cancel()
}
