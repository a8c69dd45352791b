import { flag, int, list, Model, maybe, text } from './Model'
import { UserInfoModel } from './user'

/** The relation type that a person can have once only. */
export const CP_TYPE_ID = 1

/** A kind of intimate relation, and how it looks. */
export class RelationshipConfigModel extends Model('RelationshipConfigModel', {
  id: int,
  name: text,
  min_intimacy_val: int,
  is_unique: flag,
  prop_type: int,
  icon: text,
  color: text,
  color2: text,
  card_bg: text,
  home_bg: text,
  letter_title_img: text,
}) {}

/** A level, and the experience from which it begins. */
export class LevelIntimacyModel extends Model('LevelIntimacyModel', { level: int, exp: int }) {}

/** Levels that share a look. */
export class LevelIntimacyConfModel extends Model('LevelIntimacyConfModel', {
  min_level: int,
  max_level: int,
  icon: text,
  bg_img: text,
  text_color: text,
  progress_bar_color: text,
}) {}

export class LevelIntimacyResModel extends Model('LevelIntimacyResModel', {
  levels: list(LevelIntimacyModel),
  level_config: list(LevelIntimacyConfModel),
}) {}

/** A relation, or an invitation to one, as a person's page lists it. Its time is in milliseconds. */
export class RsInfoModel extends Model('RsInfoModel', {
  user: UserInfoModel,
  relation_union_id: text,
  relation_type_id: int,
  start_time: int,
  intimacy_val: int,
  blessing_val: int,
  prop_count: int,
  prop_id: int,
  intimacy_level: int,
}) {}

export class RsPersonalDetailModel extends Model('RsPersonalDetailModel', {
  cp_info: maybe(RsInfoModel),
  relation_list: list(RsInfoModel),
  invite_list: list(RsInfoModel),
  seat_available_cnt: int,
}) {}

/** The page that two people in a relation share (their nook). Its times are in milliseconds. */
export class RsNookModel extends Model('RsNookModel', {
  user1: UserInfoModel,
  user2: UserInfoModel,
  relation_type_id: int,
  relation_union_id: text,
  relation_name: text,
  intimacy_start_time: int,
  relation_start_time: int,
  intimacy_level: int,
  prop_id: int,
  total_blessing_val: int,
}) {}

/** What the next seat for a relation costs. */
export class SeatQuote extends Model('SeatQuote', { cost_diamond: int, next_seat_cnt: int }) {}
