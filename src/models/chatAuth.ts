import { int, Model, or } from './Model'

/** What is no clear refusal allows it. */
const isAllowed = { none: false, read: (json: unknown) => json !== false }

/** Whether somebody may write to another, and what they may send. `chatted`: 0 until both have written. */
export class ChatAuth extends Model('ChatAuth', { allow_send_img: isAllowed, chatted: or(int, 1) }) {}

/** Why somebody may not greet. */
export const ChatRefusal = {
  /** Members may greet more people a day. */
  tooManyToday: 15_012,
  tooMany: 15_013,
  /** Members may write more often before they are answered. */
  tooOften: 15_014,
  waitForAnswer: 15_015,
} as const
