import { int, list, Model, maybe, text } from './Model'

/** An emoji with a text, shown while the person waits for a match. */
export class EmojiKitchenTips extends Model('EmojiKitchenTips', { emoji: text, title: text }) {}

/** What two emoji were cooked into: a picture, a name for the mood, and a comment. */
export class EmojiKitchenResult extends Model('EmojiKitchenResult', {
  merge_id: int,
  emoji: text,
  title: text,
  content: text,
  diamond_balance: maybe(int),
  match_tips: list(EmojiKitchenTips),
}) {}

/** A dish that was cooked and not matched yet, with its two emoji, as this device keeps it. */
export class EmojiKitchenDish extends Model('EmojiKitchenDish', {
  left: text,
  right: text,
  result: EmojiKitchenResult,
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
