/*
 * Asks for the price of a dish, cooks it and looks for its match, and keeps the device's stored
 * dish in step: cooking stores it and matching removes it.
 */
import { EmojiKitchenDish, EmojiKitchenResult } from '../../models/kitchen'
import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'
import { thenRefresh } from '../../net/thenRefresh'
import { whenDone } from '../../net/whenDone'
import { emojiMergeKey } from './emojiPairs'
import { forgetDish, keepDish } from './keptDish'

/** What the next dish costs. */
export const checkEmojiKitchen = () =>
  AppRequest.get('/api/v1/awesome/emoji_kitchen/check', { dataKey: 'consume_diamond', as: int })

export function mergeEmojiKitchen(left: string, right: string) {
  // The name in countsOnce is the one that keepLateDish compares with, and it turns these two keys
  // back into emoji. Change either here alone and a dish finished late is not restored properly.
  const request = AppRequest.post('/api/v1/awesome/emoji_kitchen/merge', {
    data: { left: emojiMergeKey(left), right: emojiMergeKey(right) },
    as: EmojiKitchenResult,
    countsOnce: '做表情',
  })
  const kept = whenDone(request, (result) => {
    if (result) keepDish(EmojiKitchenDish.of({ left, right, result }))
  })
  return thenRefresh('dishes', kept)
}

export const matchEmojiKitchen = (mergeId: number) =>
  whenDone(
    AppRequest.post('/api/v1/awesome/emoji_kitchen/match', {
      data: { merge_id: mergeId },
      dataKey: 'match_id',
      as: int,
      countsOnce: true,
    }),
    forgetDish,
  )
