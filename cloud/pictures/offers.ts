import { FIRST_OFFERS } from '../money/packages'
import { sayIn } from '../texts'
import { glow, times } from './paint'
import { gradient, svg } from './svg'

type Price = keyof typeof FIRST_OFFERS

const PRICES = [1, 6] as const

const write = (x: number, y: number, size: number, colour: string, text: string, weight = 600) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" fill="${colour}">${text}</text>`

const gem = (x: number, y: number, size: number) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path fill="url(#gem)" d="M-20-16h40l16 18L0 34-36 2z"/><path fill="#fff" opacity=".5" d="M-20-16H0L-12 2h-24zM0 34L12 2h24z"/></g>`

const button = (x: number, y: number, width: number, height: number) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${height / 2}" fill="url(#buy)"/>`

/** The card, with its head; `bottom` is where it ends. */
const card = (bottom: number, title: string) =>
  `${gradient('card', ['#fff4e2', '#ffe3c2'])}${gradient('gem', ['#9be7ff', '#3f8dff'])}${gradient('buy', ['#ff9b3d', '#ff5a1f'])}${glow('light', '#fff')}
<rect x="42" y="38" width="291" height="${bottom - 38}" rx="28" fill="url(#card)"/><path fill="#ff7300" d="M42 96V66q0-28 28-28h235q28 0 28 28v30q-146 34-291 0z"/>${write(187.5, 82, 26, '#fff', title, 800)}`

/** One price, under the tabs of both. */
function drawTab(price: Price, height: number, say: (text: string) => string): string {
  const tabs = PRICES.map((one, at) => {
    const chosen = `<rect x="${63 + at * 127.5}" y="132" width="121.5" height="30" rx="15" fill="#ff7300"/>`
    return (one === price ? chosen : '') + write(124 + at * 127, 153, 15, one === price ? '#fff' : '#a5714e', `¥${one}`)
  })
  const lights = times(5, (at) => `<circle cx="${100 + at * 44}" cy="${190 + (at % 2) * 16}" r="3" fill="#ff9b3d"/>`)
  return `${card(height - 26, say('首充好礼'))}<rect x="60" y="129" width="255" height="36" rx="18" fill="#fff"/>${tabs.join('')}
<circle cx="187" cy="248" r="90" fill="url(#light)"/>${gem(187, 232, 1.6)}${gem(120, 258, 0.7)}${gem(256, 254, 0.8)}${lights}
${write(187.5, 324, 28, '#c2410c', `${FIRST_OFFERS[price]} ${say('钻石')}`, 800)}${write(187.5, 350, 13, '#9a6a4a', say('每个账号仅一次'), 400)}
${button(87, height - 52, 201, 52)}${write(187.5, height - 20, 18, '#fff', `¥${price} ${say('立即拥有')}`)}`
}

/** Both prices side by side, and room below them for who is to be paid. */
function drawBoth(say: (text: string) => string): string {
  const offers = PRICES.map((price, at) => {
    const x = 117 + at * 141
    return `<rect x="${x - 60}" y="146" width="120" height="246" rx="20" fill="#fff" opacity=".75"/><circle cx="${x}" cy="222" r="52" fill="url(#light)"/>
${price === 1 ? gem(x, 214, 1) : gem(x - 18, 222, 0.8) + gem(x + 18, 222, 0.8) + gem(x, 200, 1)}
${write(x, 300, 34, '#c2410c', String(FIRST_OFFERS[price]), 800)}${write(x, 324, 14, '#c2410c', say('钻石'))}
${write(x, 362, 13, '#9a6a4a', `<tspan text-decoration="line-through">¥${FIRST_OFFERS[price] / 10}</tspan>`, 400)}
${button(x - 57, 416, 114, 40)}${write(x, 442, 16, '#fff', `¥${price} ${say('抢购')}`)}`
  })
  return card(504, say('首充好礼')) + write(187.5, 132, 13, '#9a6a4a', say('每个账号仅一次'), 400) + offers.join('')
}

/**
 * "6-en" or "6-en-short": the offer for a first top-up, at this price or "both". The app lays its tabs, payers and buttons over the
 * places drawn here.
 */
export function paintOffer(name: string): string | null {
  const [what, language = '', size] = name.split('-')
  const say = (text: string) => sayIn(language, text)
  const price = PRICES.find((one) => String(one) === what)
  if (!price && what !== 'both') return null
  const height = !price ? 504 : size === 'short' ? 438 : 468
  return svg(
    375,
    height,
    `<g text-anchor="middle" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif">${price ? drawTab(price, height, say) : drawBoth(say)}</g>`,
    2,
  )
}
