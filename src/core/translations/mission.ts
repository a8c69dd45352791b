/*
 * Holds the English and Japanese wording for daily check-ins and rewards, keyed by the Chinese
 * text.
 */
import type { Translations } from '.'

/**
 * 福利中心 also stands in mine.ts: change both together. The # of 第#天 stays in both forms.
 */
export const mission = {
  福利中心: ['Rewards', '特典'],
  新手福利: ['First steps', 'はじめての特典'],
  每日福利: ['Every day', '毎日の特典'],
  每日签到: ['Daily check-in', '毎日のチェックイン'],
  立即签到: ['Check in', 'チェックイン'],
  已签到: ['Checked in', 'チェックイン済み'],
  签到失败: ['Couldn’t check in', 'チェックインできませんでした'],
  领取奖励失败: ['Couldn’t claim your reward', '報酬を受け取れませんでした'],
  领取成功: ['You got', '受け取りました'],
  好哒: ['Nice', 'やった'],
  '第#天': ['Day #', '#日目'],
  领取: ['Claim', '受取'],
  已完成: ['Done', '達成'],
  审核中: ['In review', '審査中'],
  前往: ['Go', '行く'],
} satisfies Translations
