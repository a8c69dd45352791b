import type { Translations } from '.'

export const mine = {
  动态: ['Moments', '投稿'],
  守护: ['Guards', '守護'],
  关系: ['Bonds', '関係'],
  更换头像: ['Change photo', '写真を変更'],
  // The label over the number of people one follows. Without the space it is the button.
  '关注 ': ['Following', 'フォロー中'],
  粉丝: ['Followers', 'フォロワー'],
  福利中心: ['Rewards', '特典'],
  功能许愿: ['Ideas', 'ご要望'],
  装扮中心: ['Dress up', '着せ替え'],
  我的背包: ['Backpack', 'バッグ'],
  有新内容: ['New items', '新着あり'],
  钻石: ['Diamonds', 'ダイヤ'],
  折扣: ['Sale', '割引'],
  '剩余#': ['# left', '残り#'],
  '过期#': ['Expired # ago', '#前に終了'],
  天: ['d', '日'],
  小时: ['h', '時間'],
  分钟: ['min', '分'],
  秒: ['s', '秒'],
} satisfies Translations
