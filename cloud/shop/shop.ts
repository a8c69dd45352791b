/*
 * Turns the categories into a fixed list of products at load, sells them for diamonds and keeps
 * what people own. Buying looks up a sku in that list; a ring is then counted, while anything else
 * gets an end time in wardrobes. What somebody wears is stored apart from that, on the person, and
 * changes through wear, which also tells the room. When a term runs out, the deed endDress removes
 * the entry and takes the item off.
 */
import { int } from '../../src/models/Model'
import {
  DressupKind,
  DurationPriceModel,
  ShopCategoryModel,
  ShopProductListModel,
  ShopProductModel,
  ShopPropDetailModel,
  ShopPropModel,
} from '../../src/models/shop'
import { allRings } from '../intimacy/relationTypes'
import { addRing, countRings } from '../intimacy/rings'
import { moveDiamonds } from '../money/moveDiamonds'
import type { Person } from '../people/people'
import { livedInId } from '../people/seededPeople'
import { tellNewLook } from '../rooms/liveRoom'
import { answer, type CloudModule, refuse } from '../server/http'
import { limitEach } from '../server/limitEach'
import { type CloudText, tr, trForAll } from '../texts'
import type { World } from '../World'
import { dressUpCatalogue } from './dressUp'
import { addToWardrobe, hasEnded } from './wardrobe'

// The shop for what people can wear, and for rings; and the backpack with what they have bought.

const { avatarFrame, chatBubble, medal, cpProp, relationProp } = DressupKind

interface Category {
  kind: number
  name: CloudText
  items: readonly { id: number; name: string; icon: string }[]
  /** Of the first item: for a week, or for a ring. */
  price: number
  description: CloudText
}

const ringsOf = (kind: number) => allRings.filter((ring) => ring.kind === kind).map(({ look }) => look)

/**
 * The tabs appear in this order. The place of an item in its list sets its price: each one costs
 * 10 more than the one before it, so reordering a list changes prices.
 */
const CATEGORIES: readonly Category[] = [
  {
    kind: avatarFrame,
    name: '头像框',
    items: dressUpCatalogue.avatarFrames,
    price: 60,
    description: '戴在头像上，走到哪里都看得见',
  },
  {
    kind: chatBubble,
    name: '聊天气泡',
    items: dressUpCatalogue.chatBubbles,
    price: 50,
    description: '你说的每句话，都有自己的颜色',
  },
  {
    kind: medal,
    name: '勋章',
    items: dressUpCatalogue.medals,
    price: 80,
    description: '别在名字旁边，可以同时佩戴几枚',
  },
  { kind: cpProp, name: 'CP道具', items: ringsOf(cpProp), price: 520, description: '申请成为 CP 时送给对方' },
  {
    kind: relationProp,
    name: '关系道具',
    items: ringsOf(relationProp),
    price: 99,
    description: '申请亲密关系时送给对方',
  },
]
/**
 * Rings are given away, so they are counted and have neither a term nor a state of being worn.
 */
const isRing = (kind: number) => kind === cpProp || kind === relationProp

/** Days, and how many times the price of a week they cost. */
const TERMS = [
  [7, 1],
  [30, 3],
  [0, 10],
] as const

/**
 * Makes room for item and term in a sku's id: item 3 with the second term gets kind * 10,000 + 31.
 * Ids stay distinct as long as item ids are below 1000 and there are at most ten terms.
 */
const SKUS_OF_KIND = 10_000

/**
 * The third frame for 30 days costs (60 + 2 * 10) * 3 = 240. A ring has a single sku with 0 days
 * at the plain price.
 */
const products = CATEGORIES.flatMap(({ kind, items, price, description }) =>
  items.map(({ id, name, icon }, at) => ({
    kind,
    product: ShopProductModel.whole({
      id,
      name,
      icon,
      description: trForAll(description),
      skus: (isRing(kind) ? [[0, 1] as const] : TERMS).map(([days, times], term) =>
        DurationPriceModel.whole({ id: kind * SKUS_OF_KIND + id * 10 + term, days, price: (price + at * 10) * times }),
      ),
    }),
  })),
)

/**
 * Whatever is neither frame nor bubble counts as a medal here, so callers must sort out rings
 * first.
 */
const isWorn = (me: Readonly<Person>, kind: number, id: number) =>
  kind === avatarFrame ? me.frameId === id : kind === chatBubble ? me.bubbleId === id : me.medalIds.includes(id)

/**
 * Does nothing if the item is already on or off as wanted. This also protects other items: when
 * frame 3 ends while frame 5 is worn, 3 isn't worn, and 5 stays on.
 */
function wear(world: World, person: number, kind: number, id: number, isOn: boolean) {
  const me = world.people.get(person)!
  if (isWorn(me, kind, id) === isOn) return
  if (kind === avatarFrame) world.people.change(person, { frameId: isOn ? id : 0 })
  else if (kind === chatBubble) world.people.change(person, { bubbleId: isOn ? id : 0 })
  else {
    const others = me.medalIds.filter((one) => one !== id)
    world.people.change(person, { medalIds: isOn ? [...others, id] : others })
  }
  tellNewLook(world, person)
}

/**
 * Goes through the products and not through the table, so the backpack has the order of the shop
 * and shows only what is still in its list.
 */
function wardrobeOf(world: World, me: Readonly<Person>, kind: number): ShopPropModel[] {
  const items = products.filter((one) => one.kind === kind).map(({ product }) => product)
  return items.flatMap(({ id, name, icon, description }) => {
    const prop = ShopPropDetailModel.of({ id, name, icon, description, type: kind })
    if (isRing(kind)) {
      const count = countRings(world, me.id, id)
      return count > 0 ? [ShopPropModel.of({ count, prop })] : []
    }
    // An entry may have run out before its deed has removed it, so the time is checked as well. An
    // end of 0 means for good and passes.
    const until = world.wardrobes.get([me.id, kind, id])
    if (until === undefined || hasEnded(world, until)) return []
    return [ShopPropModel.whole({ expireTime: until, isUse: isWorn(me, kind, id), count: 1, prop })]
  })
}

export const shop: CloudModule = {
  tables: ['wardrobes'],

  // Seeded people own what they wear. The lived-in account also has a frame that ends tomorrow.
  seed(world) {
    for (const { id, frameId, bubbleId, medalIds } of world.people.values()) {
      // A frame or bubble of 0 means that none is worn; the 0 that is stored means for good.
      if (frameId) world.wardrobes.put([id, avatarFrame, frameId], 0)
      if (bubbleId) world.wardrobes.put([id, chatBubble, bubbleId], 0)
      for (const one of medalIds) world.wardrobes.put([id, medal, one], 0)
    }
    // This account must not wear frame 3 by itself: it would then own it for good, and
    // addToWardrobe would throw.
    if (world.people.has(livedInId)) addToWardrobe(world, [livedInId, avatarFrame, 3], 1)
  },

  deeds: {
    // Each purchase with a term plans its own deed. After two weeks bought at once the entry ends
    // on day 14, so the deed of day 7 finds another time and leaves it alone; the deed of day 14
    // removes it.
    endDress(world, { owned, until }) {
      if (world.wardrobes.get(owned) !== until) return // it was bought again meanwhile
      world.wardrobes.remove(owned)
      const [person, kind, id] = owned
      wear(world, person, kind, id, false)
    },
  },

  serve(api, world) {
    const tabs = () =>
      answer({ tab_list: CATEGORIES.map(({ kind, name }) => ShopCategoryModel.whole({ type: kind, name: tr(name) })) })
    api.get('/v1/dressup/mall/tabs', {}, tabs)
    api.get('/v1/dressup/tabs', {}, tabs)

    api.get('/v1/dressup/mall/products', { type: int }, (me, { type }) => {
      const offered = products.filter(({ kind }) => kind === type).map(({ product }) => product)
      return answer(ShopProductListModel.whole({ diamondBalance: me.diamonds, products: offered }))
    })

    api.get('/v1/dressup/props', { type: int }, (me, { type }) => answer({ props: wardrobeOf(world, me, type) }))

    api.post('/v1/dressup/mall/buy', { sku_id: int }, (me, { skuId }) => {
      // Sku ids differ across all kinds, so the id alone is enough to find product and term.
      const found = products.find(({ product }) => product.skus.some(({ id }) => id === skuId))
      if (!found) return refuse('商品不存在')
      const { days, price } = found.product.skus.find(({ id }) => id === skuId)!
      if (isRing(found.kind)) addRing(world, me.id, found.product.id)
      else addToWardrobe(world, [me.id, found.kind, found.product.id], days)
      // Paying comes last: addToWardrobe throws for what is already owned for good, and then no
      // diamonds have moved.
      return answer({ diamond_balance: moveDiamonds(world, me.id, -price, 'shop') })
    })

    // Made once here and not inside the handler, so that all requests share it.
    const checkPace = limitEach(30, 10_000)
    api.post('/v1/dressup/prop/use', { type: int, prop_id: int, action: int }, (me, { type, propId, action }) => {
      const until = world.wardrobes.get([me.id, type, propId])
      // Only putting something on needs a valid entry; taking it off works without one.
      if (action === 1 && (until === undefined || hasEnded(world, until))) return refuse('它已经不在你的背包里了')
      checkPace(me.id)
      // Rings have no entry in wardrobes, so putting one on was refused above. Taking one off
      // changes nothing; wear would look for it among the medals.
      if (!isRing(type)) wear(world, me.id, type, propId, action === 1)
      return answer()
    })
  },
}
