/*
 * Draws the still parts of the table as one SVG, from the same cushions and pockets that `roll`
 * exports. The view begins at minus RAIL, so the origin is the corner of the cloth and the wood
 * has negative coordinates. Painter shifts and scales its canvas the same way, so both pictures
 * must keep the same size to match. Pockets come after the cushions and cover them where they
 * meet.
 */
import { RAIL } from './Painter'
import { cushions, HEIGHT, HOLE, pockets, WIDTH } from './roll'

/**
 * Places along the table for the dots on the wood; the middle one gets none, which leaves two
 * above and two below.
 */
const points = [WIDTH / 4, WIDTH / 2, (3 * WIDTH) / 4]

/** The table under the balls: wood, cloth, cushions and pockets. */
export const Cloth = () => (
  <svg viewBox={`${-RAIL} ${-RAIL} ${WIDTH + 2 * RAIL} ${HEIGHT + 2 * RAIL}`} aria-hidden="true">
    <defs>
      <linearGradient id="wood" x2="0" y2="1">
        <stop stop-color="#8a5330" />
        <stop offset="1" stop-color="#5c331c" />
      </linearGradient>
      <radialGradient id="cloth" r=".7">
        <stop stop-color="#2a9d78" />
        <stop offset="1" stop-color="#14664f" />
      </radialGradient>
    </defs>
    <rect x={-RAIL} y={-RAIL} width={WIDTH + 2 * RAIL} height={HEIGHT + 2 * RAIL} rx="2.2" fill="url(#wood)" />
    <rect x="-.8" y="-.8" width={WIDTH + 1.6} height={HEIGHT + 1.6} rx=".6" fill="#0f5140" />
    <rect width={WIDTH} height={HEIGHT} fill="url(#cloth)" />
    <path d={`M${WIDTH / 4} 0V${HEIGHT}`} stroke="#fff" stroke-opacity=".12" stroke-width=".12" />
    <path
      d={cushions.map(([from, to]) => `M${from.x} ${from.y}L${to.x} ${to.y}`).join('')}
      stroke="#3fbf95"
      stroke-width=".2"
      stroke-linecap="round"
    />
    {pockets.map(({ x, y }) => (
      <circle key={`${x} ${y}`} cx={x} cy={y} r={HOLE} fill="#0b0d12" stroke="#3a2114" stroke-width=".3" />
    ))}
    {points.flatMap((x) =>
      x === WIDTH / 2
        ? []
        : [-1.2, HEIGHT + 1.2].map((y) => <circle key={`${x} ${y}`} cx={x} cy={y} r=".2" fill="#f3dcae" />),
    )}
  </svg>
)
