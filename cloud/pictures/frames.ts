/*
 * Builds the photo frames once, when the module loads, and hands the finished SVG out by id. Each
 * drawing starts with a gradient named a, which its ring and other parts refer to as url(#a); the
 * name can repeat because every frame is an SVG of its own. Ornaments along the ring are drawn at
 * the top, near y = 13, and around places copies of them about the centre at the given angles.
 */
import type { CloudText } from '../texts'
import { around, gradient, spark, svg } from './svg'

// A frame is drawn 1.3 times as large as the face: of 130 across, the face takes the inner 100.
const C = 65
/**
 * By default the stroke covers radii 48.5 to 53.5, so it overlaps the rim of the face, which ends
 * at 50, and leaves no gap.
 */
const ring = (paint: string, width = 5, radius = 51) =>
  `<circle cx="${C}" cy="${C}" r="${radius}" fill="none" stroke="${paint}" stroke-width="${width}"/>`

/**
 * Draws the petals about 0, 0, since the group has already moved that point to the flower's place;
 * five steps of 72 degrees close the circle.
 */
const flower = (y: number, size: number, petal: string, heart = '#FFE08A') =>
  `<g transform="translate(${C} ${y}) scale(${size})">${around(0, 0, [0, 72, 144, 216, 288], () => `<ellipse cy="-5" rx="3.6" ry="5" fill="${petal}"/>`)}<circle r="2.8" fill="${heart}"/></g>`

/**
 * Turns the ear 31 degrees about the frame's centre, then a side of -1 mirrors it to the left
 * half. It paints with url(#a), so the frame must define that gradient.
 */
const ear = (side: 1 | -1) =>
  `<g transform="translate(${C} 0) scale(${side} 1) rotate(31 0 ${C})"><path d="M-15 17C-13 5-5-3 0-3S13 5 15 17z" fill="url(#a)"/><path d="M-7 15C-6 9-3 4 0 4s6 5 7 11z" fill="#FFB8D2"/></g>`

const frame = (name: CloudText, drawing: string) => ({ name, picture: svg(130, 130, drawing) })

/** Frames around somebody’s photo, by id. */
export const frames: Readonly<Record<number, ReturnType<typeof frame>>> = {
  1: frame(
    '星河',
    gradient('a', ['#8FD3FF', '#7C5CFF', '#FF8AD8'], 45) +
      ring('url(#a)') +
      ring('#fff6', 1, 54.5) +
      around(C, C, [28, 47, 205, 228, 246], (at) => spark(C, 12, [9, 4.5, 5, 8, 4][at]!, '#FFF3C4')) +
      `<path d="M101 101a9 9 0 1 0 8-13 7.5 7.5 0 0 1-8 13z" fill="#FFE08A"/>`,
  ),
  2: frame(
    '橘子汽水',
    gradient('a', ['#FFD27A', '#FF8A1F', '#FF5A2C']) +
      ring('url(#a)', 6) +
      around(
        C,
        C,
        [62, 74, 83, 290],
        (at) => `<circle cx="${C}" cy="13" r="${[3, 2, 1.4, 2.4][at]}" fill="#FFE3B8"/>`,
      ) +
      `<g transform="translate(102 104)"><circle r="15" fill="#FF8A1F"/><circle r="12.6" fill="#FFE9C9"/>${around(0, 0, [0, 60, 120, 180, 240, 300], () => '<path d="M0-1.6L4.4-9.6a11 11 0 0 0-8.8 0z" fill="#FFA63D"/>')}</g>` +
      '<path d="M88 92q-4-10 6-13 5 8-6 13z" fill="#7BC86C"/>',
  ),
  3: frame(
    '花信风',
    gradient('a', ['#FFC9DD', '#FF6FAD']) +
      ring('url(#a)', 4) +
      around(C, C, [128, 176, 240, 262, 14], () => `<path d="M${C} 14q9-9 17-4-5 9-17 4z" fill="#8FD19E"/>`) +
      around(C, C, [118, 142, 164, 228, 250], (at) =>
        flower(13, [0.9, 1.35, 0.8, 1.15, 0.75][at]!, ['#FF9CC6', '#FFD3E4', '#FF7DB2'][at % 3]!),
      ),
  ),
  4: frame(
    '小猫耳朵',
    gradient('a', ['#6B5B95', '#3E3566']) +
      ear(1) +
      ear(-1) +
      ring('url(#a)', 6) +
      `<g fill="#FFB8D2" transform="translate(${C} 117)"><ellipse cy="2" rx="6.5" ry="5"/><circle cx="-7.5" cy="-4" r="2.6"/><circle cx="-2.6" cy="-7" r="2.6"/><circle cx="2.6" cy="-7" r="2.6"/><circle cx="7.5" cy="-4" r="2.6"/></g>`,
  ),
  5: frame(
    '加冕',
    gradient('a', ['#FFF0B8', '#FFB02E', '#C96A00']) +
      ring('url(#a)', 6) +
      ring('#8A4B00', 1, 47.5) +
      '<path d="M42 20l-5-17 14 8L65-2l14 13 14-8-5 17q-23-7-46 0z" fill="url(#a)" stroke="#8A4B00" stroke-linejoin="round"/>' +
      '<circle cx="65" cy="11" r="3" fill="#FF5A7A"/><circle cx="51" cy="14" r="1.8" fill="#7CE0FF"/><circle cx="79" cy="14" r="1.8" fill="#7CE0FF"/>' +
      around(C, C, [150, 165, 180, 195, 210], (at) =>
        spark(C, 14, [2.5, 3.5, 6, 3.5, 2.5][at]!, at === 2 ? '#FF5A7A' : '#FFF0B8'),
      ),
  ),
  6: frame(
    '极光',
    gradient('a', ['#7CFFCB', '#2EC5FF', '#7C5CFF'], 20) +
      ring('url(#a)', 4) +
      `<circle cx="${C}" cy="${C}" r="57" fill="none" stroke="url(#a)" stroke-width="3" stroke-linecap="round" stroke-dasharray="46 22 12 39.4"/>` +
      around(C, C, [40, 160, 280], () => spark(C, 8, 6, '#E8FFF6')),
  ),
}

/**
 * An id that is no number becomes NaN, finds no frame and gives null.
 */
export const paintFrame = (id: string) => frames[Number(id)]?.picture ?? null
