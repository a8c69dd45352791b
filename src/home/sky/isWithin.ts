/**
 * Compares viewport coordinates with the box as it is placed at this moment, transforms included;
 * its edges count as inside.
 */
export function isWithin(box: Element, x: number, y: number) {
  const { left, right, top, bottom } = box.getBoundingClientRect()
  return x >= left && x <= right && y >= top && y <= bottom
}
