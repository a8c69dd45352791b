import { int, Model, map, real, text } from './Model'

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
