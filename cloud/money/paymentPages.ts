/*
 * Serves the page on which an order is paid, and turns its buttons into payment reports. The
 * page's script posts `now`, `late` or `end` to a path below its own, while failing and cancelling
 * are settled in the browser without a request. Paying first claims the first top-up offer for the
 * order, then reports the payment at once or through a planned deed. A report delivers WeChat and
 * Alipay orders directly, but for a store order it only notes a purchase that the app has to
 * confirm. The result goes to the surrounding app as a message, or can be asked for at `/result`.
 */
import type { Context } from 'hono'
import { html, raw } from 'hono/html'
import { countIn } from '../../src/core/translations/counted'
import { later } from '../residents/later'
import type { CloudModule } from '../server/http'
import { askedLanguage, type CloudText, tr } from '../texts'
import type { World } from '../World'
import { noteStorePurchase } from './appStore'
import { deliver, isOutdated, type Order, takeOffer } from './orders'
import { PaymentChannel } from './packages'

// The pages of the payment services: WeChat, Alipay and an app store. No money moves here: the person chooses how a
// payment ends.

declare module '../residents/later' {
  // The value is just the order's number, so a late report reads the order as it stands when the
  // delay is over.
  interface Deeds {
    /** A slow payment service reports that an order was paid. */
    reportPayment: string
  }
}

/**
 * The page's button promises ten seconds in words, so its text has to change with this.
 */
const LATE_MS = 10_000
/** The status for an offer that was used elsewhere while this page was open. */
const OVER = 410

/** App stores report a payment to the app, which tells the server. The others tell the server themselves. */
const reportPayment = (world: World, number: string) => {
  // The order stays unpaid here. `deliver` runs once the app has sent the purchase's id to the
  // finish route.
  if (world.orders.get(number)?.payer === PaymentChannel.store) return noteStorePurchase(world, number)
  // Twice, as real ones do.
  deliver(world, number)
  // Finds `paidAt` set by the first call and returns without delivering.
  deliver(world, number)
}

/**
 * Inserted with `raw`, since `html` would escape the quotes around the font names. `--brand` is
 * set on the body, from the colour of the payment channel.
 */
const LOOK = `
  * { box-sizing: border-box; }
  body { display: flex; flex-direction: column; align-items: center; min-height: 100dvh; margin: 0; padding: 72px 24px 32px;
    background: #fff; color: #1a1a1f; text-align: center; font: 0.9375rem/1.5 "PingFang SC", "Noto Sans CJK SC", "Microsoft YaHei", system-ui, sans-serif; }
  /* Chinese fonts set apostrophes as wide as a character, and write some Japanese ones in another way. */
  body:lang(en) { font-family: system-ui, sans-serif; }
  body:lang(ja) { font-family: "Hiragino Sans", "Noto Sans CJK JP", "Noto Sans JP", "Yu Gothic", Meiryo, system-ui, sans-serif; }
  h1 { margin: 0; font-size: 1.0625rem; font-weight: 500; }
  p { margin: 8px 0; color: #85858f; }
  strong { margin: 20px 0 0; font-size: 2.75rem; line-height: 1.2; font-weight: 600; }
  nav { width: 100%; max-width: 327px; margin-top: auto; }
  button { width: 100%; height: 3rem; border: 0; border-radius: 12px; background: none; color: #5c5c66; font: inherit; touch-action: manipulation; }
  button:disabled { opacity: .5; }
  .pay { margin-bottom: 8px; background: var(--brand); color: #fff; font-size: 1.0625rem; font-weight: 500; }
  .row { display: flex; }`

// In a frame the app is told the result and shows it. In a tab of its own the page shows it itself.
const script = (texts: Record<string, string>) => `
const texts = ${JSON.stringify(texts)}
const isFramed = parent !== window
function end(code, words = code >= 0 ? texts.paid : texts.failed) {
  if (isFramed) return parent.postMessage({ payment: code, why: code === -1 ? texts.refused : '' }, location.origin)
  if (code === -2) return close()
  tell(words)
}
function tell(result) {
  say.textContent = result
  for (const button of document.querySelectorAll('button')) button.hidden = button.value !== '-2'
  leave.textContent = texts.back
}
for (const button of document.querySelectorAll('button')) button.onclick = async () => {
  const { value } = button
  if (value === '-1' || value === '-2') return end(Number(value))
  for (const one of document.querySelectorAll('button')) one.disabled = true
  const answer = await fetch(location.pathname + '/' + value, { method: 'POST' }).catch(() => null)
  for (const one of document.querySelectorAll('button')) one.disabled = false
  if (answer?.ok) end(value === 'late' ? 1 : 0, value === 'end' ? texts.ended : undefined)
  else if (answer?.status === ${OVER}) tell(texts.over)
  else say.textContent = texts.again
}`

/**
 * Keyed by an order's `payer`. `drawPage` expects an entry for each channel, so a new one needs
 * its line here or its page throws.
 */
const LOOKS: Readonly<Record<number, readonly [name: CloudText, colour: string]>> = {
  [PaymentChannel.weChat]: ['微信支付', '#07c160'],
  [PaymentChannel.alipay]: ['支付宝支付', '#1677ff'],
  [PaymentChannel.store]: ['应用商店', '#10101a'],
}

interface OrderState {
  /** It can't be paid any more. */
  isOver: boolean
  /** It is paid again each month until somebody ends that here. */
  renews: boolean
}

/**
 * Draws only what it is given: the route works out both flags, because they depend on the person
 * as well as on the order.
 */
function drawPage(c: Context, order: Readonly<Order>, { isOver, renews }: OrderState) {
  const [title, colour] = LOOKS[order.payer]!
  const name = tr(title)
  const texts = {
    paid: tr('支付成功，会自动到账'),
    failed: tr('支付失败，没有扣款'),
    refused: tr('银行没有同意，没有扣款'),
    over: tr('这个优惠已经用过了'),
    again: tr('没有连上，请再试一次'),
    back: tr('返回 Lumiq'),
    ended: tr('自动续费已关闭，已付的时间照常有效'),
  }
  // `renews` has to come before `paidAt`, as a renewing membership is already paid and would
  // otherwise show only the paid text. `isOver` can't be true together with either, since it
  // requires an unpaid order.
  const state = renews
    ? tr('每月自动续费，可以随时关闭')
    : isOver
      ? texts.over
      : order.paidAt
        ? texts.paid
        : tr('本机演示，不会真的扣款')
  // A closed page loses its paying buttons but keeps the one for leaving, with another label. The
  // button that ends a renewal depends on `renews` alone, so a paid order can still show it.
  const isClosed = isOver || order.paidAt !== null
  // Prices are in hundredths, so 2500 is shown as 25.00. The header lets only pages of the same
  // origin frame this one, which is also where the script sends its result. `no-store` makes a
  // reopened page show the order's present state.
  return c.html(
    html`<!doctype html>
<html lang="${askedLanguage()}"><meta charset="utf-8"><meta name="viewport" content="width=device-width, viewport-fit=cover">
<title>${name}</title><style>${raw(LOOK)}</style>
<body style="--brand: ${colour}">
<h1>${name}</h1><strong>${order.currencyMark}${(order.price / 100).toFixed(2)}</strong>
<p>Lumiq · ${order.months ? `VIP ${order.months} ${countIn(askedLanguage(), '个月', order.months)}` : `${order.diamonds} ${tr('钻石')}`}</p><p id="say" role="status">${state}</p>
<nav>${renews ? html`<button class="pay" value="end">${tr('关闭自动续费')}</button>` : ''}${
      isClosed
        ? ''
        : html`<button class="pay" value="now">${tr('立即支付')}</button>
<div class="row"><button value="late">${tr('十秒后到账')}</button><button value="-1">${tr('支付失败')}</button></div>`
    }<button id="leave" value="-2">${isClosed ? texts.back : tr('取消支付')}</button></nav>
<script type="module">${raw(script(texts))}</script></body></html>`,
    200,
    { 'Content-Security-Policy': "frame-ancestors 'self'", 'Cache-Control': 'no-store' },
  )
}

/**
 * The key in `deeds` must be the name that is given to `later` below.
 */
export const paymentPages: CloudModule = {
  deeds: { reportPayment },

  serveSite(site, world) {
    site.get('/outside/payer/:number', (c) => {
      const order = world.orders.get(c.req.param('number'))
      if (!order) return c.notFound()
      // All three are needed: the order was for a renewing membership, it was paid, and the person
      // has not ended the renewal since. After that the page falls back to the paid text.
      const renews = order.renews && order.paidAt !== null && !!world.people.get(order.person)!.renewsVip
      return drawPage(c, order, { isOver: isOutdated(world, c.req.param('number'), order), renews })
    })
    // For who has left the page without a result: 0 is paid, 1 is on its way, -2 is not paid.
    site.get('/outside/payer/:number/result', (c) => {
      const number = c.req.param('number')
      const order = world.orders.get(number)
      if (!order) return c.notFound()
      // A store purchase counts as paid before the app has confirmed it, while `paidAt` is still
      // null. `isPaidLate` stays set after delivery, so it must be asked last: a late order gives
      // 1 first and 0 once reported.
      return c.json(order.paidAt || world.storePurchases.has(number) ? 0 : order.isPaidLate ? 1 : -2)
    })
    site.post('/outside/payer/:number/end', (c) => {
      const order = world.orders.get(c.req.param('number'))
      // Covers an unknown number as well as an order that doesn't renew.
      if (!order?.renews) return c.notFound()
      // The renewal belongs to the person, not to the order, so the page of an earlier renewing
      // order ends it too. `vipUntil` is left alone.
      world.step(() => void world.people.change(order.person, { renewsVip: false }))
      return c.body(null, 204)
    })
    site.post('/outside/payer/:number/:when{now|late}', (c) => {
      const { number, when } = c.req.param()
      const order = world.orders.get(number)
      if (!order) return c.notFound()
      // Claims the offer before any report, because late and store payments set `paidAt` only
      // later. Without it, two pages open at once could both use the first top-up. Orders without
      // that offer pass unchanged.
      if (!world.step(() => takeOffer(world, number, order))) return c.body(null, OVER)
      if (when === 'now') reportPayment(world, number)
      else
        world.step(() => {
          // Set in the same step as the planned report, so that `/result` can answer 1 while the
          // report is pending.
          world.orders.change(number, { isPaidLate: true })
          later(world, LATE_MS, 'reportPayment', number)
        })
      return c.body(null, 204)
    })
  },
}
