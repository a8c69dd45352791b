/*
 * Connects gifts to the rest of the cloud: routes for the panel, backpacks, giving, walls, namers
 * and guardians, a seed of past gifts, and a command that gives one by hand. The routes look up
 * the gift, room or people they need and hand the work on: giving goes to giveGift or giveInRoom,
 * while sums and ranks come from givenGifts, and what returns is shaped into models here. What is
 * kept lies in the world's tables. The seed records its gifts through noteGift, and sumUpOldGifts
 * is registered as the module's complete step.
 */
import { GiftNamerInfoModel, GiftPanelModel, GiftPanelTabModel, GiftWallModel } from '../../src/models/gift'
import { GuardModel, GuardRankModel } from '../../src/models/guard'
import { flag, int, list } from '../../src/models/Model'
import { userInfoFor } from '../people/followAndBlock'
import { personBy } from '../people/peopleCommands'
import { livedInId, residentIds } from '../people/seededPeople'
import { liveRoom, roomWith } from '../rooms/liveRoom'
import { seededRandom } from '../seededRandom'
import { answer, type CloudModule, refuse } from '../server/http'
import { inChinese } from '../spoken'
import { tr } from '../texts'
import { daysAgo } from '../time'
import { effectInfos, serveEffects } from './effects'
import { freeGift, giftById, giftCatalogue, treeTile } from './giftCatalogue'
import { giveGift } from './giveGift'
import { giveInRoom } from './giveInRoom'
import {
  type GivenGift,
  giftsOf,
  giversOf,
  guardiansOf,
  guardRankOf,
  namerRecord,
  noteGift,
  statisticsOf,
  sumUpOldGifts,
} from './givenGifts'

// Giving gifts: the panel to choose from, backpacks, walls of received gifts, and who gives somebody the most.

/** From this price on a gift stands on the tab of grand ones. */
const GRAND_PRICE = 500

/** The panel was opened in a room, by the number that the app sends. */
const IN_ROOM = 2

/**
 * Splits the catalogue at 500 diamonds: the guitar at 188 is popular, the ring at 520 is grand.
 * Only in a room do the free gift and the lucky tab join them.
 */
function tabs(scene: number) {
  const popular = giftCatalogue.filter((gift) => gift.price < GRAND_PRICE)
  // filter has made a new list, so putting the free gift at its front leaves the shared catalogue
  // as it is.
  if (scene === IN_ROOM) popular.unshift(freeGift)
  const lucky = GiftPanelTabModel.whole({ tabId: 2000, tabName: tr('幸运'), gifts: [treeTile] })
  return [
    GiftPanelTabModel.whole({ tabId: 0, tabName: tr('热门'), gifts: popular }),
    GiftPanelTabModel.whole({
      tabId: 2,
      tabName: tr('豪华'),
      gifts: giftCatalogue.filter((gift) => gift.price >= GRAND_PRICE),
    }),
    ...(scene === IN_ROOM ? [lucky] : []),
  ]
}

function seededGifts(): GivenGift[] {
  const random = seededRandom('gifts')
  const any = (limit: number) => Math.floor(random() * limit)
  return residentIds.flatMap((to, at) => {
    const others = residentIds.filter((id) => id !== to)
    // The catalogue is sorted by price, so squaring the random number favours cheap gifts: 0.5
    // picks index 3 of 12, the bear, where it would otherwise pick index 6, the guitar.
    return Array.from({ length: to === livedInId ? 24 : at % 6 }, () => ({
      from: others[any(others.length)]!,
      to,
      giftId: giftCatalogue[Math.floor(random() ** 2 * giftCatalogue.length)]!.id,
      count: 1 + any(5),
      at: daysAgo(any(60)),
    }))
  })
}

export const gifts: CloudModule = {
  tables: ['givenGifts', 'sentGifts', 'giftSums', 'receivedGifts', 'backpacks', 'freeGiftTimes'],

  seed(world) {
    for (const given of seededGifts()) noteGift(world, given)
    const backpack = { 1: 12, 2: 6, 6: 1 }
    // Object keys come back as strings, while the table is keyed by numbers, so the ids have to be
    // converted.
    for (const [giftId, count] of Object.entries(backpack)) world.backpacks.put([livedInId, Number(giftId)], count)
  },

  complete: sumUpOldGifts,

  serve(api, world) {
    // Asked for at a start, before anybody has signed in.
    api.open.get('/v1/gift/resource/config', {}, () => answer({ anim_resources: effectInfos }))

    api.get('/v1/gift/panel', { scene_type: int }, ({ diamonds }, { sceneType }) =>
      answer(GiftPanelModel.whole({ diamondBalance: diamonds, tabs: tabs(sceneType) })),
    )

    api.get('/v1/gift/packet', {}, (me) => {
      const backpack = world.backpacks.entries({ under: [me.id] })
      // The second part of each key is the gift's id. giftById has to know it, or the whole
      // request fails.
      return answer({ gift_packet: backpack.map(([[, id], count]) => giftById(id)!.with({ count })) })
    })

    const given = { user_id: int, gift_id: int, count: int, from_packet: flag }
    api.post('/v1/gift/private/give', given, (me, { userId, giftId, count, fromPacket }) => {
      const gift = giftById(giftId)
      // giftById knows more than what is sold, such as the boxes and the crystal, but not the tile
      // of the lucky tree: giving id 2004 ends here.
      if (!gift) return refuse('礼物不存在')
      return answer(giveGift(world, { from: me.id, to: userId, gift, count, isFromBackpack: fromPacket }))
    })

    const givenInRoom = { room_id: int, receiver_ids: list(int), gift_id: int, count: int, from_packet: flag }
    api.post('/v1/gift/room/give', givenInRoom, (me, { roomId, receiverIds, giftId, count, fromPacket }) => {
      const gift = giftById(giftId)
      if (!gift) return refuse('礼物不存在')
      const room = roomWith(world, roomId, me.id)
      return answer(giveInRoom(world, room, { from: me.id, to: receiverIds, gift, count, isFromBackpack: fromPacket }))
    })

    api.get('/v1/gift/wall', { user_id: int }, (_, { userId: id }) => {
      // The last argument names the other side of the gift: 'from' gets what this person received,
      // 'to' what they sent.
      const received = giftsOf(world, id, 'from')
      const wall = GiftWallModel.whole({
        allGifts: giftCatalogue.map((gift) =>
          gift.with({ namer: namerRecord(world, giversOf(received, gift.id).namer) }),
        ),
        receiveGifts: statisticsOf(received),
        sendGifts: statisticsOf(giftsOf(world, id, 'to')),
      })
      return answer(wall)
    })

    api.get('/v1/gift/namer/info', { user_id: int, gift_id: int }, (me, { userId, giftId }) => {
      const { namer, countOf } = giversOf(giftsOf(world, userId, 'from'), giftId)
      // How many more pieces would make the reader the namer: one more than the gap between them.
      // If the namer gave 5 and the reader 2, it is 5 - 2 + 1 = 4, which brings the reader to 6.
      const needCount = namer === me.id ? 1 : countOf(namer) - countOf(me.id) + 1
      return answer(
        GiftNamerInfoModel.whole({ needCount, sentCount: countOf(me.id), namer: namerRecord(world, namer) }),
      )
    })

    api.get('/v1/guardian/info', { target_uid: int }, (me, { targetUid }) => {
      const guardians = guardiansOf(world, targetUid)
      return answer({ guardian_list: guardians.map((id) => userInfoFor(world, me, world.people.get(id)!)) })
    })

    api.get('/v1/gift/guardian/billboard', { target_uid: int }, (me, { targetUid }) => {
      const rankList = guardRankOf(world, targetUid).map(([id, score], at) =>
        GuardModel.whole({ user: userInfoFor(world, me, world.people.get(id)!), score, rank: at + 1 }),
      )
      // The reader's own entry is taken from the finished list, so it carries the same rank and
      // score. A reader who isn't on the list gets an answer without myRank.
      const myRank = rankList.find(({ user }) => user.userId === me.id)
      return answer(GuardRankModel.of({ rankList, ...(myRank && { myRank }) }))
    })
  },

  serveSite: serveEffects,

  commands: {
    gift: {
      usage:
        'gift FROM TO GIFT [COUNT]  gives a gift in somebody’s name, in the room where both are; it has to be paid',
      run({ world }, [from, to, name = '', count = '1']) {
        // A name finds only gifts that are sold; a number reaches the others too, such as 1001 for
        // the free gift.
        const gift = giftCatalogue.find((one) => inChinese(one.name) === name) ?? giftById(Number(name))
        if (!gift) throw new Error(inChinese(`give one of ${giftCatalogue.map((one) => one.name).join(', ')}`))
        const [giver, receiver] = [personBy(world, from), personBy(world, to)]
        const giving = { from: giver.id, gift, count: Math.floor(Number(count)) }
        const [room, other] = [giver, receiver].map(({ id }) => world.whereabouts.get(id))
        // Checking room first matters: two people who are both in no room would otherwise compare
        // as equal and count as being together.
        if (room && room === other) giveInRoom(world, liveRoom(world, room), { ...giving, to: [receiver.id] })
        else giveGift(world, { ...giving, to: receiver.id })
        return `${giver.nickname} gave ${receiver.nickname} ${gift.name} ×${count}`
      },
    },
  },
}
