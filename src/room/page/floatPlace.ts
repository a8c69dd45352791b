/** Where the small window stands: its upper left corner. */
export interface Place {
  x: number
  y: number
}

/** What it has to keep within. */
export interface Bounds {
  width: number
  height: number
  topInset: number
  bottomInset: number
}

export const FLOAT_SIZE = 92
const MARGIN = 14
/** Below it lie the tabs. */
const TABS = 54

const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), Math.max(least, most))

/** As far as a finger may drag it: a corner always stays in reach. */
export const dragged = ({ x, y }: Place, { width, height }: Bounds): Place => ({
  x: clamp(x, 0, width - MARGIN),
  y: clamp(y, 0, height - MARGIN),
})

/** Where it comes to rest: at the nearer side, between the top of the page and its tabs. */
export function rested({ x, y }: Place, { width, height, topInset, bottomInset }: Bounds): Place {
  const isNearLeft = width - x - FLOAT_SIZE - MARGIN > x - MARGIN
  const lowest = height - FLOAT_SIZE - (Math.max(10, bottomInset) + TABS) - MARGIN
  return { x: isNearLeft ? MARGIN : width - FLOAT_SIZE - 10, y: clamp(y, topInset + MARGIN, lowest) }
}

/** Where it stood last, or half way up at the right. The screen may be smaller by now. */
export function restored(stored: string | null, bounds: Bounds): Place {
  const [x, y] = (stored ?? '').split(',').map(Number.parseFloat)
  if (!Number.isFinite(x) || !Number.isFinite(y)) {
    return { x: bounds.width - FLOAT_SIZE - MARGIN, y: bounds.height / 2 - FLOAT_SIZE / 2 }
  }
  return {
    x: clamp(x!, 0, bounds.width - FLOAT_SIZE),
    y: clamp(y!, bounds.topInset, bounds.height - FLOAT_SIZE - bounds.bottomInset),
  }
}

/** Whole numbers keep one digit behind the point, as they always did. */
export const stored = ({ x, y }: Place) => [x, y].map((one) => (Number.isInteger(one) ? one.toFixed(1) : one)).join()
