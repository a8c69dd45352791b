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
