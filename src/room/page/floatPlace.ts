import { clamp } from '../../core/clamp'

/** Where the float window stands: its upper left corner. */
export interface FloatPlace {
  x: number
  y: number
}

/** The area that it has to stay in. */
export interface Bounds {
  width: number
  height: number
  topInset: number
  bottomInset: number
}

const FLOAT_SIZE = 92
const MARGIN = 14
/** Between it and a field that it makes way for. */
const GAP = 8
/** Height of the tab bar, which the window stays above. */
const TABS = 54
/** Height of the buttons of the home tab and their hints. On a short screen they reach half way up. */
const HOME_BUTTONS = 300

/** As far as a finger may drag it: a corner always stays in reach. */
export const draggedPlace = ({ x, y }: FloatPlace, { width, height }: Bounds): FloatPlace => ({
  x: clamp(x, 0, width - MARGIN),
  y: clamp(y, 0, height - MARGIN),
})

/** Keeps the window between the top of the page and its tabs or input bar. */
const clampTop = (y: number, { height, topInset, bottomInset }: Bounds) =>
  clamp(y, topInset + MARGIN, height - FLOAT_SIZE - (Math.max(10, bottomInset) + TABS) - MARGIN)

/** Where it glides to after a drag: the nearer side. */
export function placeAtNearerSide({ x, y }: FloatPlace, bounds: Bounds): FloatPlace {
  const isNearLeft = bounds.width - x - FLOAT_SIZE - MARGIN > x - MARGIN
  return { x: isNearLeft ? MARGIN : bounds.width - FLOAT_SIZE - 10, y: clampTop(y, bounds) }
}

/** Reads a stored place. Without one the window stands half way up at the right, over the buttons of the home tab. */
export function readPlace(text: string | null, { width, height }: Bounds): FloatPlace {
  const [x, y] = (text ?? '').split(',').map(Number.parseFloat)
  if (Number.isFinite(x) && Number.isFinite(y)) return { x: x!, y: y! }
  return {
    x: width - FLOAT_SIZE - MARGIN,
    y: Math.min(height / 2 - FLOAT_SIZE / 2, height - HOME_BUTTONS - FLOAT_SIZE),
  }
}

/** The nearest place where all of it is visible: the screen may be smaller by now, or show a keyboard. */
export const visiblePlace = ({ x, y }: FloatPlace, bounds: Bounds): FloatPlace => ({
  x: clamp(x, 0, bounds.width - FLOAT_SIZE),
  y: clampTop(y, bounds),
})

/**
 * Beside the field that somebody writes in, should it cover that. Only heights count: the field's page may still slide
 * in from the side.
 */
export function placeBesideField(
  place: FloatPlace,
  field: { top: number; bottom: number },
  bounds: Bounds,
): FloatPlace {
  if (place.y >= field.bottom || place.y + FLOAT_SIZE <= field.top) return place
  const free = [field.bottom + GAP, field.top - GAP - FLOAT_SIZE].find((y) => clampTop(y, bounds) === y)
  return { ...place, y: free ?? place.y }
}

/** The text to store. Whole numbers keep one digit after the point, as in what is stored already. */
export const writePlace = ({ x, y }: FloatPlace) =>
  [x, y].map((one) => (Number.isInteger(one) ? one.toFixed(1) : one)).join()
