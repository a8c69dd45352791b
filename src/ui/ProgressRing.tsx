/**
 * Draws progress as a white arc over a faint circle: a single dash as long as the circumference is
 * shifted back by the part still missing.
 */
const RADIUS = 25
/**
 * About 157: at a `part` of 0.25 the offset is about 118, which leaves a quarter drawn.
 */
const LENGTH = 2 * Math.PI * RADIUS

export function ProgressRing({ part }: { part: number }) {
  return (
    <svg class="size-60 -rotate-90" viewBox="0 0 60 60" role="progressbar" aria-valuenow={Math.round(part * 100)}>
      <circle cx="30" cy="30" r={RADIUS} fill="none" stroke="#0000001a" stroke-width="10" />
      <circle
        cx="30"
        cy="30"
        r={RADIUS}
        fill="none"
        stroke="#fff"
        stroke-width="10"
        stroke-linecap="round"
        stroke-dasharray={LENGTH}
        stroke-dashoffset={LENGTH * (1 - part)}
        style={{ transition: 'stroke-dashoffset 200ms' }}
      />
    </svg>
  )
}
