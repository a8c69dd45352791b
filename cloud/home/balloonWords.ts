import { spokenTexts } from '../spoken'

/** The letters of balloons in a new world. */
export const LETTERS = spokenTexts({
  '下班路上有一段没有路灯的路，我每天都在那里唱歌。今天有人跟着哼了下半句。': [
    'There’s a stretch without streetlights on my way home, and I always sing there. Tonight somebody hummed the next line.',
    '帰り道に街灯のない場所があって、いつもそこで歌う。今日は誰かが続きをハミングしてくれた。',
  ],
  '把手机壁纸换成了老家的麦田。地铁很挤，但口袋里有风。': [
    'My new wallpaper is the wheat field back home. The subway is packed, but there’s wind in my pocket.',
    '待ち受けを故郷の麦畑にした。地下鉄は満員だけど、ポケットの中には風がある。',
  ],
  '楼下新开了一家馄饨店，老板记住了我不吃香菜。这座城市好像认识我了。': [
    'The new dumpling place downstairs remembers that I don’t like cilantro. I think this city knows me now.',
    '近所のワンタン屋さんが、私のパクチー抜きを覚えてくれた。この街に知ってもらえた気がする。',
  ],
  '如果可以给十年前的自己发一条语音，你会说什么？只有十秒。': [
    'If you could send a voice message to yourself ten years ago, what would you say? You have ten seconds.',
    '10年前の自分にボイスメッセージを送れるなら、何て言う？時間は10秒だけ。',
  ],
  '我养的多肉死了三次，每次都在我说“它终于活了”之后。求一种夸不死的植物。': [
    'My succulent has died three times, always right after I said “it’s finally doing well”. Is there a plant that survives praise?',
    '多肉植物を3回枯らした。いつも「やっと元気になった」と言った直後に。ほめても枯れない植物、ありませんか。',
  ],
  '凌晨的便利店里，店员在跟冰柜说晚安。我也跟着说了一句。': [
    'In the shop at 2 a.m., the cashier said good night to the freezer. So I did, too.',
    '真夜中のコンビニで、店員さんが冷凍庫におやすみと言っていた。私も言ってみた。',
  ],
  '今天面试失败了，但是面试官夸我的鞋带系得很好看。': [
    'I didn’t get the job today, but they said my shoelaces were tied beautifully.',
    '今日の面接はだめだった。でも、靴ひもの結び方をほめられた。',
  ],
  '有没有人也会在超市里，替没人要的那颗歪苹果难过一下？我把它买回家了。': [
    'Does anybody else feel sorry for the crooked apple nobody wants? I took it home.',
    'スーパーで売れ残った形の悪いりんごに、ちょっと胸が痛む人いますか。連れて帰りました。',
  ],
  '爷爷学会了用表情包，现在每天给我发二十个“早上好”的荷花。': [
    'Grandpa has discovered stickers. I now get twenty “good morning” flowers a day.',
    'おじいちゃんがスタンプを覚えた。毎朝「おはよう」の花が20個届く。',
  ],
  '单排到凌晨，队友说“没事，下把我们赢”。那一把其实已经赢了。找个会笑的人一起玩。': [
    'My teammate said “never mind, we’ll win the next one”. We had just won. Looking for somebody who’d laugh about that with me.',
    '味方に「ドンマイ、次は勝とう」と言われた。勝ってたのに。これで一緒に笑える人、遊びましょう。',
  ],
  '搬了第七次家，每次都先把台灯插上。灯亮了就算到家。': [
    'Seventh time I’ve moved. I always plug in the lamp first. Once it’s on, I’m home.',
    '7回目の引っ越し。いつも最初にスタンドの明かりをつける。ついたら、そこがうち。',
  ],
  '周末想去看海，不拍照，只坐着。缺一个同样不爱说话的人。': [
    'I’d like to go to the sea this weekend. No photos, just sitting. Looking for somebody else who doesn’t talk much.',
    '週末、海に行きたい。写真は撮らず、ただ座るだけ。同じくらい無口な人、いませんか。',
  ],
  '分手第三十天，把他喜欢的那首歌从歌单里删了，又加了回来。歌没有错。': [
    'Day thirty after the breakup. I deleted his favorite song, then put it back. The song did nothing wrong.',
    '別れて30日。あの人の好きだった曲を消して、また戻した。曲に罪はない。',
  ],
  '今天的云像一条没叠好的被子。你那边的呢？': [
    'Today’s clouds look like an unmade bed. What about yours?',
    '今日の雲は、たたみ忘れた布団みたい。そっちの空はどう？',
  ],
  '考研倒计时，图书馆对面的女生每天都在同一页睡着。加油，我们俩。': [
    'Exams are close. The girl across from me in the library falls asleep on the same page every day. We can do this, you and I.',
    '試験が近い。図書館で向かいの子は、毎日同じページで寝ている。がんばろうね、私たち。',
  ],
  '奶茶店的小票上写着“今天也辛苦啦”。我把它夹进了日记里。': [
    'My tea came with a note on the receipt: “You did well today.” It’s in my diary now.',
    'お茶のレシートに「今日もおつかれさま」と書いてあった。日記にはさんだ。',
  ],
  '一个问题：如果明天不用早起，你今晚最想做的事是什么？': [
    'A question: if you could sleep in tomorrow, what would you do tonight?',
    '質問です。明日早起きしなくていいなら、今夜は何をしたい？',
  ],
  '坐反了地铁，干脆坐到终点站。终点站有一棵很大的树，树下有人在下棋。': [
    'I took the subway in the wrong direction, so I stayed on to the end. There’s a huge tree there, and people playing chess under it.',
    '地下鉄を逆方向に乗ったので、終点まで行ってみた。大きな木があって、下で将棋をさしていた。',
  ],
  '妈妈问我什么时候回家，我说快了。其实票已经买好，想看她开门的样子。': [
    'Mom asked when I’m coming home. “Soon,” I said. I have the ticket already. I want to see her face at the door.',
    '母に「いつ帰るの」と聞かれて「そのうち」と答えた。ほんとは切符を買ってある。ドアを開ける顔が見たくて。',
  ],
  '房东家的小孩给我画了一张像，头发只有三根。他说是按实际情况画的。': [
    'My landlord’s little boy drew my portrait, with three hairs. He says he draws what he sees.',
    '大家さんの子が似顔絵を描いてくれた。髪は3本。見たままだそうです。',
  ],
  '最近学着把“对不起”换成“谢谢你等我”。感觉整个人都直起来了一点。': [
    'I’m learning to say “thank you for waiting” instead of “sorry I’m late”. I stand a little straighter.',
    '「ごめん」の代わりに「待ってくれてありがとう」と言う練習中。少し背筋がのびた気がする。',
  ],
  '有人记得小时候那种会发光的溜溜球吗？我在旧箱子里找到了，还会亮。': [
    'Remember those yo-yos that lit up? I found mine in an old box. It still glows.',
    '子どものころの光るヨーヨー、覚えてる？古い箱から出てきた。まだ光る。',
  ],
  '今天对镜子练习了十分钟微笑，出门第一个遇见的是邻居的狗。它很满意。': [
    'I practiced smiling in the mirror for ten minutes. The first one I met was the neighbor’s dog. It approved.',
    '鏡の前で10分、笑顔の練習をした。最初に会ったのは隣の犬。満足そうだった。',
  ],
  '我住在二十三楼，晚上能看见很多窗户。挥挥手的话，也许你正好抬头。': [
    'I live on the 23rd floor and see many windows at night. If I wave, maybe you’ll look up.',
    '23階に住んでいて、夜はたくさんの窓が見える。手を振ったら、あなたがちょうど見上げるかも。',
  ],
  '刚刚把一件想了三年的事做完了。没有人知道，所以告诉你。': [
    'I’ve just finished something I’d been putting off for three years. Nobody knows, so I’m telling you.',
    '3年間ずっと考えていたことを、今やり終えた。誰も知らないから、あなたに伝えます。',
  ],
  '外卖小哥说楼下的桂花开了，让我下去闻闻。我穿着拖鞋就去了。': [
    'The delivery man told me the tree downstairs is in bloom and that I should smell it. I went in my slippers.',
    '配達の人が「下の金木犀が咲いてますよ」と教えてくれた。スリッパのまま見に行った。',
  ],
  '求推荐一部看完想给朋友打电话的电影。': [
    'Can you recommend a movie that makes you want to call a friend?',
    '見終わったら友だちに電話したくなる映画、教えてください。',
  ],
  '明天要去见一个认识了六年、从没见过面的网友。紧张到把衬衫熨了两遍。': [
    'Tomorrow I’m meeting a friend I’ve known online for six years. I’m so nervous, I ironed my shirt twice.',
    '明日、6年来のネットの友だちに初めて会う。緊張して、シャツに2回アイロンをかけた。',
  ],
  '这个气球飘了很久才到你手里吧？辛苦了，坐下来歇一会儿。': [
    'This balloon must have come a long way to you. Sit down and rest for a moment.',
    'この気球、ずいぶん遠くから届いたでしょう。おつかれさま、少し座って休んでいって。',
  ],
})

/** Letters that are spoken: the text only says what one hears. */
export const SPOKEN_LETTERS = spokenTexts({
  '给陌生的你念一首很短的诗。': [
    'A very short poem for you, whoever you are.',
    '見知らぬあなたに、とても短い詩を読みます。',
  ],
  '学了三天口哨，终于吹出了第一句。送给你。': [
    'Three days of learning to whistle, and here’s my first line. It’s yours.',
    '口笛を3日練習して、やっと最初のひとふし。あなたに贈ります。',
  ],
  '下雨了，录下来给睡不着的人听。': [
    'It’s raining. I recorded it for those who can’t sleep.',
    '雨が降ってきた。眠れない人のために録音しました。',
  ],
  '我在学怎么好好说再见。你有什么经验吗？': [
    'I’m learning how to say goodbye well. Any advice?',
    '上手なさよならの言い方を勉強中。コツはありますか。',
  ],
  '给你学一下我家猫早上五点叫我起床的声音。': [
    'This is how my cat wakes me at five in the morning.',
    'うちの猫が朝5時に私を起こす声、まねします。',
  ],
  '吉他新换了弦，第一个和弦想弹给不认识的人。': [
    'New strings on my guitar. The first chord is for a stranger.',
    'ギターの弦を張り替えた。最初のコードは、知らない誰かに。',
  ],
  '我有一个很冷的笑话，憋了一整天。': [
    'I’ve been holding back a terrible joke all day.',
    'すごく寒いダジャレを、一日じゅう我慢していました。',
  ],
  '刚跑完人生第一个五公里，心跳还没有慢下来。你听。': [
    'I’ve just run five kilometers for the first time ever. My heart is still racing. Listen.',
    '人生初の5キロを走り終えたところ。まだ心臓がどきどきしてる。聞いて。',
  ],
  '深夜电台的最后一首歌放完了，还不想关机。陪你待到天亮。': [
    'The last song on late-night radio is over, and I don’t want to switch off yet. I’ll stay with you till dawn.',
    '深夜ラジオの最後の曲が終わった。まだ消したくないから、朝まで付き合うね。',
  ],
  '用方言说一句“我想你了”，你猜猜是哪里。': [
    '“I miss you” in my home dialect. Guess where I’m from.',
    '方言で「会いたいよ」と言います。どこの言葉か当ててみて。',
  ],
  '哄睡专线开通：从一数到一百，中间会偷懒。': [
    'Bedtime hotline: I’ll count to a hundred for you, and skip a few.',
    '寝かしつけホットライン開通。1から100まで数えます。途中さぼります。',
  ],
})

/** What residents answer to a balloon, whatever stood in its letter. */
export const BALLOON_ANSWERS = spokenTexts({
  '接住你的热气球啦，今晚的风刚好往我这边吹': [
    'Caught your balloon! The wind was blowing my way tonight',
    'あなたの気球、受け取ったよ。今夜は風がこっち向きだった',
  ],
  '读了两遍。第二遍是笑着读的': ['I read it twice. The second time with a smile', '2回読んだ。2回目は笑顔で'],
  '你这封信落在我的窗台上了，先替你晾一晾': [
    'Your letter landed on my windowsill. I’m letting it dry first',
    'お手紙、うちの窓辺に着地したよ。まずは乾かしておくね',
  ],
  '抱抱你，这句话我收进口袋了': [
    'A hug for you. I’m keeping this in my pocket',
    'ぎゅっ。この言葉、ポケットにしまっておくね',
  ],
  '隔着好几朵云，跟你挥挥手': ['Waving at you from a few clouds away', '雲をいくつかへだてて、手を振ってるよ'],
  '后来呢？我搬好小板凳了': ['And then? I’ve pulled up a chair', 'それで？いすを持ってきて待ってるよ'],
  '你写的字里有声音，我听见了': ['I can hear your voice in this', '文字なのに、声が聞こえてくるみたい'],
  '天空这么大，偏偏是我收到，真巧': [
    'Such a big sky, and it came to me of all people',
    'こんなに広い空で私に届くなんて、すごい偶然',
  ],
  '今天本来有点闷，被你这封信吹散了一点': [
    'It was a dull day until your letter blew in',
    'ぱっとしない一日だったけど、お手紙で少し晴れたよ',
  ],
  '你那边现在几点？我这边月亮很大': [
    'What time is it where you are? The moon is huge here',
    'そっちは今何時？こっちは月がすごく大きいよ',
  ],
  '我猜你是个很温柔的人，猜对了吗': [
    'I think you’re a gentle person. Am I right?',
    'きっとやさしい人だと思う。当たってる？',
  ],
  '想认识写下这句话的人，所以来了': [
    'I wanted to meet whoever wrote this, so here I am',
    'これを書いた人と話してみたくて、来ちゃった',
  ],
  '收到！回信的风已经在路上了': ['Got it! The wind is carrying my answer back', '届いたよ！返事の風も、もう吹いてる'],
  '刚好抬头看天，你的气球就来了': [
    'I looked up at the sky, and there was your balloon',
    'ふと空を見上げたら、あなたの気球が来たの',
  ],
  我把你的信读给窗外的月亮听了: ['I read your letter out to the moon', 'お手紙、窓の外の月にも読んで聞かせたよ'],
  今天收到的最好的东西就是这个: ['The best thing that reached me today', '今日届いたもので、いちばんうれしかった'],
})
