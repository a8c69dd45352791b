import { int, Model, withDefault } from './Model'

/** Everything but `false` means yes. */
const isAllowed = { none: false, read: (json: unknown) => json !== false }

/** Whether somebody may write to another, and what they may send. `chatted`: 0 until both have written. */
export class ChatAuth extends Model('ChatAuth', { allow_send_img: isAllowed, chatted: withDefault(int, 1) }) {}

/** The server's codes when somebody may not write first. */
export const ChatRefusal = {
  /** Members may greet more people a day. */
  tooManyToday: 15_012,
  tooMany: 15_013,
  /** Members may write more often before they are answered. */
  tooOften: 15_014,
  waitForAnswer: 15_015,
} as const
