/*
 * Cooks two emoji into a dish, draws it as an SVG and pairs people by their dishes. `merge`
 * charges for a dish and stores it, and `match` takes its id, either joining somebody who waits or
 * leaving the caller in `kitchenGuests`. If nobody comes, the delayed deed `joinInKitchen` pairs
 * the guest with a resident. Whoever removes the guest's entry makes the match, so that removal is
 * what keeps a guest from being matched twice.
 */
import type { Hono } from 'hono'
import { EmojiKitchenMatcher, EmojiKitchenResult, EmojiKitchenTips, EmojiKitchenUser } from '../../src/models/kitchen'
import { int, text } from '../../src/models/Model'
import { sayFor } from '../messages/say'
import { moveDiamonds } from '../money/moveDiamonds'
import { isBlockBetween } from '../people/followAndBlock'
import { svg } from '../pictures/svg'
import { later } from '../residents/later'
import { residentsFor } from '../residents/residents'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { tr, trForAll } from '../texts'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { moodOf, REASONS } from './kitchenWords'

// The emoji kitchen: two emoji are cooked into one mood, by which people are matched.

/** What somebody has cooked out of two emoji, named as the app does: "u1f600". */
interface Dish {
  by: number
  left: string
  right: string
  /**
   * Compared with today to decide whether the next dish costs anything.
   */
  day: number
}

declare module '../World' {
  interface World {
    dishes: Table<Dish>
    /** The last dish of each person. */
    lastDishes: Table<number>
    /** The dishes of people who wait for a match, by the id that their match will have. */
    kitchenGuests: Table<number>
  }
}

declare module '../residents/later' {
  interface Deeds {
    joinInKitchen: { match: number }
  }
}

const PRICE = 5
/**
 * Serves both as suggestions and as the residents' ingredients. Each must be a single code point,
 * since `keyOf` reads only the first.
 */
const TIPS = ['😀', '🥰', '😜', '😴', '😢', '👻']

/**
 * At most five hex digits keeps the number below the Unicode limit, so `String.fromCodePoint`
 * can't throw.
 */
const KEY = /^u[0-9a-f]{4,5}(-ufe0f)?$/
/** The emoji that a key names; null where it names none. */
function emojiOf(key: string): string | null {
  if (!KEY.test(key)) return null
  const emoji = String.fromCodePoint(...key.split('-').map((code) => Number.parseInt(code.slice(1), 16)))
  // "u1f600" gives 😀, but "u003c" would be "<", which is no pictograph, and gives null. This
  // matters because the drawing inserts the result into its markup unescaped.
  return /^\p{Extended_Pictographic}/u.test(emoji) ? emoji : null
}
const keyOf = (emoji: string) => `u${emoji.codePointAt(0)!.toString(16)}`

const pictureOf = ({ left, right }: Pick<Dish, 'left' | 'right'>) => `cloud:/kitchen/${left}_${right}.svg`
/**
 * The left emoji gives the first half of the title and the right one the second. Both keys must
 * already have passed `emojiOf`, as null is not handled here.
 */
const titleOf = ({ left, right }: Pick<Dish, 'left' | 'right'>) =>
  trForAll(moodOf(emojiOf(left)!).how) + trForAll(moodOf(emojiOf(right)!).what)

/** Pictures of dishes, drawn out of both emoji on request. */
function serveDishes(site: Hono) {
  site.get('/kitchen/:name', (c) => {
    // A name without "_" leaves `right` undefined and ends as not found; parts after the second
    // are ignored.
    const [left, right] = c.req
      .param('name')
      .replace(/\.svg$/, '')
      .split('_')
      .map(emojiOf)
    if (!left || !right) return c.notFound()
    const fonts = 'Apple Color Emoji, Noto Color Emoji, Segoe UI Emoji, sans-serif'
    const place = (emoji: string, x: number, y: number, size: number, turn: number) =>
      `<text x="${x}" y="${y}" font-size="${size}" text-anchor="middle" transform="rotate(${turn} ${x} ${y})">${emoji}</text>`
    const picture = svg(
      200,
      200,
      `<ellipse cx="100" cy="172" rx="82" ry="16" fill="#f3dcc0"/><ellipse cx="100" cy="167" rx="82" ry="15" fill="#fff7ea"/><g font-family="${fonts}">${place(left, 84, 138, 112, -6)}${place(right, 146, 156, 72, 12)}</g>`,
    )
    // The name alone decides the picture, so it may be cached for a year. After a change to the
    // drawing, clients can go on showing the old one under the same name.
    return c.body(picture, 200, {
      'Content-Type': 'image/svg+xml',
      'Cache-Control': 'public, max-age=31536000, immutable',
    })
  })
}

function resultOf(id: number, dish: Readonly<Dish>, diamondBalance: number): EmojiKitchenResult {
  // Pairs each tip with the one two places on, wrapping at the end: 😀 goes with 😜, and 😢 with 😀.
  const tips = TIPS.map((tip, at) => ({ left: keyOf(tip), right: keyOf(TIPS[(at + 2) % TIPS.length]!) }))
  return EmojiKitchenResult.whole({
    mergeId: id,
    emoji: pictureOf(dish),
    title: titleOf(dish),
    content: tr(moodOf(emojiOf(dish.left)!).today) + tr(moodOf(emojiOf(dish.right)!).advice),
    diamondBalance,
    matchTips: tips.map((tip) => EmojiKitchenTips.whole({ emoji: pictureOf(tip), title: titleOf(tip) })),
  })
}

/**
 * Storing a dish also makes it the person's last, which sets the price of the next one. Older
 * dishes stay in `dishes`.
 */
export function noteDish(world: World, dish: Dish): number {
  const id = newId(world)
  world.dishes.put(id, dish)
  world.lastDishes.put(dish.by, id)
  return id
}

/** The first dish of the day is free. */
const priceOfNext = ({ dishes, lastDishes }: World, me: number) =>
  dishes.get(lastDishes.get(me) ?? 0)?.day === dayOf() ? PRICE : 0

/** Tells two people that their dishes match. */
function bringTogether(world: World, matchId: number, first: Readonly<Dish>, second: Readonly<Dish>) {
  const guest = (dish: Readonly<Dish>) =>
    EmojiKitchenUser.whole({ userId: dish.by, emoji: pictureOf(dish), title: titleOf(dish) })
  // Reason and percentage both follow from the match id. The remainder runs from 0 to 18, so the
  // figure lies between 80 and 98: id 40 leaves 2 and shows 82%.
  sayFor(
    world,
    first.by,
    second.by,
    'emoji_match_result',
    EmojiKitchenMatcher.whole({
      matchId,
      sender: guest(first),
      receiver: guest(second),
      reason: trForAll(REASONS[matchId % REASONS.length]!),
      matchInfo: `${trForAll('默契度')} ${80 + (matchId % 19)}%`,
    }),
  )
}

export const kitchen: CloudModule = {
  tables: ['dishes', 'lastDishes', 'kitchenGuests'],

  // Rebuilds the last dishes from the stored ones when that table is empty. Later dishes in the
  // walk overwrite earlier ones of the same person.
  complete({ dishes, lastDishes }) {
    if (lastDishes.count() > 0) return
    for (const [id, { by }] of dishes.walk()) lastDishes.put(by, id)
  },

  serveSite: serveDishes,

  serve(api, world) {
    api.get('/v1/awesome/emoji_kitchen/check', {}, (me) => answer({ consume_diamond: priceOfNext(world, me.id) }))

    api.post('/v1/awesome/emoji_kitchen/merge', { left: text, right: text }, (me, { left, right }) => {
      if (!emojiOf(left) || !emojiOf(right)) return refuse('这两个表情做不成菜')
      // The price must be read before `noteDish`: once the new dish is stored, even the first of
      // the day would cost 5.
      const diamondBalance = moveDiamonds(world, me.id, -priceOfNext(world, me.id), 'kitchen')
      const dish = { by: me.id, left, right, day: dayOf() }
      return answer(resultOf(noteDish(world, dish), dish, diamondBalance))
    })

    api.post('/v1/awesome/emoji_kitchen/match', { merge_id: int }, (me, { mergeId }) => {
      const own = world.dishes.get(mergeId)
      // An unknown id leaves `own` undefined, so it is refused just like somebody else's dish.
      if (own?.by !== me.id) return refuse('先做一道表情吧')
      for (const [match, id] of world.kitchenGuests.entries()) {
        const other = world.dishes.get(id)!
        // A blocked pair is skipped, but the guest keeps waiting for others.
        if (other.by !== me.id && isBlockBetween(world, me.id, other.by)) continue
        world.kitchenGuests.remove(match)
        if (other.by === me.id) continue // they asked before, and have left since
        bringTogether(world, match, other, own)
        // The guest was given this id when they began to wait, so both sides now hold the same
        // one.
        return answer({ match_id: match })
      }
      const match = newId(world)
      world.kitchenGuests.put(match, mergeId)
      // The deed gets only the match id and looks the guest up again after four seconds, as
      // somebody may have joined by then.
      later(world, 4000, 'joinInKitchen', { match })
      return answer({ match_id: match })
    })
  },

  deeds: {
    /** Nobody else came: a resident has cooked something as well. */
    joinInKitchen(world, { match }) {
      // If the guest has been matched or has asked anew, the entry is gone and nothing happens.
      const waiting = world.dishes.get(world.kitchenGuests.get(match) ?? 0)
      if (!waiting) return
      const [by] = residentsFor(world, { id: waiting.by })
      // Returns before the removal, so without a resident the guest stays available to the next
      // person who asks.
      if (!by) return
      world.kitchenGuests.remove(match)
      // The match id picks two neighbours: id 40 leaves 4, which gives 😢 and 👻. This dish goes
      // straight into the message and is never stored.
      const [left, right] = [TIPS[match % TIPS.length]!, TIPS[(match + 1) % TIPS.length]!].map(keyOf)
      bringTogether(world, match, waiting, { by, left: left!, right: right!, day: dayOf() })
    },
  },
}
