const DASH = 4
const STEP = 6

/** Where each dash begins and ends: the row stands in the middle, and its outer dashes are cut to fit. */
export function dashesIn(width: number): [from: number, to: number][] {
  if (width <= 0) return []
  if (width <= DASH) return [[0, width]]
  const count = Math.ceil((width + STEP - DASH) / STEP)
  const first = (width - (count * STEP - (STEP - DASH))) / 2
  return Array.from({ length: count }, (_, at): [number, number] => {
    const from = first + at * STEP
    return [Math.max(0, from), Math.min(width, from + DASH)]
  }).filter(([from, to]) => to > from)
}

export const DashedLine = ({ width }: { width: number }) => (
  <svg class="block" width={Math.max(0, width)} height={2} aria-hidden="true">
    {dashesIn(width).map(([from, to]) => (
      <rect key={from} x={from} width={to - from} height={2} rx={1} fill="#2196f3" />
    ))}
  </svg>
)
