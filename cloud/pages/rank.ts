/*
 * Ranks people by what the gifts they received or gave cost in diamonds, for a web page and for
 * one face in the app's room configuration. `sumsOf` adds up one calendar day; `placesIn` joins
 * several days, sorts the totals and looks up the people. Sums of past days stay in `countedDays`
 * for each world, so later requests walk only through today's gifts and days not yet counted. The
 * page holds a list for each pair of board and span, and the style shows the one whose radio
 * buttons are checked.
 */
import type { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { giftById } from '../gifts/giftCatalogue'
import type { Person } from '../people/people'
import { smallFace } from '../server/addresses'
import { answer, type CloudModule } from '../server/http'
import { type CloudText, tr } from '../texts'
import type { World } from '../World'
import { webPage } from './webPage'

// The rank of who receives and who gives the most gifts. The app's button for it shows who led yesterday.

const BOARDS = [
  { id: 'to', name: '魅力榜' },
  { id: 'from', name: '贡献榜' },
] as const
/**
 * `days` includes today, so 7 means today and the six days before. The ids here and in `BOARDS`
 * also serve as ids of radio buttons and as classes of lists, and must differ from each other.
 */
const SPANS = [
  { id: 'week', name: '近 7 天', days: 7 },
  { id: 'month', name: '近 30 天', days: 30 },
] as const
const PLACES = 30

/**
 * The ids are also the names of fields in a given gift, so `gift[side]` is the number of the
 * person on that side.
 */
type Side = (typeof BOARDS)[number]['id']
type Place = [person: Readonly<Person>, diamonds: number]

type Sums = Readonly<Record<Side, Map<number, number>>>

/** Days that are over, by their beginning: their gifts are counted once. */
const countedDays = new WeakMap<World, Map<number, Sums>>()

/** The diamonds that each person's gifts of a day cost, by who received and by who gave them. */
function sumsOf(world: World, daysAgo: number): Sums {
  const now = new Date()
  // Goes by the calendar instead of subtracting 24 hours, because a day lasts 23 or 25 hours when
  // the clocks change. `Date` carries days below 1 into the month before: on 1 March, one day ago
  // is day 0, the last of February.
  const [from, to] = [daysAgo, daysAgo - 1].map((ago) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() - ago).getTime(),
  )
  if (!countedDays.has(world)) countedDays.set(world, new Map())
  const known = countedDays.get(world)!.get(from!)
  if (known) return known
  const sums = { to: new Map<number, number>(), from: new Map<number, number>() }
  for (const [, gift] of world.givenGifts.walk({ from: [from!, 0], to: [to!, 0] })) {
    for (const { id: side } of BOARDS) {
      // The price comes from the catalogue when the day is counted, not from the record, so gifts
      // that were once given must keep their entry there.
      const worth = giftById(gift.giftId)!.price * gift.count
      // Each gift counts on both sides: 3 pieces at 100 diamonds add 300 to the receiver in `to`
      // and 300 to the giver in `from`.
      sums[side].set(gift[side], (sums[side].get(gift[side]) ?? 0) + worth)
    }
  }
  // Today is left out, because more gifts may follow; once stored, its sums would no longer grow.
  if (daysAgo > 0) countedDays.get(world)!.set(from!, sums)
  return sums
}

/** Who received (`to`) or gave (`from`) the most on some days, by the price of their gifts. */
function placesIn(world: World, side: Side, days: readonly number[], most = PLACES): Place[] {
  // A map of its own, because those from `sumsOf` may be the stored ones, and adding to them would
  // falsify later answers.
  const sums = new Map<number, number>()
  for (const day of days) for (const [id, sum] of sumsOf(world, day)[side]) sums.set(id, (sums.get(id) ?? 0) + sum)
  const places: Place[] = []
  for (const [id, sum] of [...sums].sort((one, other) => other[1] - one[1])) {
    const person = world.people.get(id)
    // Whoever is no longer found is passed over without using up a place: with `most` at 1, the
    // result is the highest person who still exists.
    if (person) places.push([person, sum])
    if (places.length === most) break
  }
  return places
}

/**
 * Lists are hidden until the last rule matches. Its selectors are an array, which the template
 * turns into text joined by commas, just as CSS separates them; one is
 * `body:has(#to:checked):has(#week:checked) .to.week`. On the podium, the orders -3, -2 and -1 put
 * the second on the left, the first in the middle and the third on the right.
 */
const LOOK = `
  .choice { display: flex; gap: 20px; margin-top: 16px; }
  .choice label { padding: 10px 0; color: #94949f; font-size: 1rem; cursor: pointer; }
  .choice label:has(:checked) { color: #fff; font-weight: 600; }
  .choice.small { gap: 8px; margin-top: 4px; }
  .choice.small label { padding: 3px 14px; border-radius: 14px; background: #ffffff14; font-size: 0.8125rem; }
  .choice.small label:has(:checked) { background: #ff7300; }
  .choice input { position: absolute; opacity: 0; }
  .rank { display: none; flex-wrap: wrap; justify-content: center; margin: 24px 0 0; padding: 0; list-style: none; }
  .rank li { width: 100%; }
  .rank button {
    display: flex; align-items: center; gap: 12px; width: 100%; height: 4rem; margin: 0; padding: 0 12px;
    background: none; font-size: 0.9375rem; text-align: start;
  }
  .rank .own button { background: #ffffff14; }
  .rank i { width: 20px; color: #94949f; font-style: normal; text-align: center; }
  .rank img { width: 44px; height: 44px; border-radius: 50%; object-fit: cover; }
  .rank span { flex: 1; min-width: 0; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
  .rank small { color: #ffb06b; font-size: 0.8125rem; font-weight: 600; }
  /* The first three stand on a podium. */
  .rank li:nth-child(-n+3) { order: -1; width: 32%; margin-top: 28px; }
  .rank li:nth-child(1) { order: -2; margin-top: 0; }
  .rank li:nth-child(2) { order: -3; }
  .rank li:nth-child(-n+3) button { flex-direction: column; gap: 4px; height: auto; padding: 8px 4px 20px; }
  .rank li:nth-child(-n+3) span { flex: none; max-width: 100%; }
  .rank li:nth-child(-n+3) i { width: 1.375rem; margin-top: -16px; border-radius: 1rem; background: var(--metal); color: #10101a; font-size: 0.8125rem; font-weight: 600; line-height: 1.375rem; }
  .rank li:nth-child(-n+3) img { order: -1; width: 68px; height: 68px; border: 3px solid var(--metal); }
  .rank li:nth-child(1) img { width: 84px; height: 84px; }
  .rank li:nth-child(1) { --metal: #ffc940; }
  .rank li:nth-child(2) { --metal: #c9d3e6; }
  .rank li:nth-child(3) { --metal: #e0a070; }
  ${BOARDS.flatMap(({ id }) => SPANS.map((span) => `body:has(#${id}:checked):has(#${span.id}:checked) .${id}.${span.id}`))} { display: flex; }`

/**
 * Marks the viewer's own rows, and does nothing outside the app. The handler is set before the
 * question, so that no answer is missed. One person can stand in several lists, hence
 * `querySelectorAll`.
 */
const SCRIPT = `
  if (window.pelmo) {
    pelmo.onGetUserInfoSuccess = ({ user_id }) => {
      for (const row of document.querySelectorAll('[data-id="' + user_id + '"]')) row.classList.add('own')
    }
    pelmo.getUserInfo()
  }`

/**
 * The first option starts out checked in each group, so exactly one list is visible before anybody
 * taps.
 */
const choice = (name: string, options: readonly { id: string; name: CloudText }[], look = '') =>
  html`<div class="choice ${look}">${options.map(
    ({ id, name: label }, at) =>
      html`<label><input type="radio" name="${name}" id="${id}" ${at === 0 ? raw('checked') : ''}>${tr(label)}</label>`,
  )}</div>`

function list(places: Place[], look: string, url: string) {
  // The empty text carries the same classes as a list, so the same rules show and hide it.
  if (places.length === 0) return html`<p class="rank ${look} quiet">${tr('还没有人上榜')}</p>`
  const row = ([{ id, nickname, avatar }, diamonds]: Place, at: number) =>
    html`<li data-id="${id}"><button onclick="pelmo.openDeepLink('pelmo://personal?id=${id}')">
<i>${at + 1}</i><img src="${smallFace(avatar, url)}" alt=""><span>${nickname}</span><small>${diamonds}</small></button></li>`
  return html`<ol class="rank ${look}">${places.map(row)}</ol>`
}

const servePage = (site: Hono, world: World) =>
  site.get('/pages/rank', (c) => {
    // `Array(7).keys()` yields 0 to 6, the days ago. The month finds the past days of the week
    // already counted.
    const lists = BOARDS.flatMap(({ id }) =>
      SPANS.map((span) => list(placesIn(world, id, [...Array(span.days).keys()]), `${id} ${span.id}`, c.req.url)),
    )
    const content = html`<style>${raw(LOOK)}</style><p class="quiet">${tr('按礼物的钻石数排名')}</p>${choice('board', BOARDS)}${choice('span', SPANS, 'small')}${lists}
<script type="module">${raw(SCRIPT)}</script>`
    return webPage(c, '派对榜', content, { hasBackButton: true })
  })

export const rank: CloudModule = {
  serve(api, world) {
    api.get('/v1/room/conf', {}, () => {
      // Only day 1, yesterday, and a single place. If nobody received a gift then, the avatar is
      // an empty text.
      const [first] = placesIn(world, 'to', [1], 1)
      return answer({ link_url: 'cloud:/pages/rank', yesterday_top1_avatar: first?.[0].avatar ?? '' })
    })
  },
  serveSite: servePage,
}
