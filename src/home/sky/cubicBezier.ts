/** The same curve as `cubic-bezier()` in CSS, as a function from time to progress. */
export function cubicBezier(x1: number, y1: number, x2: number, y2: number) {
  const at = (t: number, one: number, two: number) => 3 * (1 - t) ** 2 * t * one + 3 * (1 - t) * t ** 2 * two + t ** 3
  return (x: number): number => {
    // Each half of what is left is closer: 20 of them are a millionth.
    let [from, to] = [0, 1]
    for (let round = 0; round < 20; round++) {
      const middle = (from + to) / 2
      if (at(middle, x1, x2) < x) from = middle
      else to = middle
    }
    return at((from + to) / 2, y1, y2)
  }
}
