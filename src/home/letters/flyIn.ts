/** A balloon as it stood on the screen when it was caught. */
export interface Caught {
  place: DOMRect
  opacity: number
}

export const FLIGHT_MS = 800

/** Brings a balloon to its place from where it was caught. */
export function flyIn(balloon: HTMLElement, { place, opacity }: Caught) {
  const goal = balloon.getBoundingClientRect()
  const x = place.left + place.width / 2 - goal.left - goal.width / 2
  const y = place.top + place.height / 2 - goal.top - goal.height / 2
  const start = `translate(${x}px, ${y}px) scale(${place.height / goal.height})`
  balloon.animate(
    { transform: [start, 'none'], opacity: [opacity, 1] },
    { duration: FLIGHT_MS, easing: 'cubic-bezier(0.645, 0.045, 0.355, 1)' },
  )
}
