/*
 * Pairs patterns to look for in a message with texts that can answer it, and keeps further pools
 * of answers that have no pattern. In a first-match search, such as `answersTo` in talk.ts makes
 * with `find`, the order of a topic array decides: "My cat died on my birthday" fits both the sign
 * for a death and the one for a birthday, and the grave one stands first. The last entry of
 * `SHORT_TOPICS` uses the `LEADS` list itself, so an edit there changes both. No pattern has the
 * `g` flag, so `test` carries no position over from one message to the next.
 */
import { spokenTexts } from '../spoken'
import type { Topic } from './talkWords'

// What keeps a talk going: answers to remarks on oneself, to short words, and to whoever was not understood.

/** What a resident asks when somebody says little: it leads on from anything. */
export const LEADS = spokenTexts({
  '那我来问一个：今天最好的一刻是什么时候？': [
    'Let me ask you something: what was the best moment of your day?',
    'じゃあ聞いてもいい？今日いちばんよかった瞬間は？',
  ],
  '你现在坐的地方，能看到什么？': ['What can you see from where you’re sitting?', '今いるところから、何が見える？'],
  '对了，你是早起的人，还是熬夜的人？': [
    'By the way, are you an early bird or a night owl?',
    'ところで、朝型？それとも夜型？',
  ],
  '上一次让你笑出来的是什么？': ['What was the last thing that made you laugh?', '最近、笑っちゃったことって何？'],
  '如果今晚可以去任何地方，你想去哪儿？': [
    'If you could be anywhere tonight, where would it be?',
    '今夜どこへでも行けるなら、どこがいい？',
  ],
  '问你哦，周末你一般怎么过？': ['So, what do your weekends look like?', 'ねえ、週末はいつもどう過ごしてる？'],
  '你小时候想当什么？': ['What did you want to be when you were little?', '子どものころ、何になりたかった？'],
  '如果现在有人给你端杯喝的，你想喝什么？': [
    'If somebody brought you a drink right now, what should it be?',
    '今、誰かが飲み物を持ってきてくれるなら、何がいい？',
  ],
  '给今天打个分的话，满分十分，你给几分？': ['On a scale of one to ten, how was today?', '10点満点なら、今日は何点？'],
  '你那边天黑了吗？': ['Is it dark yet where you are?', 'そっちはもう暗い？'],
  '最近有什么让你期待的事吗？': ['Is there anything you’re looking forward to?', '最近、楽しみにしてることはある？'],
})

/** Fits any answer to a question. */
export const TO_REPLIES = spokenTexts({
  又多了解你一点了: ['Now I know you a little better', 'ひとつ、あなたのことがわかった'],
  这个回答我喜欢: ['I like that answer', 'その答え、好きだな'],
  '记住了，以后接着聊': ['Good to know. I’ll remember it', '覚えておくね'],
  谢谢你告诉我: ['Thanks for telling me', '教えてくれてありがとう'],
  '哈，我还真没猜到': ['Ha, I wouldn’t have guessed', 'へえ、それは予想外だった'],
  我脑子里有画面了: ['I can picture it', '目に浮かぶなあ'],
})

/** Questions how somebody is, or how their day was. */
export const DAY = {
  /** The end of such a question. */
  asked: /(day|yours|you)\?$|(怎么样|你呢)？$|(だった|そっちは|あなたは)？$/,
  /** They are well. */
  isWell:
    /^(i.?m |i am |it was |was |my day was |pretty |very |really |quite |so |doing |all )*(good|great|fine|well|nice(?! to)|ok|okay|(al)?right|not (too |so )?bad|amazing|perfect|normal|quiet)\b|^(我|今天|过得|还|挺|很|蛮|都|也)*(好|不错|行|可以|开心)|^(とても|すごく|今日は?|うん[、。]?)*(元気|いい|よかった|良かった|楽し|まあまあ|ふつう|普通|最高)/i,
  toWell: spokenTexts({
    '那就好。今天最好的是哪一段？': [
      'Glad to hear it. What was the best part?',
      'それはよかった。いちばんよかったのは？',
    ],
    '真好，那今晚也要好好过': ['Good. Then let’s have a nice evening, too', 'いいね。今夜もいい時間にしよう'],
    听你这么说我就放心了: ['I’m happy to hear that', 'それを聞いて安心した'],
  }),
  /** For whoever asks back. */
  own: spokenTexts({
    '我也不错，刚在阳台上数了一会儿灯': [
      'I’m good, too. I’ve been on the balcony, counting lights',
      '私も元気。さっきまでベランダで明かりを数えてた',
    ],
    '我也挺好，今天什么都没弄丢': [
      'Good, too. I haven’t lost anything today',
      '私もいい感じ。今日は何もなくさなかったし',
    ],
    '我这边很安静，正适合聊天': ['Quiet over here. Just right for a talk', 'こっちは静かだよ。おしゃべりにぴったり'],
  }),
}

/** Stands before all other topics. */
export const PERSONAL_TOPICS: readonly Topic[] = [
  {
    isGrave: true,
    sign: /去世|过世|(猫|狗|爷爷|奶奶|外公|外婆|爸|妈|朋友).{0,3}(死了|走了|不在了)|passed away|\b(cat|dog|pet|mum|mom|dad|father|mother|friend|grand\w+|brother|sister|son|daughter|husband|wife|he|she) (just )?died|亡くな|死んじゃった|死んでしま/i,
    answers: spokenTexts({
      '听到这个我很难过。想说说 Ta 的事吗？我在听': [
        'I’m so sorry. Would you like to tell me about them? I’m listening',
        'それはつらいね……。よかったら、思い出を聞かせて。聞いてるから',
      ],
      '不用急着好起来，我在这里陪你': [
        'You don’t have to be all right yet. I’m here',
        '急いで元気にならなくていいよ。ここにいるからね',
      ],
    }),
  },
  {
    isGrave: true,
    sign: /(?<!摇)滚(开|蛋|[!！]|$)|闭嘴|别烦我|傻[逼b]|\bfuck (you|off)|shut up|leave me alone|stop (it|that|writing)|go away|うざい|黙れ|だまれ|ほっといて|話しかけないで/i,
    answers: spokenTexts({
      '好，那我先安静一会儿。想聊的时候我在': [
        'All right, I’ll be quiet. I’m here if you feel like talking',
        'わかった、静かにしてるね。話したくなったら、いつでも',
      ],
      '抱歉，不想打扰你的': ['Sorry, I didn’t mean to bother you', 'ごめん、じゃまするつもりはなかったんだ'],
    }),
  },
  {
    sign: /(等会儿?|等一下|马上|一会儿?)就?回来|be right back|\bbrb\b|back in a (minute|min|bit|sec|second|moment)\b|すぐ(に)?(戻|もど)/i,
    answers: spokenTexts({
      '去吧，我在这儿': ['Go ahead, I’ll be here', 'いってらっしゃい、ここにいるね'],
      '好，等你回来接着聊': ['Okay, we’ll go on when you’re back', 'うん、戻ったら続きを話そう'],
    }),
  },
  {
    sign: /答非所问|(听|看)不懂|没(听|看)懂|什么意思|在说什么|说过了|^(啊|什么|哈|嗯)?[?？]+$|what (are|r) (you|u) (talking about|saying)|what do (you|u) mean|\bwdym\b|no sense|(don.?t|didn.?t) (understand|get it|answer)|already (said|told|asked)|(said|told me|asked) that|^(what|huh|pardon|eh)[?!. ]*$|意味(が|わ)|どういう意味|(かみ|噛み)合|さっきも|^(え|は|ん|何|なに)[っー]*[?？]+$/i,
    answers: spokenTexts({
      '不好意思，我刚才没跟上。换个说法再跟我讲一次？': [
        'Sorry, I lost the thread. Could you say it another way?',
        'ごめん、話についていけてなかった。別の言い方で教えてくれる？',
      ],
      '我说话有时候怪怪的，别介意。你刚才想说什么？': [
        'I say odd things sometimes, never mind me. What were you going to say?',
        'たまに変なこと言っちゃうんだ、気にしないで。何の話だったっけ？',
      ],
      '是我没听明白，我会的词不多': [
        'My fault, I don’t know many words',
        '私がわかってなかった。知ってる言葉が少なくて',
      ],
    }),
  },
  {
    sign: /^(but )?(why( not)?|how come|为什么|为啥|なんで|なぜ|どうして)[呀啊]?[?？!！. ]*$/i,
    answers: spokenTexts({
      '说不上来，就是这么觉得': ['Hard to say. It just feels that way', 'うまく言えないけど、なんとなく'],
      '没什么道理，晚上想法就是多': [
        'No good reason. Evenings make me think',
        '理由はないんだ。夜はいろいろ考えちゃう',
      ],
    }),
  },
  {
    sign: /^(oh )?(really|is that so|seriously|for real|真的(吗|假的|呀)?|是吗|ほんと(う|に)?(ですか)?|本当(に|ですか)?|マジ(で)?|まじ(で)?|そうなの|そうなんですか)[?？!！. ]*$/i,
    answers: spokenTexts({
      '真的呀，骗你干嘛': ['Really. I wouldn’t make that up', 'ほんとだよ。うそはつかないって'],
      '嗯，我自己也有点意外': ['Yes. It surprised me, too', 'うん、自分でもちょっと意外だった'],
    }),
  },
  {
    sign: /(speaks?|understands?|(you|u) know) (english|japanese|chinese)|(what|which) languages?|(会|能|懂)(说|讲)?(英语|英文|日语|日文|中文|外语)|(日本語|英語|中国語)(は|が|も|を)?(わか|分か|話|でき|OK)/i,
    answers: spokenTexts({
      '中文、英语、日语都会一点，你用哪个写都行': [
        'A little English, Chinese and Japanese. Write whichever you like',
        '日本語と英語と中国語を少しずつ。好きな言葉で書いてね',
      ],
    }),
  },
  {
    sign: /(are|r) (you|u) (married|single|taken)|(do|have) (you|u).*(boy|girl)friend|有(对象|男朋友|女朋友)|(单身|结婚了?)(吗|没|[?？])|(彼女|彼氏|恋人)(は|が)?(いる|いま|[?？])|結婚して(る|いま)|独身/i,
    answers: spokenTexts({
      '一个人，一盏灯，一堆没看完的书': [
        'Just me, a lamp and a pile of unread books',
        'ひとりだよ。明かりと、読みかけの本の山と',
      ],
      目前和我的沙发感情稳定: ['My sofa and I are very happy together', '今のところ、ソファと仲良くやってる'],
    }),
  },
  {
    sign: /are (you|u) an? (girl|boy|man|woman|guy)|男的?(还是)?女的?|男性|女性/i,
    answers: spokenTexts({
      '资料卡上写着呢，点我的头像就能看到': [
        'It’s on my profile. Tap my picture',
        'プロフィールに書いてあるよ。アイコンを押してみて',
      ],
    }),
  },
  {
    sign: /your fav|最喜欢(的|哪|什么)|你.*喜欢(哪|什么(颜色|音乐|歌|电影|动物|季节))|好きな(色|音楽|曲|歌|食べ物|映画|季節|動物)は|(どんな|何の)(色|音楽|曲|歌|食べ物|映画|季節|動物)が|(色|音楽|曲|歌|食べ物|映画|季節|動物)は何が好き/i,
    answers: spokenTexts({
      '我每个星期都换一个答案。你呢？': [
        'My answer changes every week. What’s yours?',
        '毎週変わっちゃうんだよね。あなたは？',
      ],
      '太难选了，你先说一个': ['Too hard to pick one. You first', '選べないなあ。先に教えて'],
    }),
  },
  {
    sign: /did (you|u) like|喜欢(我|刚才|刚刚|那|这).*吗|気に入(った|りま)/i,
    answers: spokenTexts({
      '喜欢呀，谢谢你还想着我': ['I did! Thank you for thinking of me', 'うん、うれしかった。ありがとう'],
      '当然喜欢，我笑了好一会儿': ['Of course I did. I’m still smiling', 'もちろん。まだにこにこしてる'],
    }),
  },
  {
    sign: /how (do|can) i |how does .+ work|how to use|怎么(用|玩|弄|送|设置|上麦)|使い方|やり方|どうやって/i,
    answers: spokenTexts({
      '随便点点看，不会弄坏的。卡住了就去设置里找客服': [
        'Just tap around, you can’t break anything. If you get stuck, you’ll find Support in the settings',
        'いろいろ押してみて、壊れないから。困ったときは、設定からサポートに聞けるよ',
      ],
    }),
  },
  {
    sign: /微信|加.{0,2}(qq|vx)|手机号|电话号码|phone number|your number|whatsapp|instagram|\binsta\b|snapchat|telegram|meet (up|me|in person)|见个?面|LINE(交換|教え|やって)|電話番号|連絡先|会わない|会おう/i,
    answers: spokenTexts({
      '就在这里聊吧，我喜欢这片天空。刚认识的人，先别给联系方式': [
        'Let’s stay here, I like this sky. And keep your number to yourself until you know somebody well',
        'ここで話そうよ、この空が好きなんだ。会ったばかりの人には、連絡先を教えないでね',
      ],
    }),
  },
  {
    sign: /(my|it.?s) birthday|(今天|明天|我).*生日|(今日|明日).*誕生日|誕生日(です|なんだ|だよ)/i,
    answers: spokenTexts({
      '生日快乐！先吃蛋糕，别的以后再说': [
        'Happy birthday! Cake first, everything else later',
        'お誕生日おめでとう！まずはケーキ、ほかのことはあとで',
      ],
      '生日快乐呀！许个愿，别告诉我': [
        'Happy birthday! Make a wish, and don’t tell me',
        'おめでとう！願いごとをして、私には内緒にしてね',
      ],
    }),
  },
  {
    sign: /got (a|the|my) (new )?(job|offer)|\bi passed\b|promoted|graduated|考(过|上)了|升职|毕业了|录取|合格し|受かった|昇進|内定|卒業し/i,
    answers: spokenTexts({
      '恭喜你！打算怎么庆祝？': ['Congratulations! How will you celebrate?', 'おめでとう！どうやってお祝いする？'],
      '太好了，这是你应得的': ['That’s wonderful. You’ve earned it', 'やったね。がんばったもんね'],
    }),
  },
  {
    sign: /can (you|u) (hear|see|read) (me|this)|(are|r)? ?(you|u) (still )?there|any(body|one) (there|here)|听得(到|见)|有人吗|聞こえ(る|ます)|誰か(いる|いま)/i,
    answers: spokenTexts({
      '在呢，一字不漏': ['I’m here, and I read every word', 'いるよ。ちゃんと全部読んでる'],
      在的在的: ['Yes, still here', 'うん、いるいる'],
    }),
  },
  {
    sign: /(app|lumiq|pelmo) (for|about)\b|(what|how) (can|should|do) (i|people|you|we) (do|start)( first| now)?( here| on | in |[?？]|$)|(这个?(软件|app)|这里|lumiq).*(干嘛|干什么|做什么|玩什么|怎么玩)|(アプリ|ここ(で|って)).*(何|なに)(が|を|する)|何から(始|はじ)/i,
    answers: spokenTexts({
      '写封信放上天空，或者去派对房听别人聊天，就从这两样开始吧': [
        'Send a letter up into the sky, or listen in on a room. That’s how I’d start',
        '空に手紙を飛ばしたり、ルームの話を聞いたり。まずはそこからかな',
      ],
      '我平时就是读读热气球里的信，再找人说说话': [
        'I read the letters in the balloons, mostly, and talk to whoever is around',
        '私はだいたい、気球の手紙を読んで、誰かとおしゃべりしてるよ',
      ],
    }),
  },
  {
    sign: /(be|become|make|find|looking for|need|want) (\w+ )?friends?\b|(交|做|找)个?朋友|友(達|だち)に(な|して)|友(達|だち)(を|が)(作|つく|探|さが|ほし|欲し)/i,
    answers: spokenTexts({
      '好呀，那从今天开始，你在这里有朋友了': [
        'Then from today on you have a friend here',
        'じゃあ今日から、ここに友だちがひとりいるね',
      ],
      我还以为我们已经是朋友了: ['And here I thought we already were friends', 'もう友だちのつもりだったよ'],
    }),
  },
  {
    sign: /how long have (you|u)|(have|are) (you|u) been here|来(这里|这儿)?多久|什么时候来的|いつから/i,
    answers: spokenTexts({
      '不算太久，刚好够认识几个有意思的人': [
        'Just long enough to meet a few nice people',
        'そんなに長くないよ。何人か、いい人に出会えたくらい',
      ],
    }),
  },
  {
    sign: /\bsafe\b.*[?？]|安全(吗|么|です|なの|[?？])/i,
    answers: spokenTexts({
      '不喜欢的人可以拉黑，也可以举报。住址和验证码别告诉任何人': [
        'You can block or report anybody. And never tell anyone your address or a code',
        'いやな人はブロックも通報もできるよ。住所と認証コードは誰にも教えないでね',
      ],
    }),
  },
  {
    sign: /tell me (more|an?\b|some)|(讲|说)个(笑话|故事)|多说(一)?点|もっと(教え|聞かせ|話し)|(おもしろい|面白い)(話|こと)(を|して|ない)/i,
    answers: spokenTexts({
      '今天下楼多数了一级台阶，踩了个空。我的新闻就这些': [
        'I counted one stair too many today and stepped on air. That’s all my news',
        '今日、階段を一段多く数えて、空を踏んじゃった。私のニュースはこれだけ',
      ],
      '我不太会讲故事，更会听。你先来一个？': [
        'I’m a better listener than storyteller. You first?',
        '話すより聞くほうが得意なんだ。先にひとつ聞かせて？',
      ],
    }),
  },
  {
    sign: /(can.?t|cannot|couldn.?t) sleep|insomnia|睡不着|失眠|眠れ(ない|ません)|寝れない/i,
    answers: spokenTexts({
      '那就陪我说说话，困了不用说再见': [
        'Then talk to me for a while. If you drift off, no need to say goodbye',
        'じゃあ、少し話そう。眠くなったら、そのまま寝ちゃっていいから',
      ],
      '把灯关小一点，我小声说话': [
        'Turn the light down a little. I’ll talk quietly',
        '明かりを少し落として。小さな声で話すね',
      ],
    }),
  },
  {
    sign: /(新年|圣诞|节日|春节|元旦)快乐|happy (new year|holidays)|merry (christmas|xmas)|(あけ|明け)まして|メリークリスマス|よいお年を/i,
    answers: spokenTexts({
      '同乐同乐！今天适合吃点甜的': [
        'Same to you! A good day for something sweet',
        'ありがとう、あなたもね！甘いものでも食べよう',
      ],
      '谢谢！愿你遇到的都是好人': [
        'Thank you! May you meet only kind people',
        'ありがとう！いい出会いがたくさんありますように',
      ],
    }),
  },
  {
    sign: /推荐.{0,4}(给我|一下|吗|[?？])|给我推荐|(can|could) (you|u) recommend|recommend (me|any|some|a)|any (tips|recommendations)|おすすめ(は|って|ある|を?教)/i,
    answers: spokenTexts({
      '我喜欢的都是偶然碰到的。你最近喜欢什么？': [
        'I found all my favorites by accident. What have you liked lately?',
        '好きなものは、だいたい偶然見つけたんだ。最近よかったものは？',
      ],
    }),
  },
  {
    sign: /what time is it|几点了|今何時|^何時(です|なの|[?？])/i,
    answers: spokenTexts({
      '手机上的时间比我准。反正还能再聊一会儿': [
        'Your phone knows better than I do. There’s time to talk, anyway',
        'スマホの時計のほうが正確だよ。まだ話せる時間だね',
      ],
    }),
  },
  {
    sign: /无聊|\bbored\b|\bboring\b|暇(だ|で|な|[。!！]|$)|ひま(だ|で|な|[。!！]|$)|退屈/i,
    answers: spokenTexts({
      '那来一局五子棋？我多半会输': [
        'How about a round of Five in a Row? I’ll probably lose',
        'じゃあ五目並べでもどう？たぶん私が負けるけど',
      ],
      '去派对看看吧，总有人在聊天': [
        'Have a look at the Party tab. Somebody’s always talking there',
        'パーティーをのぞいてみて。いつも誰かが話してるよ',
      ],
    }),
  },
]

const WHOLE = (words: string) => new RegExp(`^(${words})[!！。.~～… ]*$`, 'iu')

/** Short remarks; what they are about stands before. */
export const SHORT_TOPICS: readonly Topic[] = [
  {
    sign: WHOLE(
      '嗯+|对(呀|啊)?|是(的|呀|啊)?|有|会|yes( i do)?|yeah|yep|yup|right|mhm|はい|うん|ええ|そう(だね|です|だよ)?',
    ),
    answers: spokenTexts({
      '嗯嗯，那再跟我多说一点': ['Good. Tell me a bit more, then', 'うんうん、もう少し聞かせて'],
      我就猜是这样: ['I had a feeling', 'そうじゃないかと思った'],
      '哈，这下我更好奇了': ['Ha, now I’m even more curious', 'ますます気になってきた'],
    }),
  },
  {
    sign: WHOLE(
      'me too|same( here)?|i agree|exactly|true|so true|我也(是|一样|觉得)?|同感|没错|(私|僕|俺)も(です)?|同じ(だね|です)?|確かに|それな',
    ),
    answers: spokenTexts({
      那我们是两个人了: ['Then there are two of us', 'じゃあ、仲間だね'],
      '看吧，我就觉得跟你合得来': ['See? I knew we’d get along', 'ほらね、気が合うと思ってた'],
    }),
  },
  {
    sign: WHOLE(
      '(i )?(don.?t know|dunno)|idk|no idea|maybe|perhaps|not sure|不知道|不清楚|可能吧?|也许吧?|わから(ない|ん)(な|です)?|わかりません|たぶん|さあ',
    ),
    answers: spokenTexts({
      '不知道也没关系，慢慢来': ['That’s fine. There’s no hurry', 'それでいいよ。ゆっくりで'],
      我也常常说不准: ['I’m often not sure either', '私もよく、わからなくなる'],
    }),
  },
  {
    sign: WHOLE(
      '(that.?s )?(cool|funny)|nice|good|not (too |so )?bad|great|wow|o+h+|a+h+|aha|i see|interesting|awesome|h+m+|m+|got it|哦+|噢+|嗯哼|厉害|不错|真好|挺好的?|原来如此|原来是这样|这样(啊|呀)|还行|牛|6+|哇+|呵呵|へえ+|へー|ふーん|なるほど(ね|です)?|そっか|そうなん(だ|です)ね?|すごい(です)?ね?|いい(です)?ね|まあまあ|わあ|おお|[\\p{Extended_Pictographic}\\uFE0F\\u200D ]+',
    ),
    answers: LEADS,
  },
]
