/** What the sky says, and what it suggests. */
export const homeTexts: Record<string, readonly [en: string, ja: string]> = {
  '今天的信已经读完啦，明天再来看看吧': [
    'You have read today’s letters. Come back tomorrow',
    '今日の手紙はもう読み終わりました。また明日どうぞ',
  ],
  '天空里暂时没有新的信，升起一个热气球等等看吧': [
    'No new letters in the sky just now. Send up a balloon and wait for an answer',
    '空に新しい手紙はまだありません。気球を上げて返事を待ってみましょう',
  ],
  '今天的热气球都升空啦，明天再来吧': [
    'All of today’s balloons are up. Come back tomorrow',
    '今日の気球はすべて空の上です。また明日どうぞ',
  ],
  '今天的回信次数用完啦，明天再来吧': [
    'You have written enough answers for today. Come back tomorrow',
    '今日の返信はここまでです。また明日どうぞ',
  ],
  '今天的缘分已经用完啦，明天再来吧': [
    'Fate has done enough for today. Come back tomorrow',
    '今日のご縁はここまでです。また明日どうぞ',
  ],
  这段声音无法使用: ['This recording can’t be used', 'この録音は使えません'],
  '今天的提交次数用完啦，明天再来吧': [
    'You can hand in no more today. Come back tomorrow',
    '今日はもう提出できません。また明日どうぞ',
  ],
  这两个表情做不成菜: ['These two can’t be cooked', 'この二つは料理できません'],
  先做一道表情吧: ['Cook something first', '先に一品作ってみましょう'],
  冒泡的: ['Fizzy ', 'しゅわしゅわ'],
  汽水: ['Soda', 'ソーダ'],
  心动的: ['Lovestruck ', 'ときめき'],
  棉花糖: ['Candyfloss', 'わたあめ'],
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
    'You are about to bubble over today. ',
    '今日のあなたは、開けたとたんに泡があふれそう。',
  ],
  '适合找一个爱笑的人碰杯。': ['Raise a glass with somebody who laughs a lot.', 'よく笑う人と乾杯しましょう。'],
  '心里好像住进了一只小鹿，': ['Your heart skips like a fawn. ', '胸の中で子鹿がはねています。'],
  '有些话甜的时候说最好。': [
    'Some things are best said while they are sweet.',
    '甘いうちに言ったほうがいい言葉もあります。',
  ],
  '一肚子的小主意快要藏不住了，': ['You can hardly hide all your ideas. ', 'いたずら心が隠しきれません。'],
  '找个同伙一起闹一闹吧。': ['Find a partner in crime.', '仲間を見つけて一緒に遊ぼう。'],
  '脑袋里只剩下一片很慢的云，': ['There is one slow cloud in your head. ', '頭の中には、ゆっくり流れる雲がひとつ。'],
  '不说话也没关系，有人陪着就好。': ['No need to talk. Company is enough.', '話さなくても、誰かがそばにいれば十分。'],
  '心里正下着一场小雨，': ['It is raining a little inside you. ', '心に小雨が降っています。'],
  '雨停之前，先借一把伞给自己。': ['Lend yourself an umbrella until it stops.', 'やむまで、自分に傘を貸してあげて。'],
  '今天谁都别惹你，': ['Nobody should cross you today. ', '今日は誰も怒らせないほうがよさそう。'],
  '讲出来，火就小了一半。': ['Talk about it, and half the fire is out.', '話せば、火は半分になります。'],
  '你的频道今天有点特别，': ['You are on a channel of your own today. ', '今日のあなたは特別なチャンネル。'],
  '总有一个人刚好收得到。': ['Somebody out there can hear it.', 'きっと誰かが受信できます。'],
  '今天的心情长出了新叶子，': ['Your mood has grown new leaves. ', '今日の気分に新しい葉が出ました。'],
  '带一个人进来看看吧。': ['Show somebody around.', '誰かを案内してみましょう。'],
  这封信已经飘远了: ['This letter has drifted away', 'この手紙はもう遠くへ行きました'],
  '写点什么再升空吧～': ['Write something first~', '何か書いてから上げましょう～'],

  '今天有一件很小的事让我笑了，想讲给你听：': [
    'A very small thing made me smile today. Let me tell you:',
    '今日、とても小さなことで笑いました。聞いてください：',
  ],
  '如果现在可以马上出发，你最想去哪里？我想去看海。': [
    'If you could leave right now, where would you go? I would go and see the sea.',
    '今すぐ出発できるなら、どこへ行きたい？私は海を見に行きたいです。',
  ],
  '最近单曲循环的一首歌是什么？我拿我的跟你换。': [
    'Which song do you have on repeat? I will trade you mine.',
    '最近リピートしている曲は？私の一曲と交換しましょう。',
  ],
  '睡不着的时候你会想些什么？我在想明天的早餐。': [
    'What do you think of when you can’t sleep? I think of breakfast.',
    '眠れないとき、何を考えますか？私は明日の朝ごはんです。',
  ],
  '想找一个可以一起打游戏、输了也会笑的朋友。': [
    'Looking for a friend to play with who laughs when we lose.',
    '負けても笑える、一緒にゲームをする友だちを探しています。',
  ],
  '今天有点累，不想听道理，只想有人说一句“辛苦啦”。': [
    'I’m tired today. No advice, please. Just somebody who says “well done”.',
    '今日は少し疲れました。助言はいらないから「おつかれさま」と言ってほしい。',
  ],
  '来玩个小问答：回到三天前，你最想改变什么？': [
    'A little question: back three days ago, what would you change?',
    'ちょっと質問：三日前に戻れたら、何を変えたい？',
  ],
  '我这里的天空是橘子色的，你那边呢？': [
    'The sky is orange where I am. And yours?',
    'こちらの空はみかん色です。そちらは？',
  ],
}
