/*
 * Holds the English and Japanese wording for looking at somebody's profile, keyed by the Chinese
 * text.
 */
import type { Translations } from '.'

export const personal = {
  聊一聊: ['Chat', '話してみる'],
  在线: ['Online', 'オンライン'],
  查看照片: ['View photos', '写真を見る'],
  '这个人很懒，什么都没有留下...': ['A person of few words…', 'まだ何も書かれていません…'],
  点击听一下我的声音吧: ['Tap to hear my voice', 'タップして声を聞いてね'],
  移出黑名单失败: ['Couldn’t unblock', 'ブロックを解除できませんでした'],
} satisfies Translations
