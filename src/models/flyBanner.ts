import { int, list, Model, text, withDefault } from './Model'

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
