import { flag, int, Model, maybe, text } from './Model'

export const MomentNoticeAction = { like: 10, comment: 20, reply: 30 } as const
export const MomentNoticeTarget = { comment: 1, reply: 2, moment: 3 } as const

/** Who liked or commented. `isLiked`: the reader likes what they wrote; `isThank`: the reader has thanked them. */
export class NoticeOperator extends Model('NoticeOperator', {
  is_liked: flag,
  is_thank: flag,
  is_friend: flag,
  is_author: flag,
  gender: int,
  user_id: int,
  public_id: text,
  nickname: text,
  avatar: text,
}) {}

export class NoticeComment extends Model('NoticeComment', { id: int, content: text, is_delete: flag }) {}
export class NoticeMoment extends Model('NoticeMoment', {
  content: maybe(text),
  photo: maybe(text),
  is_delete: flag,
}) {}
export class NoticeTarget extends Model('NoticeTarget', { content: text }) {}

/** Somebody liked, commented on or answered what the reader has written. Its time is in seconds. */
export class MomentNotice extends Model('MomentNotice', {
  moment_id: int,
  operate_time: int,
  action_type: int,
  target_type: int,
  target: maybe(NoticeTarget),
  moment: maybe(NoticeMoment),
  comment: maybe(NoticeComment),
  operator: maybe(NoticeOperator),
}) {}

const oneOf = <V extends number>(known: Record<string, V>, value: number, none: V): V =>
  Object.values(known).find((one) => one === value) ?? none

export const momentNoticeActionOf = ({ actionType }: MomentNotice) =>
  oneOf(MomentNoticeAction, actionType, MomentNoticeAction.like)
export const momentNoticeTargetOf = ({ targetType }: MomentNotice) =>
  oneOf(MomentNoticeTarget, targetType, MomentNoticeTarget.moment)
