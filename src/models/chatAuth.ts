import { int, Model, withDefault } from './Model'

/** Everything but `false` means yes. */
const isAllowed = { none: false, read: (json: unknown) => json !== false }

/** Whether somebody may write to another, and what they may send. `chatted`: 0 until both have written. */
export class ChatAuth extends Model('ChatAuth', { allow_send_img: isAllowed, chatted: withDefault(int, 1) }) {}

/** The server's codes when somebody may not write first. Members have higher limits, and codes of their own. */
export const ChatRefusal = {
  /** They have greeted too many people today. */
  peopleLimit: 15_012,
  memberPeopleLimit: 15_013,
  /** They have written too often to this person, who has not answered. */
  messageLimit: 15_014,
  memberMessageLimit: 15_015,
} as const
