/**
 * Picks the form of a text that fits a number, and writes the number into it. Each Chinese key has
 * three forms, and `countIn` settles the English one by the plural rules before it chooses the
 * language. `trCount` asks it only for English and Japanese; Chinese texts it fills in by itself,
 * so those work without this table being loaded.
 */
const ENGLISH = new Intl.PluralRules('en')

/** Texts with a number in place of "#": the English form for one, the one for all others, and the Japanese one. */
export const counted = {
  '#天': ['# day', '# days', '#日'],
  个月: ['month', 'months', 'か月'],
  '已连续签到#天': ['# day in a row', '# days in a row', '#日連続'],
  '已连续#天签到并领取福利': ['Checked in # day in a row', 'Checked in # days in a row', '#日連続でチェックイン中'],
  '相识#天，让关系更亲密些吧～': [
    'You’ve known each other for # day. Get closer!',
    'You’ve known each other for # days. Get closer!',
    '知り合って#日。もっと仲良くなりましょう',
  ],
  '我们已经认识 # 天': ['Known each other for # day', 'Known each other for # days', '知り合って # 日'],
  '我们已经认识#天': ['You’ve known each other for # day', 'You’ve known each other for # days', '知り合って#日'],

  'Lumiq VIP 剩余 # 天': ['Lumiq VIP: # day left', 'Lumiq VIP: # days left', 'Lumiq VIP 残り#日'],
  'Lumiq VIP 已过期 # 天': ['Lumiq VIP ended # day ago', 'Lumiq VIP ended # days ago', 'Lumiq VIP #日前に終了'],
  '尊享 # 大特权': ['# perk', '# perks', '#つの特典'],

  '#天后结束助力': ['# day left to help', '# days left to help', '#日後に終了'],
  '#小时后结束助力': ['# hour left to help', '# hours left to help', '#時間後に終了'],
  '#分钟后结束助力': ['# minute left to help', '# minutes left to help', '#分後に終了'],
  '#秒后结束助力': ['# second left to help', '# seconds left to help', '#秒後に終了'],

  ' +#钻石，': [' +# diamond, ', ' +# diamonds, ', ' +#ダイヤ、'],
  '需 # 钻石': ['for # diamond', 'for # diamonds', '必要：#ダイヤ'],
  '本次消耗 # 钻石': ['Costs # diamond', 'Costs # diamonds', '消費：#ダイヤ'],

  '展开#条回复': ['Show # reply', 'Show # replies', '#件の返信を表示'],
  '#星': ['# star', '# stars', '星#つ'],

  '#次': ['# draw', '# draws', '#回'],
  '本周抽奖#次自动获得：': ['# draw this week gets you: ', '# draws this week get you: ', '今週#回で獲得：'],
  '本周抽奖达到 # 次，可自动获得 ': [
    'After # draw in a week you get: ',
    'After # draws in a week you get: ',
    '1週間に#回抽選するともらえる：',
  ],
  '本周抽奖达到 # 次，额外获得了': [
    'You drew # time this week. You also got',
    'You drew # times this week. You also got',
    '今週#回抽選し、さらに獲得しました',
  ],
  '每周参与幸运树抽奖#次，额外赠送@（不占用抽奖次数）。': [
    'Draw # time in a week and you also get: @ (it doesn’t use a draw).',
    'Draw # times in a week and you also get: @ (it doesn’t use a draw).',
    '1週間に#回抽選すると、@をプレゼント（抽選回数は減りません）。',
  ],

  '共 # 项': ['# entry', '# entries', '全#件'],
  '已加载 # 个存储项': ['# entry loaded', '# entries loaded', '#件を読み込みました'],
} satisfies Readonly<Record<string, readonly [one: string, other: string, ja: string]>>

/** A Chinese text with "#" for a number. */
export type CountedText = keyof typeof counted

/** The text with its number: "1 day", "2 days". */
export function countIn(language: 'zh' | 'en' | 'ja', text: CountedText, count: number): string {
  // Three forms here, where the other tables have two: a Japanese form put second would be shown
  // as the English plural.
  const [one, other, ja] = counted[text]
  // English has 'one' for 1 and 'other' for the rest of the whole numbers from 0 up: 0 gives '#
  // days', and so does 21.
  const english = ENGLISH.select(count) === 'one' ? one : other
  // With a string as its pattern, `replace` changes the first "#" only, so a form can hold one
  // number at most. '#天' with 2 gives '2 days' in English and '2天' in Chinese. 个月 has no "#" and
  // comes back as the bare word, 'month' or 'months'. An "@" is left for the caller to fill.
  return { zh: text, en: english, ja }[language].replace('#', String(count))
}
