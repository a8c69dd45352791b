import { drawEmblem } from './emblems'
import { Brush, glow, times } from './paint'
import { gradient, svg } from './svg'

const PALETTES = [
  ['#2b1055', '#d53a9d', '#ff9a5a'],
  ['#0b1f4b', '#2e6bd9', '#57e0d0'],
  ['#1d1145', '#6a3fe0', '#ff7fb0'],
  ['#3a0f2e', '#d9305f', '#ffb648'],
  ['#06281f', '#1f9a78', '#d4f27a'],
] as const

/** "mic-12": the cover of a voice room, with an emblem of what people do there. */
export function paintCover(name: string): string | null {
  const brush = new Brush(name)
  const emblem = drawEmblem(name.split('-')[0]!, '#fff')
  if (!emblem) return null
  const [dark, middle, light] = brush.pick(PALETTES)
  const [x, y] = [brush.between(110, 190), brush.between(110, 140)]
  const rings = times(
    4,
    (at) => `<circle cx="${x}" cy="${y}" r="${58 + at * 26}" opacity="${(0.5 - at * 0.12).toFixed(2)}"/>`,
  )
  const bars = times(
    25,
    (at) => `M${at * 12 + 6} 300v-${brush.between(8, 30) + Math.round(28 * Math.sin(at / 3) ** 2)}`,
  )
  return svg(
    300,
    300,
    `${gradient('wall', [dark, middle])}${glow('light', light)}<path fill="url(#wall)" d="M0 0h300v300H0z"/><circle cx="${x}" cy="${y}" r="190" fill="url(#light)"/>
<g fill="none" stroke="#fff" stroke-width="2">${rings}</g><circle cx="${x}" cy="${y}" r="46" fill="${dark}" opacity=".45"/>
<g transform="translate(${x - 29} ${y - 29}) scale(2.4)">${emblem}</g><path stroke="${light}" stroke-width="6" stroke-linecap="round" opacity=".85" d="${bars}"/>`,
    2,
  )
}
