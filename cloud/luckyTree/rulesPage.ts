/*
 * Serves the page with the rules of the lucky tree. Odds, luck prizes and the weekly prize come
 * from the same tables that the draws use, so a change there shows here as well. The page is put
 * together for each request, so the top prize follows the day.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { goldApple, luckyChest } from '../gifts/giftCatalogue'
import { webPage } from '../pages/webPage'
import { withHost } from '../server/addresses'
import { tr } from '../texts'
import { ALL_SHARES, contentsOf, LUCK_TOTAL, luckPrizes, mainPrizeOf, type Odds, poolWith, weeklyPrize } from './prizes'

/**
 * Two decimals at most, and `Number` drops zeros at the end: a share of 8 gives 0.08%, 180 gives
 * 1.8%, 3000 gives 30%.
 */
const percent = (share: number) => `${Number(((share / ALL_SHARES) * 100).toFixed(2))}%`

/** What falls, and how often. */
const chances = (odds: Odds, url: string) =>
  html`<div class="card badges">${odds.map(
    ([gift, share]) =>
      html`<img src="${withHost(gift.icon, url)}" alt=""><span>${gift.name}　<b>${percent(share)}</b></span>`,
  )}</div>`

const counted = ({ gift, num }: { gift: { name: string }; num: number }) => `${gift.name} ×${num}`

/** How the lucky tree is played, with the odds that hold today. */
export function serveTreeRules(site: Hono) {
  site.get('/luckytree/rule', (c) =>
    webPage(
      c,
      '幸运树玩法',
      html`<p class="quiet">${tr('每包肥料施一次肥，每次都会掉下一份礼物，自动放进背包。')}</p>
<h2>${tr('掉落概率')}</h2><p>${tr('最大的一份每天换一次。今天是：')}</p>${chances(poolWith(mainPrizeOf()), c.req.url)}
<h2>${tr('幸运值')}</h2><p>${tr('每施肥一次，幸运值加 1。第一次十连和第一次百连，幸运值翻倍。')}</p>
<p>${luckPrizes.map((prize) => html`<b>${prize.at}</b>　${counted(prize)}<br>`)}</p>
<p>${tr('到达终点后，从零重新开始。终点是：')}<b>${LUCK_TOTAL}</b></p>
<h2>${tr('每周礼物')}</h2><p>${tr('一周内的施肥次数达到以后，自动获得，每周一次。从周一算起。')}</p><p><b>${weeklyPrize.at}</b>　${counted(weeklyPrize)}</p>
<h2>${tr('水晶')}</h2><p>${tr('每次十连得到 1 颗水晶，百连得到 10 颗，可以在幸运商店兑换。')}</p>
${[goldApple, luckyChest].map((box) => html`<h2>${box.name}</h2>${chances(contentsOf(box.id), c.req.url)}`)}
<h2>${tr('理性参与')}</h2><p>${tr('掉落的礼物只能在 Lumiq 里送给别人，不能兑换现金。未成年人不能参与。')}</p>`,
    ),
  )
}
