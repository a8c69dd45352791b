import type { Translations } from '../../src/core/translations'

/** What the lucky tree and the page with its rules say. */
export const luckyTreeTexts = {
  幸运: ['Lucky', 'ラッキー'],
  幸运树: ['Lucky Tree', '幸運の木'],
  金苹果: ['Golden apple', '金のリンゴ'],
  幸运宝箱: ['Lucky chest', '幸運の宝箱'],
  水晶: ['Crystal', '水晶'],
  幸运树水滴: ['Water for the Lucky Tree', '幸運の木の水'],
  幸运树玩法: ['How the Lucky Tree works', '幸運の木の遊び方'],
  '每包肥料施一次肥，每次都会掉下一份礼物，自动放进背包。': [
    'Each pack of fertilizer feeds the tree once. Each time, a gift drops into your backpack.',
    '肥料1袋で1回。毎回ギフトがひとつ落ちて、バッグに入ります。',
  ],
  掉落概率: ['Drop rates', 'ギフトが出る確率'],
  '最大的一份每天换一次。今天是：': [
    'The top prize changes daily. Today’s is: ',
    '一番の賞品は毎日変わります。今日は：',
  ],
  幸运值: ['Luck', '幸運値'],
  '每施肥一次，幸运值加 1。第一次十连和第一次百连，幸运值翻倍。': [
    'Each feeding adds 1 luck. Your first 10 at once and your first 100 at once add twice as much.',
    '1回ごとに幸運値が1増えます。はじめての10連と100連では、増える量が2倍になります。',
  ],
  '到达终点后，从零重新开始。终点是：': [
    'Luck starts over from zero when it reaches ',
    '最大になると0に戻ります。最大は：',
  ],
  每周礼物: ['This week’s gift', '今週のギフト'],
  '一周内的施肥次数达到以后，自动获得，每周一次。从周一算起。': [
    'Feed the tree often enough in a week, and it’s yours, once a week. Weeks start on Monday.',
    '1週間に決まった回数、肥料をやると、1度だけもらえます。月曜日から数えます。',
  ],
  '每次十连得到 1 颗水晶，百连得到 10 颗，可以在幸运商店兑换。': [
    '10 at once get you 1 crystal, 100 get you 10. Redeem them in the lucky shop.',
    '10連で水晶1個、100連で10個。ラッキーショップで交換できます。',
  ],
  理性参与: ['Play responsibly', '楽しむために'],
  '掉落的礼物只能在 Lumiq 里送给别人，不能兑换现金。未成年人不能参与。': [
    'You can give these gifts to others in Lumiq, but can’t cash them out. Not for minors.',
    'もらったギフトはLumiqの中で贈れますが、換金はできません。未成年の方は参加できません。',
  ],
  ' 在幸运树下获得了 ': [' won at the Lucky Tree: ', 'さんが幸運の木で獲得：'],
  '今天的奖品已经换新，再看看吧': [
    'Today’s prizes are new. Take a look',
    '今日のギフトに変わりました。見てみてください',
  ],
  水晶不足: ['Not enough crystals', '水晶が足りません'],
  '肥料不足，先去获取水滴吧': ['Out of fertilizer. Get some water first', '肥料が足りません。まず水を手に入れましょう'],
} satisfies Translations
