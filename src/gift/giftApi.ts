/*
 * Builds the requests about gifts: what can be given in a place, whose gifts are on show, and the
 * giving itself. Each one names the model its answer is read into, and those that depend on a
 * place share one pair of query parameters. Both ways of giving use the same `countsOnce` key, so
 * a single question tells whether a gift of either kind is still unanswered.
 */
import {
  EffectInfoModel,
  GiftInfoModel,
  GiftNamerInfoModel,
  GiftPanelModel,
  GiftWallModel,
  SendGiftResultModel,
} from '../models/gift'
import { AppRequest } from '../net/AppRequest'
import { thenRefresh } from '../net/thenRefresh'

/** Where gifts are given, as the server numbers it. */
export const GiftSceneType = { private: 1, room: 2, giftWall: 3 } as const
/**
 * The names, not the numbers: callers pass 'room', and `inScene` turns it into 2.
 */
export type GiftSceneType = keyof typeof GiftSceneType

/**
 * For 'room' and 7 this yields `scene_type` 2 and `scene_id` 7.
 */
const inScene = (sceneType: GiftSceneType, sceneId: number) => ({
  queryParameters: { scene_type: GiftSceneType[sceneType], scene_id: sceneId },
})

export const fetchGiftPanel = (sceneType: GiftSceneType, sceneId: number) =>
  AppRequest.get('/api/v1/gift/panel', { ...inScene(sceneType, sceneId), as: GiftPanelModel })

export const fetchGiftPacket = (sceneType: GiftSceneType, sceneId: number) =>
  AppRequest.getList('/api/v1/gift/packet', {
    ...inScene(sceneType, sceneId),
    listKey: 'gift_packet',
    as: GiftInfoModel,
  })

/**
 * Shared by private and room gifts. With a key for each, `hasOpenGift` would have to ask about
 * both.
 */
const GIVING = '送礼物'

/** Whether a gift has no answer yet: it may be paid already. */
export const hasOpenGift = () => AppRequest.hasOpen(GIVING)

/** It brings the two closer. */
export const givePrivateGift = (userId: number, gift: GiftInfoModel, count: number) =>
  thenRefresh(
    'relations',
    AppRequest.post('/api/v1/gift/private/give', {
      data: { user_id: userId, gift_id: gift.id, count, from_packet: gift.isFromPacket },
      countsOnce: GIVING,
      as: SendGiftResultModel,
    }),
  )

/** Each of the receivers gets `count`. */
export const giveRoomGift = (roomId: number, receivers: readonly number[], gift: GiftInfoModel, count: number) =>
  AppRequest.post('/api/v1/gift/room/give', {
    data: { room_id: roomId, receiver_ids: receivers, gift_id: gift.id, count, from_packet: gift.isFromPacket },
    countsOnce: GIVING,
    as: SendGiftResultModel,
  })

export const fetchGiftWall = (userId: number) =>
  AppRequest.get('/api/v1/gift/wall', { queryParameters: { user_id: userId }, as: GiftWallModel })

export const fetchGiftNamerInfo = (ownerId: number, giftId: number) =>
  AppRequest.get('/api/v1/gift/namer/info', {
    queryParameters: { user_id: ownerId, gift_id: giftId },
    as: GiftNamerInfoModel,
  })

export const fetchEffectResourceConfig = () =>
  AppRequest.getList('/api/v1/gift/resource/config', { listKey: 'anim_resources', as: EffectInfoModel })
