import { GiftInfoModel } from './gift'
import { int, list, Model, maybe, member, or, text } from './Model'
import { UserInfoModel } from './user'

export type WishStatus = 'underway' | 'completed' | 'expired'

/** A gift that somebody would like, and how many of it. `sort` is its place among the six. */
export class WishGiftModel extends Model('WishGiftModel', {
  gift: GiftInfoModel,
  sort: int,
  current_cnt: int,
  target_cnt: int,
}) {
  get isFulfilled(): boolean {
    return this.currentCnt >= this.targetCnt
  }
}

/** A person's wishes of one period. It ends at `expire_time`, in milliseconds; 0 for never. */
export class WishTaskModel extends Model('WishTaskModel', {
  id: int,
  expire_time: int,
  status: member<WishStatus>(
    [
      ['underway', 0],
      ['completed', 1],
      ['expired', -1],
    ],
    'underway',
  ),
  reward_icon: text,
}) {}

export class WishModel extends Model('WishModel', {
  user: UserInfoModel,
  sender: maybe(UserInfoModel),
  wish_task: or(WishTaskModel, WishTaskModel.none as WishTaskModel),
  /** The one that is being filled. */
  wish_gift: maybe(WishGiftModel),
  next_wish_gift: maybe(WishGiftModel),
  wish_gifts: maybe(list(WishGiftModel)),
}) {}

/** Those of everybody in a room. */
export class WishTasks extends Model('WishTasks', { wish_tasks: list(WishModel) }) {}

/** Somebody gave something that was wished for. Its time is in milliseconds. */
export class WishHistoryModel extends Model('WishHistoryModel', {
  user: UserInfoModel,
  gift: GiftInfoModel,
  count: int,
  create_timestamp: int,
}) {}
