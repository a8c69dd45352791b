import { gradient, star, svg } from './svg'

/** The badge of a band, by its first level. */
export function paintLevel(min: string): string | null {
  if (min === '0') return noLevelMedal
  const band = levelBands.find((one) => one.min === Number(min))
  return band ? levelMedal(band) : null
}

interface Band {
  min: number
  max: number
  light: string
  dark: string
  /** An SVG path around 0, some 16 wide. */
  emblem: string
}

/** Levels with the same badge. */
export const levelBands: readonly Band[] = [
  {
    min: 1,
    max: 10,
    light: '#A6E88F',
    dark: '#2E9E5B',
    emblem: 'M-1 8C-1 2-2 0-8-1-7-7-1-7 0-2 1-8 7-8 8-3 3-2 1 1 1 8z',
  },
  { min: 11, max: 20, light: '#8FD9FF', dark: '#2477D9', emblem: 'M0-8C4-3 6 0 6 3A6 6 0 0 1-6 3C-6 0-4-3 0-8z' },
  { min: 21, max: 30, light: '#C3AEFF', dark: '#6A3FE0', emblem: 'M2-8A8 8 0 1 0 8 4 7 7 0 0 1 2-8z' },
  { min: 31, max: 40, light: '#FFA8D0', dark: '#D92C7E', emblem: star(5, 3.6, 8) },
  { min: 41, max: 50, light: '#FFC98A', dark: '#E8590C', emblem: star(10, 5.5, 8) },
  {
    min: 51,
    max: 70,
    light: '#FF9A8A',
    dark: '#B8172E',
    emblem: 'M-1-8C0-3 6-2 6 3A6 5 0 0 1-6 3C-6 0-4-1-4-3-2-2-1-4-1-8z',
  },
  { min: 71, max: 99, light: '#FFE9A0', dark: '#B87400', emblem: 'M-8 6L-8-4-4-1 0-7 4-1 8-4 8 6z' },
]

const LV = 'M0 0v8h4M8 0l3 8 3-8'

/** The badge of a level, without the number: the app writes that at its end. */
const levelMedal = ({ light, dark, emblem }: Band) =>
  svg(
    65,
    22,
    `${gradient('a', [light, dark])}<rect x="8" y="3" width="56" height="16" rx="8" fill="url(#a)"/>
<path d="${LV}" transform="translate(26 7)" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>
<circle cx="11" cy="11" r="11" fill="${dark}"/><circle cx="11" cy="11" r="9.5" fill="url(#a)"/><path d="${emblem}" transform="translate(11 11) scale(.75)" fill="#fff"/>`,
    2,
  )

/** Before the first level there is no number. */
const noLevelMedal = svg(
  48,
  22,
  `<rect x="1" y="3" width="46" height="16" rx="8" fill="#5B566E"/><circle cx="11" cy="11" r="4" fill="none" stroke="#fff" stroke-width="2"/>
<path d="${LV}" transform="translate(23 7)" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>`,
  2,
)
