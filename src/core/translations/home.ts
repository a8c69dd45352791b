/*
 * Texts for writing, sending and answering hot-air balloon letters, keyed by their Chinese
 * wording.
 */
import type { Translations } from '.'

/**
 * Some keys begin or end with a space, as in ' 钻石'. The space belongs to the key: without it the
 * lookup finds nothing and the Chinese text is shown.
 */
export const home: Translations = {
  热气球: ['Balloon', '気球'],
  新人: ['New here', '新人'],
  写一封信: ['Write', '手紙を書く'],
  今日已有: ['Today', '今日は'],
  次回应: ['answers', '件の返事'],
  上滑关闭: ['Push up to close', '上にスワイプで閉じる'],
  立即回复: ['Answer', '返事を書く'],
  诉说此刻心情: ['What’s on your mind?', '今の気持ちを話そう'],
  '此刻，我想说...': ['Right now I want to say...', '今、伝えたいことは...'],
  '向天空说出你的悄悄话...': ['Tell the sky a secret...', '空にそっと話してみて...'],
  确认回复: ['Send', '返信する'],
  升起热气球: ['Let it fly', '気球を上げる'],
  本次免费: ['Free this time', '今回は無料'],
  '本次消耗 ': ['Costs ', '消費：'],
  ' 钻石': [' diamonds', 'ダイヤ'],
  '再写一点吧，让热气球载满你的心意～': [
    'Write a little more before it flies~',
    'もう少し書いて、気持ちをのせましょう～',
  ],
  '热气球已升空～': ['Your balloon is up in the sky~', '気球が空へ上がりました～'],
  '回复成功～': ['Answered~', '返信しました～'],
}
