/*
 * Models for what earns a person diamonds: tasks, in a newbie and a daily list, and a week of
 * check-ins whose days each have their own amount.
 */
import { flag, int, list, Model, text } from './Model'

/**
 * `MissionItemModel` reads `status` as a plain int, so a number outside these four is not refused.
 */
export const TaskStatus = { notCompleted: 0, canReceive: 1, completed: 2, reviewing: 3 } as const

/** A task that earns diamonds. */
export class MissionItemModel extends Model('MissionItemModel', {
  id: int,
  icon: text,
  title: text,
  description: text,
  diamond_amount: int,
  status: int,
  progress: int,
  full_progress: int,
  deeplink: text,
}) {}

export class MissionModel extends Model('MissionModel', {
  newbie_tasks: list(MissionItemModel),
  daily_tasks: list(MissionItemModel),
  welfare_popup: flag,
}) {}

export class CheckinInfo extends Model('CheckinInfo', { title: text, day: int, diamond_amount: int }) {}

/** The week of daily check-ins: `todayCheckinDay` is 1 to 7. */
export class SigningModel extends Model('SigningModel', {
  today_finished: flag,
  today_checkin_day: int,
  checkin_infos: list(CheckinInfo),
  continuous_days: int,
}) {}
