/** Animates a balloon from where it was caught to its place. Measures nothing: the first frame would wait for that. */
export function flyIn(balloon: HTMLElement, { x, y, height, opacity }: CaughtBalloon) {
  const right = `calc(${x}px - 50cqw)`
  const down = `calc(${y}px - var(--letter-top) - ${HEIGHT / 2} * var(--scale))`
  balloon.animate(
    { transform: [`translate(${right}, ${down}) scale(${height / HEIGHT})`, 'none'], opacity: [opacity, 1] },
    { duration: FLIGHT_MS, easing: 'cubic-bezier(0.645, 0.045, 0.355, 1)' },
  )
}

/** Where a balloon was in the sky, and how it looked, when it was tapped. */
export interface CaughtBalloon {
  /** Its middle, in pixels from the corner of the app. */
  x: number
  y: number
  /** Its height, in units of a screen that is 375 wide. */
  height: number
  opacity: number
}

export const FLIGHT_MS = 800
const HEIGHT = 182

export function measureCaughtBalloon(balloon: HTMLElement): CaughtBalloon {
  const app = balloon.closest('.layer')!.getBoundingClientRect()
  const { left, top, width, height } = balloon.getBoundingClientRect()
  return {
    x: left - app.left + width / 2,
    y: top - app.top + height / 2,
    height: (height / app.width) * 375,
    opacity: Number(getComputedStyle(balloon).opacity),
  }
}
