import type { Translations } from '../../src/core/translations'

/** What balloons, the emoji kitchen and voice cards say. */
export const homeTexts = {
  '今天的信已经读完啦，明天再来看看吧': [
    'You’ve read today’s letters. Come back tomorrow',
    '今日の手紙はすべて読み終わりました。また明日お越しください',
  ],
  '天空里暂时没有新的信，升起一个热气球等等看吧': [
    'No new letters in the sky right now. Send up a balloon and wait for a reply',
    '空に新しい手紙はまだありません。気球を上げて返信を待ってみましょう',
  ],
  '今天的热气球都升空啦，明天再来吧': [
    'All your balloons for today are up. Come back tomorrow',
    '今日の気球はすべて空の上です。また明日お越しください',
  ],
  '今天的回信次数用完啦，明天再来吧': [
    'No replies left for today. Come back tomorrow',
    '今日の返信はここまでです。また明日お越しください',
  ],
  '今天的缘分已经用完啦，明天再来吧': [
    'No matches left for today. Come back tomorrow',
    '今日のご縁はここまでです。また明日お越しください',
  ],
  这段声音无法使用: ['This recording can’t be used', 'この録音は使えません'],
  '今天的提交次数用完啦，明天再来吧': [
    'No submissions left for today. Come back tomorrow',
    '今日はもう送信できません。また明日お越しください',
  ],
  这两个表情做不成菜: ['These two can’t be cooked', 'この二つは料理できません'],
  先做一道表情吧: ['Cook something first', '先に一品作ってみましょう'],
  冒泡的: ['Fizzy ', 'しゅわしゅわ'],
  汽水: ['Soda', 'ソーダ'],
  心动的: ['Lovestruck ', 'ときめき'],
  棉花糖: ['Cotton candy', 'わたあめ'],
  调皮的: ['Cheeky ', 'いたずら'],
  跳跳糖: ['Popping candy', 'はじけるキャンディ'],
  放空的: ['Dreamy ', 'ぼんやり'],
  云朵: ['Cloud', '雲'],
  下雨的: ['Rainy ', '雨ふり'],
  小蘑菇: ['Mushroom', 'きのこ'],
  冒火的: ['Fiery ', 'ぷんぷん'],
  小辣椒: ['Chili', 'とうがらし'],
  神秘的: ['Mysterious ', 'なぞの'],
  小怪兽: ['Monster', 'かいじゅう'],
  春天的: ['Springtime ', '春の'],
  小花园: ['Garden', '花園'],
  '今天的你一打开就会冒泡，': [
    'You’re about to bubble over today. ',
    '今日のあなたは、開けたとたんに泡があふれそうです。',
  ],
  '适合找一个爱笑的人碰杯。': ['Raise a glass with someone who laughs a lot.', 'よく笑う人と乾杯しましょう。'],
  '心里好像住进了一只小鹿，': ['Your heart skips like a fawn. ', '胸の中で子鹿がはねています。'],
  '有些话甜的时候说最好。': [
    'Some things are best said while they are sweet.',
    '甘いうちに言ったほうがいい言葉もあります。',
  ],
  '一肚子的小主意快要藏不住了，': ['You’re full of little ideas today. ', 'いたずら心が隠しきれません。'],
  '找个同伙一起闹一闹吧。': ['Find a partner in crime.', '仲間を見つけて一緒に遊びましょう。'],
  '脑袋里只剩下一片很慢的云，': [
    'There’s one slow cloud in your head. ',
    '頭の中に、ゆっくり流れる雲がひとつ浮かんでいます。',
  ],
  '不说话也没关系，有人陪着就好。': ['No need to talk. Company is enough.', '話さなくても、誰かがそばにいれば十分。'],
  '心里正下着一场小雨，': ['It’s raining a little inside you. ', '心に小雨が降っています。'],
  '雨停之前，先借一把伞给自己。': [
    'Until the rain stops, lend yourself an umbrella.',
    '雨がやむまで、自分に傘を貸してあげましょう。',
  ],
  '今天谁都别惹你，': ['No one should mess with you today. ', '今日のあなたは、怒らせないほうがよさそうです。'],
  '讲出来，火就小了一半。': ['Say it out loud, and it’s only half as bad.', '話せば、気持ちは半分軽くなります。'],
  '你的频道今天有点特别，': ['You’re on your own channel today. ', '今日のあなたは特別なチャンネルです。'],
  '总有一个人刚好收得到。': ['Someone out there is on your wavelength.', 'きっと誰かに届きます。'],
  '今天的心情长出了新叶子，': ['Your mood has grown new leaves. ', '今日の気分に新しい葉が出ました。'],
  '带一个人进来看看吧。': ['Invite someone in.', '誰かを招いてみましょう。'],
  '你们今天的心情，刚好能做一道甜点': [
    'Your two moods make a fine dessert today',
    '二人の今日の気分で、デザートがひとつできました',
  ],
  '一个人的多云，遇上另一个人的转晴': [
    'One is a little cloudy, the other is clearing up',
    '一人のくもり空が、もう一人の晴れ間に出会いました',
  ],
  '这两份心情放在一起，味道刚刚好': [
    'Put together, your two moods taste just right',
    '二つの気分を合わせると、ちょうどいい味です',
  ],
  你们看向了同一片天空: ['You two are looking at the same sky', '二人は同じ空を見ています'],
  默契度: ['In tune', 'シンクロ率'],
  这封信已经飘远了: ['This letter has drifted away', 'この手紙はもう遠くへ行きました'],
  '写点什么再升空吧～': ['Write something first', '何か書いてから上げましょう'],
} satisfies Translations
