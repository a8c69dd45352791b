import { glow, times } from './paint'
import { gradient, svg } from './svg'

const OFFERS: Record<string, { diamonds: number; tab: number }> = {
  1: { diamonds: 60, tab: 0 },
  6: { diamonds: 360, tab: 1 },
}

const write = (x: number, y: number, size: number, colour: string, text: string, weight = 600) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" fill="${colour}">${text}</text>`

const GEM = 'M-20-16h40l16 18L0 34-36 2z'

/** The first top-up for 1 or 6 yuan. The app lays its tabs, payers and button over the places drawn here. */
export function paintOffer(price: string): string | null {
  const offer = Object.hasOwn(OFFERS, price) && OFFERS[price]
  if (!offer) return null
  const tabs = ['1元', '6元'].map((label, at) => {
    const isOn = at === offer.tab
    const chosen = isOn ? `<rect x="${63 + at * 127.5}" y="132" width="121.5" height="30" rx="15" fill="#ff7300"/>` : ''
    return chosen + write(124 + at * 127, 153, 15, isOn ? '#fff' : '#b98a6a', label)
  })
  const gem = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y}) scale(${size})"><path fill="url(#gem)" d="${GEM}"/><path fill="#fff" opacity=".5" d="M-20-16H0L-12 2h-24zM0 34L12 2h24z"/></g>`
  return svg(
    375,
    468,
    `${gradient('card', ['#fff4e2', '#ffd9b0'])}${gradient('gem', ['#9be7ff', '#3f8dff'])}${gradient('buy', ['#ff9b3d', '#ff5a1f'])}${glow('light', '#fff')}
<rect x="42" y="38" width="291" height="404" rx="28" fill="url(#card)"/><path fill="#ff7300" d="M42 96V66q0-28 28-28h235q28 0 28 28v30q-146 34-291 0z"/>
<g text-anchor="middle" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif">${write(187.5, 82, 28, '#fff', '首充好礼', 800)}
<rect x="60" y="129" width="255" height="36" rx="18" fill="#fff"/>${tabs.join('')}
<circle cx="187" cy="248" r="100" fill="url(#light)"/>${gem(187, 232, 1.7)}${gem(116, 262, 0.7)}${gem(260, 258, 0.8)}
${times(5, (at) => `<circle cx="${100 + at * 44}" cy="${190 + (at % 2) * 16}" r="3" fill="#ff9b3d"/>`)}
${write(187.5, 332, 30, '#c2410c', `${offer.diamonds} 钻石`, 800)}${write(187.5, 358, 13, '#b98a6a', '每个账号仅一次', 400)}
<rect x="87" y="416" width="201" height="52" rx="26" fill="url(#buy)"/>${write(187.5, 448, 18, '#fff', `${price}元 立即拥有`)}</g>`,
    2,
  )
}
