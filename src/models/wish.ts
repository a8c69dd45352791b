import { GiftInfoModel } from './gift'
import { enumValue, int, list, Model, maybe, text, withDefault } from './Model'
import { UserInfoModel } from './user'

type WishStatus = 'underway' | 'completed' | 'expired'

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
  status: enumValue<WishStatus>(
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
  wish_task: withDefault(WishTaskModel, WishTaskModel.none as WishTaskModel),
  /** The gift that is collected now. */
  wish_gift: maybe(WishGiftModel),
  next_wish_gift: maybe(WishGiftModel),
  wish_gifts: list(WishGiftModel),
}) {}

/** The wishes of everybody in a room. */
export class WishTasks extends Model('WishTasks', { wish_tasks: list(WishModel) }) {}

/** Somebody gave something that was wished for. Its time is in milliseconds. */
export class WishHistoryModel extends Model('WishHistoryModel', {
  user: UserInfoModel,
  gift: GiftInfoModel,
  count: int,
  create_timestamp: int,
}) {}
