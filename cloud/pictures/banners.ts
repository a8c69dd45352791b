/*
 * Paints the banner of an activity as an SVG of 335 by 80: ground, waves, glow, rings and lights,
 * then the emblem's tile and the words. The part of the name before the hyphen picks the activity
 * and its look; the part after it affects only the words.
 */
import { banners } from '../pages/activities'
import { trIn } from '../texts'
import { Brush } from './Brush'
import { drawEmblem } from './emblems'
import { lettering } from './lettering'
import { glow, gradient, spark, svg, times } from './svg'

/** "sing-en": the banner of an activity, with its words in a language. */
export function paintBanner(name: string): string | null {
  const [what = '', language = ''] = name.split('-')
  if (!Object.hasOwn(banners, what)) return null
  const { emblem, title, call } = banners[what]!
  // Seeded without the language, so the lights sit in the same places in every translation.
  const brush = new Brush(what)
  // Goes by the activity's place in banners, so one added in the middle shifts the colours of
  // those after it.
  const ground = GROUNDS[Object.keys(banners).indexOf(what) % GROUNDS.length]!
  const lights = times(4, () => spark(brush.between(205, 325), brush.between(10, 70), brush.between(3, 6), '#fff'))
  // For at = 0, 1, 2 the radii are 44, 64, 84 and the opacity falls from 0.3 to 0.14.
  const rings = times(3, (at) => `<circle cx="286" cy="40" r="${44 + at * 20}" opacity="${0.3 - at * 0.08}"/>`)
  return svg(
    335,
    80,
    `${gradient('ground', ground, 0)}${gradient('tile', ['#ffffff66', '#ffffff1f'])}${glow('light', '#fff', 0.45)}<path fill="url(#ground)" d="M0 0h335v80H0z"/>
<path fill="#fff" opacity=".1" d="M0 62q84-24 168 0t167-6v24H0z"/><path fill="#fff" opacity=".08" d="M0 72q84 14 168-4t167 2v10H0z"/>
<circle cx="286" cy="40" r="76" fill="url(#light)"/><g fill="none" stroke="#fff">${rings}</g>${lights}
<g transform="rotate(10 286 40)"><rect x="258" y="15" width="56" height="56" rx="17" opacity=".18"/><rect x="258" y="12" width="56" height="56" rx="17" fill="url(#tile)" stroke="#fff" stroke-opacity=".7" stroke-width="1.500"/><g transform="translate(267 21) scale(1.583)">${drawEmblem(emblem, '#fff')}</g></g>
${lettering(`<g fill="#fff"><text x="18" y="38" font-size="20" font-weight="700">${trIn(language, title)}</text><text x="18" y="60" font-size="12.5" opacity=".85">${trIn(language, call)}</text></g>`)}`,
    2,
  )
}

const GROUNDS = [
  ['#5b2bd9', '#d53a9d'],
  ['#0f5fc4', '#24b5a6'],
  ['#c2334f', '#ff8a3d'],
] as const
