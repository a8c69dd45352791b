/*
 * Serves the lucky tree: its state, draws, packs, boxes, records and the shop where crystals are
 * spent. A draw is checked first, then missing packs are bought, then `fertilise` takes the packs,
 * draws the gifts, hands them over and writes the record; the answer reads the tree again
 * afterwards. Opened boxes and purchases in the shop share `handOver` with it, which fills the
 * backpack and notes the dearer gifts for the list of winners. Payment comes before anything is
 * given, so a refusal leaves the person's things as they were.
 */
import type { GiftInfoModel } from '../../src/models/gift'
import {
  FertilizerPurchaseResult,
  LTBoxedPrise,
  LTNowValueModel,
  LTPrisesModel,
  LTPrizesConfgModel,
  LTShopModel,
  LuckTreeModel,
  LuckTreeRecordItemModel,
  LuckTreeRecordsModel,
  LuckyStoreBuyResult,
  LuckyTreeDrawResult,
  TOO_FEW_PACKS,
} from '../../src/models/luckyTree'
import { int, text } from '../../src/models/Model'
import { crystal, giftById } from '../gifts/giftCatalogue'
import { putIntoBackpack, takeFromBackpack } from '../gifts/giveGift'
import { moveDiamonds } from '../money/moveDiamonds'
import { livedInId } from '../people/seededPeople'
import { answer, type CloudModule, refuse } from '../server/http'
import { pageAfter } from '../server/pageAfter'
import type { Table } from '../store/Table'
import { DAY_MS, dayOf } from '../time'
import { newId, type World } from '../World'
import {
  contentsOf,
  drawGifts,
  goods,
  LUCK_TOTAL,
  luckPrizes,
  type MilestonePrize,
  mainPrizeOf,
  PACK_PRICE,
  poolWith,
  type Won,
  weeklyPrize,
} from './prizes'
import { serveTreeRules } from './rulesPage'
import { changeTree, DRAW_SIZES, payCrystals, spendPacks, treeOf } from './trees'
import { announceInRoom, latestWins, noteWins } from './winners'

// The lucky tree, a game in rooms: each draw costs a pack of fertilizer, and brings a gift.

interface Draw {
  times: number
  at: number
  /**
   * All that the draw brought, crystals included. The records look each id up with `giftById`, so
   * a recorded gift has to stay in the catalogue.
   */
  won: [giftId: number, num: number][]
}

declare module '../World' {
  interface World {
    /** What somebody has drawn, the newest last. */
    treeDraws: Table<Draw, [person: number, id: number]>
  }
}

/** So many draws at once bring a crystal. */
const DRAWS_OF_CRYSTAL = 10

const lookOf = (gift: GiftInfoModel) => ({
  id: gift.id,
  prizeId: gift.id,
  name: gift.name,
  type: gift.t,
  icon: gift.icon,
  price: gift.price,
})

/**
 * A box lists what may be inside, one of each; for another gift that list is empty. `more` comes
 * last, so its values win over the ones before it.
 */
const prizeOf = (gift: GiftInfoModel, num = 1, more: Partial<LTPrisesModel> = {}) =>
  LTPrisesModel.of({
    ...lookOf(gift),
    num,
    blindBoxPrize: contentsOf(gift.id).map(([inside]) => LTBoxedPrise.of({ ...lookOf(inside), num: 1 })),
    ...more,
  })

const milestonePrizeOf = ({ gift, num, at }: MilestonePrize) => prizeOf(gift, num, { luckValue: at })

/**
 * Diamonds are taken first: a refusal there leaves the packs as they are. 7 packs cost 140
 * diamonds. Gives the balance that is left.
 */
function buyPacks(world: World, id: number, count: number): number {
  const diamonds = moveDiamonds(world, id, -PACK_PRICE * count, 'luckyTree')
  changeTree(world, id, { packs: treeOf(world, id).packs + count })
  return diamonds
}

function handOver(world: World, id: number, won: Won) {
  for (const [gift, num] of won) putIntoBackpack(world, id, gift.id, num)
  noteWins(world, id, won)
}

/** The main prize that somebody's tree shows: over midnight it may still be yesterday's. Null for an older one. */
const shownPrizeOf = (id: number) =>
  [mainPrizeOf(), mainPrizeOf(dayOf() - 1)].find((prize) => id === 0 || prize.id === id) ?? null

/** Draws so many gifts. They go into the backpack; crystals are kept at the tree. */
function fertilise(world: World, id: number, times: number, mainPrize: GiftInfoModel) {
  // The caller has to see to it that there are enough packs, since `spendPacks` subtracts without
  // looking.
  const { luck, weekly } = spendPacks(world, id, times)
  const fallen = drawGifts(poolWith(mainPrize), times)
  const extra = [...luck, ...weekly].map(({ gift, num }) => [gift, num] as const)
  handOver(world, id, [...fallen, ...extra])
  // 1 draw gives 0, 10 give 1, 100 give 10.
  const crystals = Math.floor(times / DRAWS_OF_CRYSTAL)
  if (crystals) {
    changeTree(world, id, { crystals: treeOf(world, id).crystals + crystals })
    // Added only after `handOver`, so crystals show up in the answer and the records but not in
    // the backpack.
    fallen.push([crystal, crystals])
  }
  const won = [...fallen, ...extra].map(([gift, num]): [number, number] => [gift.id, num])
  world.treeDraws.put([id, newId(world)], { times, at: Date.now(), won })
  return { fallen, luck, weekly }
}

export const luckyTree: CloudModule = {
  tables: ['trees', 'treeDraws', 'treeWins'],

  seed(world) {
    // `changeTree` stores the current week along with this, so the 64 draws count for that week
    // only. Luck of 52 is 8 short of the prize at 60.
    if (world.people.has(livedInId))
      changeTree(world, livedInId, { packs: 128, crystals: 12, luck: 52, weeklyDraws: 64 })
  },

  serveSite: serveTreeRules,

  serve(api, world) {
    api.get('/v1/luckytree/info', { rotating_gift_id: int, rotating_timestamp: int }, (me) => {
      // Reading stores nothing: somebody without a tree yet sees the first 3 packs.
      const { packs, luck, weeklyDraws } = treeOf(world, me.id)
      const { gift, num, at } = weeklyPrize
      const tree = LuckTreeModel.whole({
        fertilizerNum: packs,
        weeklyDrawCount: weeklyDraws,
        rotatingGiftId: mainPrizeOf().id,
        rotatingTimestamp: dayOf() * DAY_MS,
        prizes: poolWith(mainPrizeOf()).map(([one]) => prizeOf(one)),
        luck: LTPrizesConfgModel.whole({
          currentLuckValue: luck,
          totalLuckValue: LUCK_TOTAL,
          luckValuePrize: luckPrizes.map(milestonePrizeOf),
          curDrawPrize: LTNowValueModel.whole({ ...lookOf(gift), num, drawNum: at }),
        }),
        notice: latestWins(world),
      })
      return answer(tree)
    })

    const draw = { times: int, auto_buy: int, rotating_gift_id: int, room_id: int }
    api.post('/v1/luckytree/fertilizer', draw, (me, { times, autoBuy, rotatingGiftId, roomId }) => {
      if (!DRAW_SIZES.includes(times)) return refuse('请求格式错误')
      // Somebody whose tree still shows yesterday's prize draws for that one. Null means an older
      // prize, refused before anything is paid.
      const mainPrize = shownPrizeOf(rotatingGiftId)
      if (!mainPrize) return refuse('今天的奖品已经换新，再看看吧')
      // With 3 packs, 10 draws miss 7, and only those are bought. Zero or less means there are
      // enough.
      const missing = times - treeOf(world, me.id).packs
      if (missing > 0 && !autoBuy) return refuse('肥料不足，先去获取水滴吧', TOO_FEW_PACKS)
      const diamondBalance = missing > 0 ? buyPacks(world, me.id, missing) : me.diamonds
      const { fallen, luck, weekly } = fertilise(world, me.id, times, mainPrize)
      // Only what fell is announced, not the gifts for luck and for the week.
      announceInRoom(world, me, roomId, fallen)
      const tree = treeOf(world, me.id)
      const result = LuckyTreeDrawResult.whole({
        diamondBalance,
        weeklyDrawCount: tree.weeklyDraws,
        fertilizerNum: tree.packs,
        currentLuckValue: tree.luck,
        prize: fallen.map(([gift, num]) => prizeOf(gift, num)),
        luckValuePrize: luck.map(milestonePrizeOf),
        drawPrize: weekly.map(milestonePrizeOf),
      })
      return answer(result)
    })

    api.post('/v1/luckytree/fertilizer/buy', { times: int, room_id: int }, (me, { times }) => {
      if (!DRAW_SIZES.includes(times)) return refuse('请求格式错误')
      const diamondBalance = buyPacks(world, me.id, times)
      return answer(FertilizerPurchaseResult.whole({ diamondBalance, fertilizerNum: treeOf(world, me.id).packs }))
    })

    api.post('/v1/luckytree/fertilizer/record', { last_id: text }, (me, { lastId }) => {
      const page = pageAfter(lastId, world.treeDraws, { under: [me.id] })
      // `at` is kept in milliseconds, while the answer gives whole seconds.
      const list = page.items.map(({ times, at, won }) =>
        LuckTreeRecordItemModel.whole({
          times,
          createTimestamp: Math.floor(at / 1000),
          prize: won.map(([id, num]) => prizeOf(giftById(id)!, num)),
        }),
      )
      return answer(LuckTreeRecordsModel.whole({ lastId: page.lastId, list }))
    })

    api.post('/v1/luckytree/box/break', { id: int, num: int, room_id: int }, (me, { id, num }) => {
      const inside = contentsOf(id)
      if (inside.length === 0 || num < 1) return refuse('礼物不存在')
      // Taken out before the draw: with 2 boxes, asking for 3 is refused and nothing is drawn.
      takeFromBackpack(world, me.id, id, num)
      const won = drawGifts(inside, num)
      handOver(world, me.id, won)
      return answer({ prize: won.map(([gift, count]) => prizeOf(gift, count)) })
    })

    api.get('/v1/luckytree/store/info', {}, (me) => {
      const product = goods.map(([gift, pumpkinCost]) => prizeOf(gift, 1, { pumpkinCost }))
      return answer(LTShopModel.whole({ pumpkin: treeOf(world, me.id).crystals, product }))
    })

    api.post('/v1/luckytree/store/buy', { id: int, room_id: int }, (me, { id }) => {
      // An unknown id finds nothing, and the empty list then leaves both values undefined for the
      // check below.
      const [gift, price] = goods.find(([one]) => one.id === id) ?? []
      if (!gift || !price) return refuse('商品不存在')
      // Throws when there are too few crystals, so nothing is handed over.
      const pumpkin = payCrystals(world, me.id, price)
      const inside = contentsOf(gift.id)
      // A box from the shop is opened at once: 3 crystals for a golden apple bring one gift from
      // inside, not the apple itself.
      const won: Won = inside.length > 0 ? drawGifts(inside, 1) : [[gift, 1]]
      handOver(world, me.id, won)
      return answer(LuckyStoreBuyResult.whole({ pumpkin, prize: won.map(([one, num]) => prizeOf(one, num)) }))
    })
  },
}
