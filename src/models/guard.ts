import { int, list, Model } from './Model'
import { UserInfoModel } from './user'

/** Somebody who guards a person with gifts, and how much these were worth. */
export class GuardModel extends Model('GuardModel', { user: UserInfoModel, score: int, rank: int }) {}

export class GuardRankModel extends Model('GuardRankModel', { rank_list: list(GuardModel), my_rank: GuardModel }) {}
