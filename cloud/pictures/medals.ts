/*
 * Holds the medals shown beside names as finished SVG pictures, and finds one by its id. The
 * pictures are put together once, when the module loads, so a request is only a lookup. The
 * numbered ones share a frame and carry a name; the one for streamers has a shape of its own and
 * no name here.
 */
import type { CloudText } from '../texts'
import { around, gradient, spark, svg } from './svg'

/** A medal beside somebody’s name: a round emblem over two ends of a ribbon. */
const medal = (name: CloudText, light: string, dark: string, emblem: string) => ({
  name,
  picture: svg(
    40,
    40,
    `${gradient('a', [light, dark])}<path d="M11 24L7 39l7-3 4 3 3-12zM29 24l4 15-7-3-4 3-3-12z" fill="${dark}"/>
<circle cx="20" cy="17" r="16" fill="url(#a)"/><circle cx="20" cy="17" r="13" fill="none" stroke="#fff" stroke-opacity=".5"/>
${emblem}`,
  ),
})

/** By id. */
export const medals: Readonly<Record<number, ReturnType<typeof medal>>> = {
  1: medal(
    '早鸟',
    '#8FE3FF',
    '#2C8DFF',
    '<path d="M10 19q6 8 13 2 3-3 2-7l5-2-5-2q-3-4-7-1-3 3-2 6-3 3-6 4z" fill="#fff"/><circle cx="22" cy="12" r="1" fill="#2C8DFF"/>',
  ),
  2: medal(
    '麦霸',
    '#FFB3D4',
    '#FF4F93',
    '<rect x="16" y="7" width="8" height="12" rx="4" fill="#fff"/><path d="M13 16a7 7 0 0 0 14 0M20 23v4" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round"/>',
  ),
  3: medal('守护星', '#FFE9A0', '#FF9E1B', spark(20, 17, 11, '#fff')),
  4: medal(
    '幸运草',
    '#B8F2B0',
    '#2EB872',
    around(20, 17, [45, 135, 225, 315], () => '<path d="M20 17C13 13 14 6 20 9c6-3 7 4 0 8z" fill="#fff"/>'),
  ),
}

/** For professional streamers. */
const anchorMedal = svg(
  46,
  20,
  `${gradient('a', ['#C9A6FF', '#7C3CFF'])}<rect y="1" width="46" height="18" rx="9" fill="url(#a)"/>
<rect x="9" y="4" width="4" height="7" rx="2" fill="#fff"/><path d="M7 9a4 4 0 0 0 8 0M11 13v3" fill="none" stroke="#fff" stroke-linecap="round"/>
<path d="M21 7v6M25 5v10M29 8v4M33 4v12M37 7v6" stroke="#fff" stroke-width="2" stroke-linecap="round"/>`,
)

/**
 * The word is tested first, as Number('anchor') is NaN and would find nothing. An id without a
 * medal, such as '9' or 'x', gives undefined, which the optional chaining and ?? turn into null.
 */
export const paintMedal = (id: string) => (id === 'anchor' ? anchorMedal : (medals[Number(id)]?.picture ?? null))
