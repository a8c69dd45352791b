import { int, list, Model, maybe, text } from './Model'

/** An avatar frame, a medal or a relation's prop. */
export class DressItemModel extends Model('DressItemModel', { id: int, name: text, icon: text }) {}

/** How a chat bubble is drawn, for either side of a conversation. */
export class DressBubbleConfigModel extends Model('DressBubbleConfigModel', {
  left_img: text,
  right_img: text,
  font_color: text,
  padding_top: int,
  padding_left: int,
  padding_right: int,
  padding_bottom: int,
  center_width: int,
  center_height: int,
  left_start_top_img: text,
  left_end_top_img: text,
  left_start_bottom_img: text,
  left_end_bottom_img: text,
  right_start_top_img: text,
  right_end_top_img: text,
  right_start_bottom_img: text,
  right_end_bottom_img: text,
}) {}

export class DressBubbleModel extends Model('DressBubbleModel', {
  id: int,
  name: text,
  icon: text,
  extra_info: maybe(DressBubbleConfigModel),
}) {}

/** The catalogue that frames, bubbles and medals of all users come from. */
export class DressConfigModel extends Model('DressConfigModel', {
  avatar_frames: list(DressItemModel),
  chat_bubbles: list(DressBubbleModel),
  medals: list(DressItemModel),
  intimate_relation_props: list(DressItemModel),
  anchor_medal_icon: text,
}) {}
