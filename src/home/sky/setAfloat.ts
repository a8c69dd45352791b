import type { FieldBalloon } from './BalloonField'
import { DRIFT, flameOf } from './flame'

const isCalm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** Lets a balloon come, drift and burn. All of it is told to the browser once, and costs no script from then on. */
export function setAfloat(box: HTMLElement, balloon: FieldBalloon) {
  const { angle, floatDistance, floatMs, appearMs } = balloon
  const coming = box.animate({ opacity: [0, balloon.opacity] }, { duration: appearMs, easing: 'ease-out' })
  // Ended is not gone: beside it the browser would leave the next fading to the main thread.
  coming.onfinish = () => coming.cancel()
  const fire = box.querySelector<HTMLElement>('.balloon-fire')!
  if (isCalm()) return void (fire.style.opacity = '0')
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

export const fadeOut = (box: HTMLElement, { leaveMs }: FieldBalloon) =>
  void box.animate({ opacity: 0 }, { duration: leaveMs, easing: 'ease-in', fill: 'forwards' })
