/*
 * Holds ready-made small talk in Chinese, English and Japanese: loose lines, one greeting and
 * whole conversations. It is data with one small helper and changes no state. In a conversation, a
 * string of letters says who writes and a list of texts says what, and the two are matched by
 * position. The Chinese text is the key of each entry, so the order of the keys is the order of
 * the talk, and a text can't occur twice within one block.
 */
import { type Spoken, spoken, spokenTexts } from '../spoken'

// The chats of the lived-in account when a world begins.

/** What people write of their own accord. */
export const CHAT_FILLERS = spokenTexts({
  '早安，今天降温，多穿点': [
    'Morning! It’s getting cold, put on something warm',
    'おはよう。今日は冷えるから、あったかくしてね',
  ],
  '刚下地铁，人好多': ['Just got off the metro. So many people', '地下鉄を降りたとこ。すごい人'],
  中午吃什么呀: ['What’s for lunch?', 'お昼、何にする？'],
  给你唱首歌好不好: ['Shall I sing you something?', '一曲歌ってあげようか'],
  '我在江边散步，风好舒服': ['Walking by the river. The breeze is lovely', '川べりを散歩中。風が気持ちいい'],
  '今天被夸了，哈哈哈哈': ['I got a compliment today, haha', '今日ほめられちゃった、あはは'],
  '有点累，想听你说话': ['A bit tired. I just want to hear you talk', 'ちょっと疲れた。声が聞きたいな'],
  晚上来派对房吗: ['Join a room tonight?', '今夜、ルーム来る？'],
  那家咖啡店的豆子到了: ['The beans from that café have arrived', 'あの店のコーヒー豆、届いたよ'],
  猫又把我的耳机咬了: ['The cat has chewed my earphones again', '猫がまたイヤホンをかじった'],
  你在干嘛呢: ['What are you up to?', '何してるの？'],
  '要睡了，晚安': ['Off to bed. Good night', 'もう寝るね。おやすみ'],
  谢谢你昨天陪我: ['Thank you for keeping me company yesterday', '昨日は一緒にいてくれてありがとう'],
  桌球练了一下午: ['I practiced pool all afternoon', '午後はずっとビリヤードの練習'],
})

/** What somebody asks to be friends with. */
export const GREETING = spoken(
  '你好呀，听了你的声音名片，想认识你',
  'Hi! I heard your voice card and would like to get to know you',
  'こんにちは！ボイスカードを聴いて、お話ししてみたくなりました',
)

/**
 * `turns` and `words` must be equally long, one letter for each text. The types can't check this,
 * so whoever adds a line has to add its letter too.
 */
export interface Chat {
  /** The other person, by their place among the residents. */
  with: number
  /**
   * May be a fraction: 0.3 is 18 minutes, and 170 is a little over a week.
   */
  hoursAgo: number
  /**
   * Counts messages of the other person at the end of the chat, so it should not exceed the number
   * of "t" after the last "m". In "mttt" that allows up to 3.
   */
  unread?: number
  /** The writer of each message: "m" is the lived-in account, "t" the other one. */
  turns: string
  /**
   * In the order in which they were written, the oldest first.
   */
  words: readonly Spoken[]
}

/**
 * Takes `unread` last so that chats read to the end can leave it out and get 0. The parameter is
 * called `peer` because `with` is a reserved word, which may name a property but not a variable.
 */
const chat = (peer: number, hoursAgo: number, turns: string, words: readonly Spoken[], unread = 0): Chat => ({
  with: peer,
  hoursAgo,
  turns,
  words,
  unread,
})

/**
 * Sorted from the most recent chat to the oldest, each with a different person. Conversations are
 * stored by pair of people, so a second entry with the same number would not become a chat of its
 * own. In the first one, "mttt" gives the request for the playlist to the lived-in account and the
 * three replies to the other person; with 2 unread, the last two of these are new.
 */
export const CHATS: readonly Chat[] = [
  chat(
    2,
    0.3,
    'mttt',
    spokenTexts({
      '今天的歌单发我一份？': ['Can you send me today’s playlist?', '今日のプレイリスト、送ってくれる？'],
      '好呀，等我下班': ['Sure, once I’m off work', 'いいよ、仕事が終わったらね'],
      '发你了，第三首单曲循环': ['Sent! Number three is on repeat here', '送ったよ。3曲目はずっとリピートしてる'],
      听完告诉我你哭了没有: ['Tell me if it makes you cry', '泣いたかどうか、あとで教えてね'],
    }),
    2,
  ),
  chat(
    3,
    2,
    'tmtm',
    spokenTexts({
      周六有空吗: ['Are you free on Saturday?', '土曜日、あいてる？'],
      '有，去哪儿': ['I am. Where to?', 'あいてるよ。どこ行く？'],
      海边新开了一家书店: ['There’s a new bookstore by the sea', '海のそばに新しい本屋ができたの'],
      '那必须去，我带相机': ['We have to go. I’ll bring my camera', 'それは行かなきゃ。カメラ持っていくね'],
    }),
  ),
  chat(
    4,
    5,
    'mtt',
    spokenTexts({
      '输了，奶茶地址发我': ['I lost. Where do I send the tea?', '負けた。ミルクティーの届け先、教えて'],
      '哈哈哈哈，三分糖': ['Haha! Easy on the sugar, please', 'あはは、甘さ控えめでよろしく'],
      '再来一局？': ['Another round?', 'もう一局？'],
    }),
    1,
  ),
  chat(
    5,
    9,
    'mtm',
    spokenTexts({
      你的声音真好听: ['You have a beautiful voice', 'ほんとにいい声だね'],
      '谢谢，第一次有人这么说': ['Thanks! Nobody’s ever told me that', 'ありがとう。初めて言われた'],
      '骗人，评论区都在夸': ['Oh come on, the comments are full of it', 'うそ、コメント欄みんなほめてるよ'],
    }),
  ),
  chat(
    7,
    20,
    'tmt',
    spokenTexts({
      上次那张晚霞是在哪儿拍的: ['Where did you take that sunset photo?', 'この前の夕焼け、どこで撮ったの？'],
      '江边，天桥上': ['By the river, from the footbridge', '川沿いの歩道橋の上だよ'],
      下次我也去蹲: ['I’ll wait there next time, too', '次は私もねばってみる'],
    }),
  ),
  chat(
    9,
    26,
    'mttt',
    spokenTexts({
      睡了吗: ['Asleep?', 'もう寝た？'],
      没: ['No', 'まだ'],
      我又失眠了: ['Can’t sleep again', 'また眠れなくて'],
      你那首哄睡的歌再唱一遍好不好: ['Would you sing that lullaby once more?', 'あの子守歌、もう一回歌ってくれない？'],
    }),
    3,
  ),
  chat(
    10,
    30,
    'mtm',
    spokenTexts({
      吉他弦断了怎么换: ['My guitar string broke. How do I change it?', 'ギターの弦が切れた。どうやって替えるの？'],
      '先别哭，我给你录个视频': ['Don’t cry yet, I’ll make you a video', '泣かないで。動画を撮って送るから'],
      救命恩人: ['You saved my life', '命の恩人だ'],
    }),
  ),
  chat(
    11,
    49,
    'tm',
    spokenTexts({
      '八点派对房，来不来': ['A room at eight. Coming?', '8時にルーム、来る？'],
      '来！给我留个麦': ['Yes! Keep a seat for me', '行く！席とっておいて'],
    }),
  ),
  chat(
    15,
    75,
    'mtmt',
    spokenTexts({
      今天有点难过: ['I’m a little sad today', '今日はちょっと悲しくて'],
      '我在听，慢慢说': ['I’m here. Take your time', '聞いてるよ。ゆっくり話して'],
      '说出来好多了，谢谢你': ['It helped to say it. Thank you', '話したら楽になった。ありがとう'],
      '不谢，早点睡': ['Of course. Get some sleep', 'いいよ。早めに寝てね'],
    }),
  ),
  chat(
    18,
    120,
    'mtm',
    spokenTexts({
      到拉萨了吗: ['Have you reached Lhasa?', 'ラサに着いた？'],
      '信号一格，先报个平安': ['One bar of signal. All well', '電波1本。とりあえず無事だよ'],
      '注意安全！': ['Take care out there!', '気をつけてね！'],
    }),
  ),
  chat(
    20,
    170,
    'tm',
    spokenTexts({
      '凌晨三点的粥，最香': ['Nothing beats porridge at 3 a.m.', '午前3時のおかゆが、いちばんうまい'],
      你又在馋我: ['You’re making me hungry again', 'またお腹がすくようなことを'],
    }),
  ),
]
