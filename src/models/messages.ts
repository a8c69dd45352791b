import { int, list, Model, map, maybe, real, text, withDefault } from './Model'
import { UserInfoModel } from './user'

/** How long a banner flies unless the server says otherwise. */
export const FLY_BANNER_MS = 4000

export class FlyBannerElementModel extends Model('FlyBannerElementModel', { text: text, image: text, color: text }) {}

/** A broadcast that flies across every page. Higher priorities play first. */
export class FlyBannerModel extends Model('FlyBannerModel', {
  avatars: list(text),
  bg_img: text,
  link: text,
  elements: list(FlyBannerElementModel),
  scene_id: int,
  scene_type: int,
  priority: int,
  display_time: withDefault(int, FLY_BANNER_MS),
}) {}

/** A message from the app's own account, with a title, a picture and a link. */
export class SystemNotice extends Model('SystemNotice', {
  notice_type: int,
  title: text,
  desc: text,
  jump_link: text,
  jump_link_desc: text,
  banner: text,
  extra: map,
  banner_width: real,
  banner_height: real,
}) {}

export class EmojiKitchenUser extends Model('EmojiKitchenUser', { user_id: int, emoji: text, title: text }) {}

/** The message when two people have cooked matching moods. */
export class EmojiKitchenMatcher extends Model('EmojiKitchenMatcher', {
  match_id: int,
  sender: EmojiKitchenUser,
  receiver: EmojiKitchenUser,
  reason: text,
  match_info: text,
}) {}

/** An invitation into a room that a popup shows: `popupStyle` 1 at the top, 2 in the centre. */
export class RecommendRoomEntrance extends Model('RecommendRoomEntrance', {
  room_id: int,
  popup_style: int,
  owner: maybe(UserInfoModel),
  member_avatars: list(text),
  tips: text,
  countdown: int,
  button_name: text,
}) {}
