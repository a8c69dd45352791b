import { banners } from '../pages/activities'
import { sayIn } from '../texts'
import { drawEmblem } from './emblems'
import { Brush, glow, times } from './paint'
import { gradient, svg } from './svg'

const GROUNDS = [
  ['#5b2bd9', '#d53a9d'],
  ['#0f5fc4', '#24b5a6'],
  ['#c2334f', '#ff8a3d'],
] as const

/** "sing-en": what an activity is called, and what it calls to, in a language. */
export function paintBanner(name: string): string | null {
  const [what = '', language = ''] = name.split('-')
  if (!Object.hasOwn(banners, what)) return null
  const { emblem, title, call } = banners[what]!
  const brush = new Brush(what)
  const ground = GROUNDS[Object.keys(banners).indexOf(what) % GROUNDS.length]!
  const lights = times(
    9,
    () =>
      `<circle cx="${brush.between(215, 335)}" cy="${brush.between(0, 80)}" r="${brush.between(1, 3)}" opacity=".6"/>`,
  )
  return svg(
    335,
    80,
    `${gradient('ground', ground, 0)}${glow('light', '#fff', 0.35)}<path fill="url(#ground)" d="M0 0h335v80H0z"/>
<circle cx="286" cy="40" r="70" fill="url(#light)"/><g fill="#fff">${lights}</g>
<g transform="rotate(12 286 40) translate(259 13) scale(2.25)">${drawEmblem(emblem, '#fff')}</g>
<g fill="#fff" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif"><text x="18" y="38" font-size="20" font-weight="700">${sayIn(language, title)}</text><text x="18" y="60" font-size="12.5" opacity=".85">${sayIn(language, call)}</text></g>`,
    2,
  )
}
