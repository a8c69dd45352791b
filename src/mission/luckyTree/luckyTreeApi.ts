/*
 * Sends the requests of the lucky tree and its shop, and names the model that reads each answer.
 * Calls that use up or pay for something are marked `countsOnce`, those that only look are not.
 * The gift of the rotation that the info is asked for goes into a draw under the same key,
 * `rotating_gift_id`.
 */
import type { LuckTreeRecordItemModel } from '../../models/luckyTree'
import {
  FertilizerPurchaseResult,
  LTShopModel,
  LuckTreeModel,
  LuckTreeRecordsModel,
  LuckyStoreBuyResult,
  LuckyTreeDrawResult,
  wonPrizes,
} from '../../models/luckyTree'
import { AppRequest } from '../../net/AppRequest'
import type { CursorPage } from '../../net/fetchCursorPage'

/** Which prizes hang on the tree, as the server numbers it. */
export interface Rotation {
  giftId: number
  timestamp: number
}

export const fetchLuckyTreeInfo = ({ giftId, timestamp }: Rotation) =>
  AppRequest.get('/api/v1/luckytree/info', {
    queryParameters: { rotating_gift_id: giftId, rotating_timestamp: timestamp },
    as: LuckTreeModel,
  })

/** With `autoBuy`, packs that are missing are bought on the spot. */
export const drawFertilizer = (times: number, autoBuy: boolean, rotatingGiftId: number, roomId: number) =>
  AppRequest.post('/api/v1/luckytree/fertilizer', {
    data: { times, auto_buy: autoBuy ? 1 : 0, rotating_gift_id: rotatingGiftId, room_id: roomId },
    as: LuckyTreeDrawResult,
    countsOnce: '给树施肥',
  })

export const buyFertilizer = (times: number, roomId: number) =>
  AppRequest.post('/api/v1/luckytree/fertilizer/buy', {
    data: { times, room_id: roomId },
    as: FertilizerPurchaseResult,
    countsOnce: '买水滴',
  })

/** Opens boxes from the tree. Resolves to what was inside. */
export const breakLuckyBox = (id: number, num: number, roomId: number) =>
  AppRequest.post('/api/v1/luckytree/box/break', {
    data: { id, num, room_id: roomId },
    dataKey: 'prize',
    as: wonPrizes,
    countsOnce: '开宝箱',
  })

export const fetchLuckyStoreInfo = () => AppRequest.get('/api/v1/luckytree/store/info', { as: LTShopModel })

/**
 * No number is sent, unlike for `breakLuckyBox`: each call asks for the item once.
 */
export const buyLuckyStoreItem = (id: number, roomId: number) =>
  AppRequest.post('/api/v1/luckytree/store/buy', {
    data: { id, room_id: roomId },
    as: LuckyStoreBuyResult,
    countsOnce: '换礼物',
  })

/** Past draws, the newest first. */
export async function fetchLuckyTreeRecords(after: string | null) {
  const answer = await AppRequest.ask('/api/v1/luckytree/fertilizer/record', {
    data: { last_id: after ?? '' },
    as: LuckTreeRecordsModel,
  })
  // A falsy `lastId` becomes null, which ends the paging. Null means something else in `after`,
  // where it asks for the first page, so a caller that passed a null `next` back in would begin
  // again from the newest draws.
  return answer.map(({ list: items, lastId }): CursorPage<LuckTreeRecordItemModel> => ({ items, next: lastId || null }))
}
