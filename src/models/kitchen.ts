import { int, list, Model, text } from './Model'

/** A picture to look at while one waits. */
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
