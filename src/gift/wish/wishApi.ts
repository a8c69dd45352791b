/*
 * Holds the requests for wishes, each under one common path. Reads turn the answer into models;
 * creating and deleting go through `thenRefresh` with the name 'wishes', which the lists in
 * `WishController` also give under `on`. The two names must stay equal.
 */
import { WishHistoryModel, WishModel } from '../../models/wish'
import { AppRequest } from '../../net/AppRequest'
import { thenRefresh } from '../../net/thenRefresh'

const PATH = '/api/v1/room/wish_task'

export const fetchWishInfo = (userId: number) =>
  AppRequest.get(`${PATH}/info`, { queryParameters: { user_id: userId }, as: WishModel })

export const fetchRoomWishList = (roomId: number) =>
  AppRequest.getList(`${PATH}/list`, {
    queryParameters: { room_id: roomId },
    listKey: 'wish_tasks',
    as: WishModel,
  })

/** `sort` is the place that it takes among the six. */
export const createWishTask = (giftId: number, targetCount: number, sort: number) =>
  thenRefresh(
    'wishes',
    AppRequest.post(`${PATH}/create`, { data: { gift_id: giftId, target_cnt: targetCount, sort }, countsOnce: '许愿' }),
  )

export const deleteWishTask = (giftId: number, taskId: number) =>
  thenRefresh(
    'wishes',
    AppRequest.post(`${PATH}/delete`, { data: { gift_id: giftId, task_id: taskId }, countsOnce: '删除心愿' }),
  )

/** Who helped me, or whom I helped. */
export type HelpSide = 'helpedMe' | 'helped'

/**
 * Only `helped` sends a `scene`; for `helpedMe` the parameter is left out altogether, and the
 * server's default answers.
 */
export const fetchWishHelpRecords = (side: HelpSide) =>
  AppRequest.getList(`${PATH}/help_records`, {
    queryParameters: side === 'helped' ? { scene: 1 } : {},
    listKey: 'help_records',
    as: WishHistoryModel,
  })
