import { int, list, Model, text } from './Model'

/** An emoji with a text, shown while the person waits for a match. */
export class EmojiKitchenTips extends Model('EmojiKitchenTips', { emoji: text, title: text }) {}

/** What two emoji were cooked into: a picture, a name for the mood, and a comment. */
export class EmojiKitchenResult extends Model('EmojiKitchenResult', {
  merge_id: int,
  emoji: text,
  title: text,
  content: text,
  diamond_balance: int,
  match_tips: list(EmojiKitchenTips),
}) {}
