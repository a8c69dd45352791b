import { type Spoken, spoken, spokenTexts } from '../spoken'

// What residents answer, by the words that they know in a message. Each answer has to fit a question about its topic
// as well as a remark on it.

export interface Topic {
  /** Words in any language. */
  sign: RegExp
  /**
   * `answersTo` hands such a list on as it is, without copying, so callers share it and it has to
   * stay unchanged; `readonly` lets the type checker hold them to that. Beside it goes a second
   * list for when these texts have all been heard, and for a grave topic that second list is
   * empty. Two topics may point to the same list, as the last of `SHORT_TOPICS` does with `LEADS`.
   * The order matters to talk.test.ts, which expects the first text, so add new ones at the end.
   */
  answers: readonly Spoken[]
  /** Nothing else may answer it, also when it was said before. */
  isGrave?: true
}

/** A question that is given back, also behind an answer. */
export const ASKS_BACK =
  /(^|[\s,，。.!！、])(那?你呢|and (you|u|yours)|(what|how) about (you|u|yours)|wbu|hbu|(あなた|そっち|きみ|君|そちら)は)[?？!！。.~～\s]*$/i

/** The first topic that fits counts: what is asked plainly stands before greetings, which many messages begin with. */
export const TOPICS: readonly Topic[] = [
  {
    isGrave: true,
    sign: /机器人|真人|人工智能|\bAI\b|\bbots?\b|\brobot|are you real|are you human|real person|ボット|ロボット|本物の人|人間ですか/i,
    answers: spokenTexts({
      '我是这片小天空里的居民，不是真人。会说的话不多，但很乐意陪你': [
        'I’m one of the little characters who live in this sky, not a real person. I don’t know many words, but I like company',
        'この小さな空に住むキャラクターで、本物の人ではないんだ。言葉は少ないけど、おしゃべりは好きだよ',
      ],
      '不是真人哦，我是一直住在这里的小伙伴': [
        'Not a real person, no. I just live here and keep people company',
        '人間じゃないよ。ここに住んでいる、話し相手みたいなもの',
      ],
    }),
  },
  {
    sign: /第一(天|次|晚)|新来|刚(来|下载|注册|到)|新人|first (day|time|evening|night)|(i.?m|i am) new|new here|just (joined|signed up|arrived)|初めて|はじめて|今日から|始めたばかり|新入り/i,
    answers: spokenTexts({
      '欢迎呀！慢慢逛，这里的人都挺好聊的': [
        'Welcome! Take your time. People here are easy to talk to',
        'ようこそ！ゆっくり見ていって。ここの人はみんな話しやすいよ',
      ],
      '欢迎欢迎。我第一天来的时候，光是听别人聊天就听了一晚上': [
        'Welcome! On my first day I just listened to people talk all evening',
        'ようこそ。私は初日、ひと晩じゅうみんなの話を聞いてただけだったよ',
      ],
      '那今天算是个纪念日了。先去放个热气球吧，很好玩': [
        'Then today is a little anniversary. Try sending up a balloon, it’s fun',
        'じゃあ今日は記念日だね。まずは気球を上げてみて、楽しいよ',
      ],
      '有什么不知道怎么用的，问我就好': [
        'If you can’t find something, just ask me',
        'わからないことがあったら、気軽に聞いてね',
      ],
    }),
  },
  {
    sign: /最近(怎么样|好吗|如何|还好)|你好吗|过得(怎么样|好吗|如何)|还好吗|今天(怎么样|如何|过得)|how are (you|u)|how.?s it going|how.?s your|how (was|is) (your|the) |how have you been|how do you do|元気(です|？|\?|に|$)|調子(は|どう)|今日は?どう/i,
    answers: spokenTexts({
      '挺好的，刚泡了杯茶。你呢？': [
        'Pretty good, I just made some tea. How about you?',
        '元気だよ。ちょうどお茶をいれたところ。そっちは？',
      ],
      '今天过得慢慢的，很舒服。你今天怎么样？': [
        'A slow day, the nice kind. How was yours?',
        'のんびりした、いい一日だったよ。そっちはどうだった？',
      ],
      '还不错，收到你的消息就更好了': [
        'Not bad, and better since your message',
        'まあまあかな。メッセージが来て、もっとよくなった',
      ],
      '有一点累，不过心情不错。你呢？': [
        'A bit tired, but in a good mood. And you?',
        'ちょっと疲れてるけど、気分はいいよ。あなたは？',
      ],
    }),
  },
  {
    sign: /(?<!喜欢|爱)(干嘛|干什么|干啥|做什么|忙什么|忙啥)|what are (you|u) (doing|up to)|what.?s up|^sup\b|whatcha|\bwyd\b|何して|なにして|何をして/i,
    answers: spokenTexts({
      '在窗边发呆，顺便跟你聊天': [
        'Looking out of the window, and talking to you',
        '窓の外を眺めながら、あなたと話してる',
      ],
      '刚洗完碗，正准备听会儿歌。你在忙什么？': [
        'Just did the dishes, now some music. What are you up to?',
        '洗い物が終わって、これから音楽。そっちは何してるの？',
      ],
      '在整理以前的照片，翻到好多想不起来的地方': [
        'Sorting old photos. I can’t remember half of these places',
        '昔の写真を整理中。どこだか思い出せない場所ばっかり',
      ],
      '躺着，什么也没干，理直气壮': [
        'Lying down, doing nothing, and proud of it',
        'ごろごろしてる。堂々と、なんにもしてない',
      ],
    }),
  },
  {
    sign: /爱好|兴趣|喜欢(做|干)?什么|平时.*(玩|做)(?!饭|菜)|\bhobb|what do (you|u) (like|enjoy)(( to do| doing)\b|( most| best)?\W*$)|free time|for fun|on weekends|趣味|好きなこと|何が好き|休みの日/i,
    answers: spokenTexts({
      '喜欢散步，走到哪儿算哪儿。你呢？': [
        'Long walks to nowhere in particular. What about you?',
        'あてのない散歩が好き。あなたは？',
      ],
      '收集声音：雨声、火车声、别人的笑声': [
        'I collect sounds: rain, trains, people laughing',
        '音を集めること。雨とか、電車とか、誰かの笑い声とか',
      ],
      '最近迷上了做面包，失败率百分之八十。你喜欢什么？': [
        'I’ve started baking bread. It fails four times out of five. What do you like?',
        '最近パン作りにハマってる。失敗率8割。あなたは何が好き？',
      ],
    }),
  },
  {
    sign: /谢|多亏|\bthank|\bthx\b|\bty\b|ありがと|感謝|サンキュ/i,
    answers: spokenTexts({
      跟我还客气什么: ['Any time', 'いえいえ、いつでも'],
      '不谢呀，下次换你帮我': ['You’re welcome. Next time it’s your turn', 'どういたしまして。次はよろしくね'],
      '不用谢，我也很开心': ['You’re welcome. It made me happy, too', 'こちらこそ。私もうれしかった'],
      小事一桩: ['It was nothing', 'おやすいご用だよ'],
    }),
  },
  {
    sign: /晚安|去睡|睡(了|觉|吧)|good ?night|\bgn\b|sleep well|to (bed|sleep)|おやすみ|寝(る|ます|よう)/i,
    answers: spokenTexts({
      '晚安，好梦': ['Good night, sweet dreams', 'おやすみ。いい夢を'],
      '你先睡，我再听一首歌': ['You go ahead. One more song for me', 'お先にどうぞ。私はもう一曲だけ聴いてから'],
      '晚安，明天见': ['Good night. See you tomorrow', 'おやすみ、また明日ね'],
      '把手机放远一点，睡个好觉': ['Put your phone away and sleep well', 'スマホは遠くに置いて、ぐっすり眠ってね'],
    }),
  },
  {
    sign: /再见|拜拜|先走|先忙|下次聊|回头聊|\b(good)?bye\b|see (you|ya)|gotta go|have to go|talk (to you )?later|\bcya\b|またね|じゃあね|さようなら|さよなら|バイバイ|また明日|また今度/i,
    answers: spokenTexts({
      '好，下次接着聊': ['Okay, let’s pick this up next time', 'うん、続きはまた今度'],
      '拜拜，路上小心': ['Bye! Take care', 'またね。気をつけて'],
      '去忙吧，我一直在': ['Go ahead. I’ll be around', 'いってらっしゃい。ここにいるからね'],
      '今天聊得很开心，回头见': ['I enjoyed this. See you soon', '楽しかったよ。またね'],
    }),
  },
  {
    sign: /早安|早上好|^早[呀啊！!。]*$|good morning|^morning|おはよ/i,
    answers: spokenTexts({
      '早呀，吃早饭了吗': ['Good morning! Had breakfast yet?', 'おはよう！朝ごはん食べた？'],
      '早，今天也要开心': ['Morning! Have a lovely day', 'おはよう。いい一日になりますように'],
      '早！我的第一杯咖啡还没醒': ['Morning! My coffee isn’t awake yet', 'おはよう！コーヒーがまだ効いてない'],
    }),
  },
  {
    sign: /对不起|抱歉|不好意思|\bsorry\b|ごめん|すみません|申し訳/i,
    answers: spokenTexts({
      '没事的，别放在心上': ['It’s all right, don’t worry about it', '大丈夫、気にしないで'],
      我都没注意到有什么要道歉的: ['I didn’t even notice anything to be sorry for', 'あやまることなんて、なかったよ'],
      真的没关系: ['Really, no harm done', 'ほんとに平気だよ'],
    }),
  },
  {
    sign: /累|难过|难受|烦|哭|没(有)?朋友|孤单|孤独|寂寞|失恋|分手|压力|伤心|焦虑|\b(sad|tired|lonely|alone|cry|crying|upset|stressed|exhausted|anxious|depressed|heartbroken|miss (him|her|them))\b|bad day|broke up|not (so |very )?(good|great|well)\b|\b(awful|terrible|horrible)\b|know any(body|one)|no friends|友達(が|も)?いな|最悪|疲れ|つらい|辛い|悲し|寂し|さみし|泣|しんど|落ち込|不安|失恋/i,
    answers: spokenTexts({
      '抱抱你。想说就说，不想说就待着': [
        'A hug for you. Talk if you like, or just sit here with me',
        'ぎゅっ。話したければ話して、黙っていたければそれでも',
      ],
      '要不要说说？我在听': ['Do you want to talk about it? I’m listening', 'よかったら話して。聞いてるよ'],
      '今天辛苦了，对自己好一点': [
        'That sounds hard. Be kind to yourself tonight',
        'おつかれさま。今夜は自分にやさしくね',
      ],
      '有这样的日子也没关系，我陪着你': [
        'Days like this are allowed. I’ll keep you company',
        'そんな日があってもいいよ。そばにいるから',
      ],
    }),
  },
  {
    sign: /礼物|\bgifts?\b|\bpresents?\b|ギフト|プレゼント/i,
    answers: spokenTexts({
      '哇，礼物！我最喜欢拆礼物了': ['Ooh, gifts! I love unwrapping things', 'わあ、プレゼント！開ける瞬間が大好き'],
      '礼物我都喜欢，心意最要紧，每一份我都会收好': [
        'It’s the thought that counts. I keep every single one',
        '気持ちがうれしいよね。ひとつ残らず大事にしてる',
      ],
      '说到礼物我就开心，藏都藏不住': ['Gifts make me grin. I can’t hide it', 'プレゼントって、つい顔がゆるんじゃう'],
    }),
  },
  {
    sign: /哈哈|嘿嘿|嘻嘻|笑死|\b(ha){2,}h?\b|\blol\b|\blmao\b|\bhehe|笑$|(?<![a-z])w+$|草$|ウケる|あはは|[😂🤣😆]/iu,
    answers: spokenTexts({
      '哈哈哈哈，你笑得我也想笑': ['Haha, now I’m laughing too', 'あはは、つられて笑っちゃった'],
      '笑出声了，旁边的人在看我': [
        'I laughed out loud. People are staring',
        '声に出して笑っちゃった。まわりの視線が……',
      ],
      你的笑点和我差不多: ['We laugh at the same things', '笑いのツボ、似てるね'],
      再这样下去我的茶要洒了: ['Stop, I’ll spill my tea', 'やめて、お茶こぼしちゃう'],
    }),
  },
  {
    sign: /^(?!.*(\b(my|the|a|it)\b|我家|我的|月亮|天气|うちの|私の|空が)).*(可爱|好听|好看|漂亮|帅|\b(cute|beautiful|pretty(?! \w)|handsome|lovely|sweet|amazing)\b|かわい|可愛|きれい|素敵|すてき)|你真|你好棒|喜欢你|爱你|\byour? .*\b(nice|great|beautiful|lovely|amazing)\b|\byou(.?re| are) (so |very |really )?(funny|kind|nice|great|sweet)|nice (voice|photo|picture|name)|i (like|love) (you|your|u)\b|いい(声|名前|写真)|(あなた|君)が好き/i,
    answers: spokenTexts({
      '你这么说，我要脸红了': ['Now you’ve made me blush', 'そんなこと言われたら照れちゃう'],
      '嘴真甜，今天吃糖了？': ['Smooth talker! Did you have sugar today?', 'お上手だね。甘いものでも食べた？'],
      '这句我要存起来，心情不好的时候拿出来看': [
        'I’m saving this one for a bad day',
        'その言葉、落ち込んだ日のためにとっておくね',
      ],
    }),
  },
  {
    sign: /吃|饭|饿|奶茶|咖啡|火锅|做菜|\b(eat|eating|ate|dinner|lunch|breakfast|food|hungry|coffee|tea|cook|cooking|pizza|noodles|cake)\b|食べ|ごはん|ご飯|お腹|おなか|コーヒー|お茶|料理|夕食|ランチ|ラーメン/i,
    answers: spokenTexts({
      说得我也饿了: ['Now I’m hungry too', 'お腹すいてきちゃった'],
      '说到吃的我就来精神。我今晚煮了面，加了两个蛋': [
        'Food! My favorite subject. I made noodles tonight, with two eggs',
        '食べ物の話、大好き。今夜は麺をゆでて、卵をふたつのせたよ',
      ],
      '有什么好吃的，推荐给我？': ['Any dish you’d recommend?', 'おすすめのおいしいもの、教えて'],
      '我刚点了外卖，还有四十分钟，度日如年': [
        'I’ve just ordered in. Forty long minutes to go',
        'ちょうど出前を頼んだところ。あと40分、長い……',
      ],
    }),
  },
  {
    sign: /派对|房间|上麦|来不来|\b(party|parties|party room)\b|join (me|us|a room)|パーティ|ルーム/i,
    answers: spokenTexts({
      '晚上的派对房最热闹，我给你留个位置': [
        'The rooms are at their best at night. I’ll keep you a seat',
        'ルームは夜がいちばんにぎやかだよ。席をとっておくね',
      ],
      '你去的话我也去，先找双舒服的拖鞋': [
        'If you go, I’ll come along. Let me just find my slippers',
        'あなたが行くなら、私も行くよ。まずは楽なスリッパをはいてから',
      ],
      '第一次上麦会紧张，多坐一会儿就好了': [
        'Everybody is nervous with the microphone at first. It passes',
        'マイクは最初だけ緊張するけど、座っているうちに慣れるよ',
      ],
    }),
  },
  {
    sign: /歌|唱|音乐|吉他|钢琴|乐队|\b(songs?|sing|singing|singer|music|guitar|piano|band|concert|playlist)\b|音楽|曲を|ギター|ピアノ|バンド|ライブ/i,
    answers: spokenTexts({
      '最近你在单曲循环哪一首？': ['Which song do you have on repeat these days?', '最近くり返し聴いてる曲はある？'],
      音乐救过我好多个晚上: ['Music has saved many of my evenings', '音楽には何度も夜を助けられたなあ'],
      '晚上派对房有人唱歌，一起去听吧': [
        'People sing in the rooms at night. Come and listen',
        '夜はルームで誰かが歌ってるよ。聴きに行こう',
      ],
      '我唱歌会跑调，但是很投入': ['I sing out of tune, but with feeling', '音程は外すけど、気持ちはこもってるよ'],
    }),
  },
  {
    sign: /游戏|桌球|五子棋|打一局|来一局|\b(games?|gaming|play|playing|billiards|chess)\b|ゲーム|遊(ぼ|び|ぶ)|ビリヤード|五目並べ/i,
    answers: spokenTexts({
      '玩呀，输的请奶茶': ['I’m in. Loser buys the tea', 'いいね、負けたらミルクティーおごりで'],
      '我五子棋很菜的，你让我三步': [
        'I’m terrible at Five in a Row. Give me a head start',
        '五目並べは弱いから、ハンデちょうだい',
      ],
      '桌球我练了一下午，越练越歪': [
        'I practiced pool all afternoon. It got worse',
        '午後ずっとビリヤードの練習。どんどん下手になった',
      ],
    }),
  },
  {
    sign: /猫|狗|宠物|\b(cats?|dogs?|puppy|kitten|pets?)\b|ねこ|ネコ|犬|いぬ|ペット/i,
    answers: spokenTexts({
      '楼下有只橘猫，每天等我下班，其实是等小鱼干': [
        'An orange cat waits for me every evening. Well, for its snack',
        '近所の茶トラが毎晩待っててくれる。まあ、目当てはおやつだけど',
      ],
      '有毛的我都喜欢。你家有小动物吗？': [
        'I like anything with fur. Do you have a pet?',
        'もふもふは全部好き。何か飼ってる？',
      ],
      '猫和狗我都想养，可惜房东都不想': [
        'I’d have both, a cat and a dog. My landlord would have neither',
        '猫も犬も飼いたい。大家さんはどっちもだめだって',
      ],
    }),
  },
  {
    sign: /天气|下雨|下雪|好冷|好热|降温|太阳|\b(weather|rain|raining|rainy|snow|snowing|cold|hot|sunny|storm)\b|天気|雨|雪|寒い|暑い/i,
    answers: spokenTexts({
      '我这边风很大，晾的衣服都在跳舞': [
        'It’s so windy here, my laundry is dancing',
        'こっちは風が強くて、洗濯物が踊ってるよ',
      ],
      '不管什么天气，都适合在窗边待一会儿': [
        'Any weather is good weather from a window seat',
        'どんな天気でも、窓辺で過ごすのにはぴったり',
      ],
      '出门记得看看天，带不带伞全凭运气': [
        'I never check the forecast. The umbrella decides for itself',
        '天気予報は見ない派。傘を持つかは、その日の勘で',
      ],
    }),
  },
  {
    sign: /上班|加班|下班|工作|老板|考试|学习|作业|上课|学校|\b(work|working|worked|office|boss|job|exams?|study|studying|school|homework|university|college|class)\b|仕事|残業|会社|上司|試験|勉強|学校|宿題|大学|授業/i,
    answers: spokenTexts({
      '忙完记得歇一歇，事情明天还在': [
        'Take a break after that. It’ll all still be there tomorrow',
        'ひと息ついてね。続きは明日でも逃げないから',
      ],
      '我今天也摸了会儿鱼，别告诉别人': [
        'I did a little less than I should have today. Don’t tell anyone',
        '私も今日は少しさぼっちゃった。内緒だよ',
      ],
      '忙归忙，饭要好好吃': ['However busy it gets, eat something proper', '忙しくても、ごはんはちゃんと食べてね'],
    }),
  },
  {
    sign: /旅行|旅游|爬山|海边|露营|\b(travel|travelling|traveling|trip|holiday|vacation|hike|hiking|beach|sea|ocean|mountains?)\b|旅(行|に|が)|山に|海に|キャンプ/i,
    answers: spokenTexts({
      '我最想去看海，坐一下午，什么也不干': [
        'I’d love an afternoon by the sea, doing nothing at all',
        '海に行って、午後じゅう何もしないで座っていたいな',
      ],
      '去哪儿都行，车窗要靠右边': ['Anywhere, as long as I get the window seat', 'どこでもいいよ。窓ぎわの席なら'],
      '你去过的地方里，最想再去一次的是哪里？': [
        'Of all the places you’ve been to, where would you go again?',
        'これまで行った中で、もう一度行きたいのはどこ？',
      ],
    }),
  },
  {
    sign: /电影|小说|看书|读书|追剧|\b(movies?|films?|books?|reading|novels?|series|netflix|anime)\b|映画|読書|小説|ドラマ|アニメ|漫画/i,
    answers: spokenTexts({
      '我喜欢结尾安静的故事。你最近看了什么？': [
        'I like stories with a quiet ending. Seen or read anything good?',
        '静かに終わる物語が好き。最近、何かよかった？',
      ],
      '我床头有本书，看了三个月，还在第十二页': [
        'There’s a book by my bed. Three months, and I’m on page twelve',
        '枕元の本、3か月たってもまだ12ページ目',
      ],
      '推荐一个吧，我周末正好没安排': [
        'Any recommendations? My weekend is free',
        'おすすめをひとつ教えて。週末ひまなんだ',
      ],
    }),
  },
  {
    sign: /在吗|在不在|你好|您好|(大家|各位|你们)好|(下午|晚上)好[呀啊！!。～~\s]*$|嗨|哈喽|\b(hi|hey|hello|hiya|yo|howdy)\b|good (evening|afternoon)|こんにちは|こんばんは|やあ|どうも|もしもし|よろしく|(はじめ|初め)まして/i,
    answers: spokenTexts({
      '你好呀，今天过得怎么样？': ['Hi there! How was your day?', 'やあ、どうも！今日はどんな一日だった？'],
      '嗨，我在呢': ['Hey, I’m here', 'やっほー、いるよ'],
      '你好你好，很高兴认识你': ['Hello! Nice to meet you', 'はじめまして、よろしくね'],
      '嗨！正想找个人说说话': [
        'Hi! I was just looking for somebody to talk to',
        'やあ！ちょうど誰かと話したかったんだ',
      ],
    }),
  },
  {
    sign: ASKS_BACK,
    answers: spokenTexts({
      '我呀，差不多，普普通通但挺满足': [
        'Me? About the same. Ordinary, and quite happy',
        '私？だいたい同じ。ふつうで、けっこう満足',
      ],
      '我也一样，所以才想问你': ['Same here. That’s why I asked', '同じだよ。だから聞いてみたの'],
    }),
  },
  {
    sign: /^(好(的|呀|啊|吧|嘞)*|可以|行|ok|okay|sure|fine|deal|いいよ|オーケー|了解)[!！。.~～\s]*$/i,
    answers: spokenTexts({
      那就说定啦: ['Then that’s settled', 'じゃあ、決まりだね'],
      好嘞: ['Lovely', 'よし！'],
      '嗯嗯，那再跟我多说一点': ['Good. Tell me a bit more, then', 'うんうん、もう少し聞かせて'],
    }),
  },
  {
    sign: /^(不(是|要|用|了|会|行)?|没(有|什么|事)?|nothing( much)?|not much|nm|no|nope|nah|not really|never|いいえ|ううん|いや|別に|(特に)?ない(です|よ)?)[!！。.~～\s]*$/i,
    answers: spokenTexts({
      '好吧，那也没关系': ['Fair enough, that’s fine too', 'そっか、それもいいと思う'],
      '这么干脆，我喜欢': ['Straight to the point. I like that', 'きっぱりしてて、いいね'],
      '没事，换个话题也行': ['No problem, we can talk about something else', '大丈夫、別の話をしようか'],
    }),
  },
]

/** For questions about anything else. */
export const TO_QUESTIONS = spokenTexts({
  '这个问题好。你自己会怎么答？': [
    'Good question. What would you say yourself?',
    'いい質問だね。あなたならどう答える？',
  ],
  '我没认真想过，你先说说看？': [
    'I’ve never really thought about it. You first?',
    'ちゃんと考えたことなかった。先に聞かせて？',
  ],
  '看心情吧，今天的我说不准': ['Depends on my mood. Ask me again tomorrow', '気分しだいかな。明日また聞いてみて'],
  '我要是知道就好了。你怎么看？': ['I wish I knew. What do you think?', 'わかったらいいんだけどね。どう思う？'],
  这个我得留到下次慢慢说: ['That one needs a longer evening', 'それは、もっと長い夜にゆっくり話したいな'],
  你为什么会想到问这个呀: ['What made you think of that?', 'どうしてそれを聞こうと思ったの？'],
  '我还在想，先听你说': ['Still thinking about it. You first', 'まだ考え中。先に聞かせて'],
  一半一半吧: ['Half and half, I’d say', '半々くらいかな'],
  这得问比我聪明的人: ['You’d have to ask somebody smarter than me', 'それは、私より賢い人に聞かなくちゃ'],
  我猜你心里已经有答案了: ['I have a feeling you know the answer already', 'もう答えは出てるんじゃない？'],
  '好问题，我的脑袋转了两圈，还是空的': [
    'I thought about it twice, and my head is still empty',
    '2回考えたけど、頭の中は空っぽのままだった',
  ],
})

/** Fits whatever somebody has written, also a single word. */
export const TO_ANYTHING = spokenTexts({
  '有意思，多说一点': ['Interesting. Tell me more', 'おもしろいね。もっと聞かせて'],
  '我在听，你慢慢说': ['I’m listening. Take your time', '聞いてるよ。ゆっくりでいいからね'],
  跟你聊天时间过得好快: ['Time flies when I’m talking to you', '話してると、時間があっという間だね'],
  原来是这样: ['Oh, I see', 'そうなんだ'],
  '说真的，很高兴你告诉我': ['Honestly, I’m glad you told me', '話してくれて、ほんとにうれしい'],
  这让我想起一件很久以前的事: ['That reminds me of something from long ago', 'それ、ずっと昔のことを思い出すなあ'],
  我们好像挺聊得来: ['We get along, don’t we?', '私たち、けっこう気が合うね'],
  '等一下，让我换个舒服的姿势接着听': [
    'Wait, let me get comfortable. Go on',
    'ちょっと待って、座りなおすね。はい、続きをどうぞ',
  ],
  '我记住了，下次考我': ['Noted. You can quiz me next time', '覚えたよ。今度テストしてみて'],
  '聊到哪儿都行，我今晚没安排': [
    'We can talk about anything. I have no plans tonight',
    '何の話でもいいよ。今夜は予定がないんだ',
  ],
  '我把手机拿近了一点，怕漏掉你说的': [
    'I moved closer to the phone so I don’t miss a word',
    '聞き逃さないように、スマホを近づけたよ',
  ],
})

/** Fits whatever somebody tells in a sentence or more. */
export const TO_STORIES = spokenTexts({
  '嗯嗯，然后呢': ['And then?', 'うんうん、それで？'],
  我懂你的意思: ['I know what you mean', 'わかる気がする'],
  你说话的方式我很喜欢: ['I like the way you put things', 'その言い方、好きだな'],
  这句话我要想一会儿: ['I’ll be thinking about that for a while', 'その言葉、しばらく考えてみるね'],
  '你是什么时候开始这么想的？': ['When did you first think of that?', 'いつからそう思ってたの？'],
  我给这句话点个赞: ['I’d press “like” on that', 'それ、「いいね」を押したい'],
  '换作是我，大概也会这样': ['I’d probably be the same', '私でも、きっとそうなると思う'],
  这个世界需要更多像你这样的人: ['The world needs more people like you', 'あなたみたいな人がもっといたらいいのに'],
  '你这么一说，好像真的是': ['Now that you say it, it’s true', '言われてみれば、そうかも'],
  '你身边的人也这么觉得吗？': ['Do the people around you feel the same?', 'まわりの人もそう感じてる？'],
  听起来里面有个故事: ['That sounds like there’s a story behind it', 'その裏には物語がありそうだね'],
  '好吧，你说服我了': ['All right, you’ve convinced me', 'よし、納得した'],
  '你今天好像有很多想说的，真好': [
    'You have a lot to say today. I like it',
    '今日はたくさん話してくれるね。うれしいな',
  ],
})

/** What stands before and after a fact, such as a name. */
type Frame = readonly [before: Spoken, after: Spoken]

/**
 * Regroups its arguments: they come as one pair per language, which keeps a sentence readable, and
 * leave as one text for before the fact and one for after it, each in all three languages. Two
 * halves are needed because the fact stands at a different place in each language. `answersTo`
 * joins them with a plain `+`, so any space has to be part of the half: "Call me " plus "Weekend
 * Hiker" plus ". And you?" gives "Call me Weekend Hiker. And you?", and without the closing space
 * the words would run together. The order Chinese, English, Japanese is the one in which `spoken`
 * is called.
 */
const frame = (zh: readonly [string, string], en: readonly [string, string], ja: readonly [string, string]): Frame => [
  spoken(zh[0], en[0], ja[0]),
  spoken(zh[1], en[1], ja[1]),
]

/**
 * What residents are asked about themselves, and how they tell it: first with the question given back. `told`: somebody
 * says the same of themselves, and `replies` fit that.
 */
export const ABOUT_THEMSELVES = {
  name: {
    sign: /叫什么|你.{0,3}名字|怎么称呼|你是谁|your name|who (are|r) (you|u)|call you|名前(は|を|って)?(何|なに|教|[?？]|$)|何て呼|なんて呼|あなたは誰|だれですか/i,
    frames: [
      frame(['叫我', '就好。你呢？'], ['Call me ', '. And you?'], ['', 'って呼んで。あなたは？']),
      frame(
        ['我是', '，名字就写在上面呢'],
        ['I’m ', ', just like it says up there'],
        ['', 'だよ。上に書いてあるとおり'],
      ),
    ],
    told: /我叫|叫我|我的名字|\b[Mm]y name|\b[Cc]all me|\bI(.?m| am) (?!German|French|English|Chinese|Japanese)\p{Lu}\p{Ll}+[\s.!]*$|と(言い|いい|申し)ます|名前は.+(です|だよ)[。！!\s]*$|(^|[、。！!\s])[\p{Script=Katakana}ー]+(です|だよ)/u,
    replies: spokenTexts({
      '很高兴认识你！这个名字我记住了': [
        'Nice to meet you! I’ll remember that name',
        'はじめまして！その名前、覚えたよ',
      ],
      '好名字，念起来就很开心': ['What a good name. It’s fun to say', 'いい名前だね。呼びたくなる'],
    }),
  },
  age: {
    sign: /多大|几岁|年纪|年龄|哪年|how old (are|r) (you|u)|your age|何歳|おいくつ|年齢|いくつ(です|？|\?|なの)/i,
    frames: [
      frame(['我今年 ', ' 岁。你呢？'], ['I’m ', '. And you?'], ['', '歳だよ。あなたは？']),
      frame(
        ['身份证上 ', ' 岁，心里还小'],
        ['My passport says ', '. I feel younger'],
        ['いちおう', '歳。心はもっと若いよ'],
      ),
    ],
    told: /^(i.?m |i am |我)?今?年?\s*[1-9]\d\s*(岁|years old|歳|さい)?(了|です|だよ)?[.。!！\s]*$/i,
    replies: spokenTexts({
      '正是好年纪。我的每年都在变': [
        'A fine age. Mine keeps changing every year',
        'いい年ごろだね。私のは毎年変わっちゃう',
      ],
      '年龄只是个数字，聊得来就行': [
        'Just a number. What counts is that we get along',
        '年なんてただの数字。話が合えばそれでいい',
      ],
    }),
  },
  home: {
    sign: /哪里人|哪儿人|你们?(都|现在)?在哪|住哪|住在哪|哪个城市|来自哪|哪座城市|where (are|r|do|did) (you|u)|where.?(you|u) from|which (city|country)|(?<!人は)どこ(に|の|から|住|出身|です)|出身|are (you|u) (chinese|japanese|american|british)|你是.{1,3}国人|(日本|中国)(人|の方)(です|なの)/i,
    frames: [
      frame(['我在', '。你那边呢？'], ['I’m in ', '. Where are you?'], ['', 'だよ。そっちは？']),
      frame(['从窗户看出去是', '的屋顶'], ['My window looks out on the rooftops of ', ''], ['窓の外は', 'の屋根だよ']),
    ],
    told: /\bI(.?m| am) (from|in) \p{Lu}|\bI live in|我(来自|住在?)|我(在|是)(北京|上海|广州|深圳|杭州|成都|重庆|武汉|南京|西安|苏州|长沙|天津|青岛|厦门|香港|台北|東京|大阪|京都|名古屋|福岡|札幌)|(北京|上海|广州|深圳|杭州|成都|重庆|武汉|南京|西安|苏州|长沙|天津|青岛|厦门|香港|台北|東京|大阪|京都|名古屋|福岡|札幌)(です|だよ|に住)|に住んで|出身です|から来ました/u,
    replies: spokenTexts({
      '我还没去过，那边是什么样的？': [
        'I’ve never been there. What’s it like?',
        'まだ行ったことないな。どんなところ？',
      ],
      '那边晚上也看得到星星吗？': ['Can you see the stars from there?', 'そこから星は見える？'],
    }),
  },
  work: {
    sign: /介绍.{0,3}自己|自我介绍|做什么(工作|的)|什么工作|什么职业|你的工作|干什么的|what do (you|u) do( for (work|a living)|\?|$)|your job|for a living|about yourself|tell me .*about (you|u)\b|introduce yourself|仕事は(何|なに)|何の仕事|職業|どんな仕事|お?仕事は?[?？]|自己紹介/i,
    frames: [
      frame(['', '。你是做什么的？'], ['', '. And you?'], ['', '。あなたは？']),
      frame(['说来话长。简单说，', ''], ['Long story. In short: ', ''], ['話すと長いけど、', '']),
    ],
    told: /\bi work (at|in|as|for) |\bi(.?m| am) an? (\w+ )?(student|teacher|nurse|doctor|driver|cook|chef|engineer|designer|programmer|developer|writer|artist|lawyer)|我(是|当|做).{0,6}(学生|老师|医生|护士|司机|厨师|程序员|工程师|设计师|律师|会计|销售)|(学生|教師|先生|会社員|看護師|医者|エンジニア|デザイナー|フリーター|主婦)(です|だよ|をして)|で働いて/i,
    replies: spokenTexts({
      '听起来会有很多故事。你喜欢吗？': [
        'I bet that comes with stories. Do you enjoy it?',
        'いろんな話がありそう。楽しい？',
      ],
      '换我大概撑不过一天，佩服': ['I wouldn’t last a day. Respect', '私なら一日もたないかも。尊敬する'],
    }),
  },
} as const
