import { EmojiKitchenCheck, EmojiKitchenResult } from '../../models/kitchen'
import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'
import { thenRefresh } from '../../net/thenRefresh'

export const checkEmojiKitchen = () => AppRequest.get('/api/v1/awesome/emoji_kitchen/check', { as: EmojiKitchenCheck })

export const mergeEmojiKitchen = (left: string, right: string) =>
  thenRefresh(
    'dishes',
    AppRequest.post('/api/v1/awesome/emoji_kitchen/merge', {
      data: { left, right },
      as: EmojiKitchenResult,
      countsOnce: '做表情',
    }),
  )

export const matchEmojiKitchen = (mergeId: number) =>
  AppRequest.post('/api/v1/awesome/emoji_kitchen/match', {
    data: { merge_id: mergeId },
    dataKey: 'match_id',
    as: int,
    countsOnce: true,
  })
