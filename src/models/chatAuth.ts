import { flag, int, Model } from './Model'

/** Whether somebody may write to another, and what they may send. `chatted`: 0 until both have written. */
export class ChatAuth extends Model('ChatAuth', { allow_send_img: flag, chatted: int }) {}

/** Why somebody may not greet. */
export const ChatRefusal = {
  /** Members may greet more people a day. */
  tooManyToday: 15_012,
  tooMany: 15_013,
  /** Members may write more often before they are answered. */
  tooOften: 15_014,
  waitForAnswer: 15_015,
} as const
