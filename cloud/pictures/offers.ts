/*
 * Draws the offers for a first top-up as one SVG picture, from a name that holds price, language
 * and size. The name is taken apart first, then one of two functions draws either a single price
 * or both, with texts translated through the function handed to it. Both begin with the card,
 * which also defines the gradients that gems, buttons and glows refer to by id; without it those
 * would have no fill.
 */
import { FIRST_OFFERS } from '../money/packages'
import { type CloudText, trIn } from '../texts'
import { figures, lettering } from './lettering'
import { around, glow, gradient, spark, svg } from './svg'

/**
 * "6-en" or "6-en-short": the offer for a first top-up, at this price or "both". The app lays its own tabs and buttons
 * over those drawn here.
 */
export function paintOffer(name: string): string | null {
  const [what, language = '', size] = name.split('-')
  const tr: Translate = (text) => trIn(language, text)
  // Compared as text, so '6' is found but '06' is not. The checks for a missing price below rely
  // on 0 not being in the list.
  const price = PRICES.find((one) => String(one) === what)
  if (!price && what !== 'both') return null
  // The size matters for a single price only, and anything but 'short' gives the full height. The
  // card ends 26 above the bottom and the button is 52 high, so its middle lies on the card's
  // edge: at 468 the button spans 416 to 468 and the card ends at 442.
  const height = !price ? 504 : size === 'short' ? 438 : 468
  return svg(
    375,
    height,
    `<g text-anchor="middle">${lettering(price ? drawTab(price, height, tr) : drawBoth(tr))}</g>`,
    2,
  )
}

type Translate = (text: CloudText) => string
type Price = keyof typeof FIRST_OFFERS

/**
 * The order decides the places from left to right. The layouts have room for two: a third column
 * would be centred on 117 + 2 * 141 = 399, outside the width of 375.
 */
const PRICES = [1, 6] as const

/**
 * The text goes in as markup, so that callers can pass the tspan made by figures. With the anchor
 * set on the outer group, x is the middle of the text.
 */
const write = (x: number, y: number, size: number, colour: string, text: string, weight = 600) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" fill="${colour}">${text}</text>`

const shade = (x: number, y: number, width: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${width / 5}" fill="#c2410c" opacity=".16"/>`

/** Its facets catch the light from the upper left. */
const gem = (x: number, y: number, size: number) =>
  `${shade(x, y + 42 * size, 26 * size)}<g transform="translate(${x} ${y}) scale(${size})"><path fill="url(#gem)" stroke="url(#gem)" stroke-width="5" stroke-linejoin="round" d="M-20-16h40l16 18L0 34-36 2z"/>
<path fill="#fff" opacity=".75" d="M-20-16H6L-12 2h-24z"/><path fill="#fff" opacity=".35" d="M6-16h14l16 18H12L-12 2z"/><path fill="#fff" opacity=".28" d="M-12 2h24L0 34z"/><path fill="#1746b8" opacity=".28" d="M12 2h24L0 34z"/></g>`

const button = (x: number, y: number, width: number, height: number) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${height / 2}" fill="url(#buy)"/>`

const rays = (x: number, y: number) =>
  `<g fill="#fff" opacity=".5">${around(x, y, [0, 45, 90, 135, 180, 225, 270, 315], () => `<path d="M${x - 9} ${y - 68}h18L${x} ${y}z"/>`)}</g>`

const sparks = (places: readonly (readonly [x: number, y: number, size: number])[]) =>
  places.map(([x, y, size]) => spark(x, y, size, '#ff9b3d')).join('')

/** The card, with its head; `bottom` is where it ends. */
const card = (bottom: number, title: string) =>
  `${gradient('card', ['#fff8ec', '#ffdfba'])}${gradient('head', ['#ffa64d', '#ff6a00'])}${gradient('gem', ['#8fe3ff', '#3b7bff'])}${gradient('buy', ['#ff9b3d', '#ff4f1f'])}${glow('light', '#fff')}
<rect x="42" y="38" width="291" height="${bottom - 38}" rx="28" fill="url(#card)"/><path fill="#c2410c" opacity=".14" d="M42 96v7q146 34 291 0v-7z"/><path fill="url(#head)" d="M42 96V66q0-28 28-28h235q28 0 28 28v30q-146 34-291 0z"/>
${[66, 309].map((x) => spark(x, 74, 8, '#ffe3b0')).join('')}${write(187.5, 82, 26, '#fff', title, 700)}`

/** One price, under the tabs of both. */
function drawTab(price: Price, height: number, tr: Translate): string {
  const tabs = PRICES.map((one, at) => {
    // The pills start at 63 and 190.5 and end at 184.5 and 312, which leaves a margin of 3 at both
    // ends of the white strip from 60 to 315.
    const chosen = `<rect x="${63 + at * 127.5}" y="132" width="121.5" height="30" rx="15" fill="#ff7300"/>`
    return (
      (one === price ? chosen : '') +
      write(124 + at * 127, 153, 15, one === price ? '#fff' : '#a5714e', figures(`¥${one}`))
    )
  })
  return `${card(height - 26, tr('首充好礼'))}<rect x="60" y="129" width="255" height="36" rx="18" fill="#fff"/>${tabs.join('')}
<circle cx="187" cy="240" r="92" fill="url(#light)"/>${rays(187, 240)}${gem(120, 258, 0.7)}${gem(256, 254, 0.8)}${gem(187, 226, 1.5)}${sparks(
    [
      [96, 206, 9],
      [276, 200, 11],
      [134, 186, 5],
      [240, 182, 6],
    ],
  )}
${write(187.5, 324, 28, '#c2410c', `${figures(FIRST_OFFERS[price])} ${tr('钻石')}`, 700)}${write(187.5, 350, 13, '#9a6a4a', tr('每个账号仅一次'), 400)}
${button(87, height - 52, 201, 52)}${write(187.5, height - 20, 18, '#fff', `${figures(`¥${price}`)} ${tr('立即拥有')}`)}`
}

/** Both prices side by side, with free space below for the ways to pay. */
function drawBoth(tr: Translate): string {
  const offers = PRICES.map((price, at) => {
    const x = 117 + at * 141
    // The price crossed out is a tenth of the number of diamonds: 60 diamonds would show ¥6. In
    // the group of three gems the upper one comes last, to lie in front of the others.
    return `<rect x="${x - 60}" y="146" width="120" height="246" rx="20" fill="#fff" opacity=".75"/><circle cx="${x}" cy="222" r="52" fill="url(#light)"/>
${price === 1 ? gem(x, 214, 1) : gem(x - 18, 222, 0.8) + gem(x + 18, 222, 0.8) + gem(x, 200, 1)}
${write(x, 300, 34, '#c2410c', figures(FIRST_OFFERS[price]), 700)}${write(x, 324, 14, '#c2410c', tr('钻石'))}
${write(x, 362, 13, '#9a6a4a', `<tspan text-decoration="line-through">${figures(`¥${FIRST_OFFERS[price] / 10}`)}</tspan>`, 400)}
${button(x - 57, 416, 114, 40)}${write(x, 442, 16, '#fff', `${figures(`¥${price}`)} ${tr('抢购')}`)}`
  })
  return card(504, tr('首充好礼')) + write(187.5, 132, 13, '#9a6a4a', tr('每个账号仅一次'), 400) + offers.join('')
}
