/*
 * Holds the stock phrases for comments and answers, each worded in Chinese, English and Japanese,
 * and picks those that suit a text. The remarks are grouped by scene, so one group can serve a
 * picture of that scene as well as a text that mentions it. For a text, remarksOn tests the
 * patterns in SIGNS and gathers the groups of the scenes that match, with the general remarks kept
 * apart. Beach, forest and city have remarks but no pattern, so a text never leads to them. The
 * rest is plain data without state.
 */
import type { Scene } from '../pictures/photos'
import { type Spoken, spoken, spokenTexts } from '../spoken'

/** Comments on a picture, by what it shows. */
export const PICTURE_REMARKS: Partial<Record<Scene, readonly Spoken[]>> = {
  cat: spokenTexts({
    猫猫借我抱一下: ['Can I borrow the cat for a cuddle?', '猫、ちょっと抱っこさせて'],
    它看起来比你会过日子: ['Looks like the cat has life figured out', '猫のほうが暮らし上手に見える'],
    一看就是家里说了算的: ['You can tell who’s in charge at home', 'この家の主はどう見ても猫'],
    '给它加个鸡腿，算我的': ['Give that cat a treat. It’s on me', 'おやつを追加で。私のおごり'],
  }),
  coffee: spokenTexts({
    闻到香味了: ['I can smell it from here', 'いい香りがここまで届いた'],
    今天第几杯了: ['How many cups is that today?', '今日それ何杯目？'],
    求豆子的名字: ['Which beans are these?', '豆の名前、教えて'],
    '苦一点好，人会甜': ['Bitter coffee makes sweet people', 'コーヒーが苦いと、人は甘くなる'],
  }),
  sea: spokenTexts({
    听见浪声了: ['I can hear the waves', '波の音が聞こえる'],
    想去海边坐一下午: ['I want to sit there all afternoon', '一日じゅう海辺に座っていたい'],
    这风一看就很咸: ['That breeze looks salty', 'しょっぱい風が吹いてそう'],
    替我跟海说声好: ['Say hello to the sea for me', '海によろしく伝えて'],
  }),
  beach: spokenTexts({
    '脚印留着，别让浪擦掉': ['Don’t let the waves take the footprints', '足あと、波に消されないで'],
    鞋里是不是全是沙: ['How much sand is in your shoes?', '靴の中、砂だらけでしょ'],
    夏天寄来的明信片: ['A postcard from summer', '夏から届いた絵はがきみたい'],
  }),
  mountains: spokenTexts({
    下次带上我: ['Take me along next time', '次は連れていって'],
    膝盖还好吗: ['How are your knees?', 'ひざは無事？'],
    山顶的信号比我家好: ['Better signal up there than at my place', '山頂のほうがうちより電波がいい'],
    日出的时候叫我: ['Wake me for the sunrise', '日の出になったら起こして'],
  }),
  forest: spokenTexts({
    隔着屏幕都凉快了: ['I feel cooler just looking at it', '見てるだけで涼しい'],
    好想深呼吸一口: ['Makes me want to take a deep breath', '思わず深呼吸したくなる'],
  }),
  snow: spokenTexts({
    '我们这儿从来不下雪，羡慕': ['It never snows here. I’m jealous', 'こっちは雪が降らないから、うらやましい'],
    堆个雪人没有: ['Did you build a snowman?', '雪だるま作った？'],
    手冷不冷: ['Are your hands cold?', '手、冷たくない？'],
  }),
  moon: spokenTexts({
    我这边也看得见: ['I can see it from here, too', 'こっちからも見えるよ'],
    月亮今天加班了: ['The moon is working late', '月も残業中'],
    '同一个月亮，两个熬夜的人': ['One moon, two people up too late', '同じ月、夜ふかしがふたり'],
  }),
  city: spokenTexts({
    好想去这里走走: ['I’d love to walk around there', 'このあたり、歩いてみたいな'],
    这条街我也走过: ['I think I’ve walked down that street', 'この道、歩いたことあるかも'],
    '灯一亮，就不想回家': ['Once the lights are on, who wants to go home', '明かりがつくと、帰りたくなくなる'],
  }),
  books: spokenTexts({
    看到第几章了: ['Which chapter are you on?', '何章まで読んだ？'],
    '这本我也有，还没拆封': ['I have that one, too. Still wrapped', 'それ持ってる。まだ開けてないけど'],
    念一段听听: ['Read us a page?', '少し読んで聞かせて'],
  }),
  flowers: spokenTexts({
    '好看，拍的人也有心': ['Lovely, and so is whoever stopped to look', 'きれい。足を止めた人もすてき'],
    浇水了吗: ['Watered them yet?', 'お水あげた？'],
    春天到账: ['Spring has been delivered', '春が届きました'],
  }),
  train: spokenTexts({
    一路平安: ['Safe travels', 'よい旅を'],
    去哪儿呀: ['Where are you off to?', 'どこまで行くの？'],
    靠窗的位置最适合发呆: ['Window seats are made for daydreaming', '窓ぎわは、ぼんやりするための席'],
  }),
  vinyl: spokenTexts({
    这张我找了好久: ['I’ve been looking for that record', 'そのレコード、ずっと探してた'],
    放给我们听听: ['Play it for us', '聴かせてほしいな'],
    针落下去的那一声最好听: ['The best part is when the needle drops', '針が落ちる瞬間の音が最高'],
  }),
}

/** Comments that fit any moment. */
export const MOMENT_REMARKS = spokenTexts({
  抱抱: ['A hug for you', 'ぎゅっ'],
  说到心里去了: ['This speaks to me', '心にしみた'],
  先赞后看: ['Liked first, read later', 'まず「いいね」、それから読む'],
  这句我抄走了: ['I’m stealing this line', 'この言葉、いただきます'],
  有画面了: ['I can picture it', '情景が浮かぶ'],
  同款心情: ['Same mood here', '同じ気分です'],
  你写的我都会看: ['I read everything you write', '書いてくれたら全部読むよ'],
  已经念给我妈听了: ['I read this out to my mom', '母にも読んで聞かせた'],
  给你点一首歌: ['This deserves a song', 'この投稿に一曲贈りたい'],
  这就是生活吧: ['That’s life, I guess', 'これが暮らしってものかな'],
  等一个后续: ['Waiting for the next part', '続きを待ってます'],
  声音版什么时候上: ['When do we get the audio version?', '音声版はいつ？'],
  看完想给朋友打个电话: ['Now I want to call a friend', '友だちに電話したくなった'],
  '路过，留个脚印': ['Just passing by. Leaving a footprint', '通りすがりに、足あとを'],
  谢谢你分享这个: ['Thank you for sharing this', 'シェアしてくれてありがとう'],
  '收藏了，改天再看一遍': ['Saving this to read again', '保存した。また読み返す'],
  写得真好: ['So well put', 'すてきな書き方'],
  停下来看了两遍: ['I stopped and read it twice', '手を止めて2回読んだ'],
  '刷到你，今天值了': ['Seeing this made scrolling worth it', 'これを見られただけで今日は満足'],
  我也想坐在旁边听: ['I’d like to sit next to you and listen', '隣で聞いていたいな'],
  懂的人自然懂: ['If you know, you know', 'わかる人にはわかる'],
  '不说了，点赞': ['No words, just a like', '何も言わず「いいね」'],
  '世界很吵，你这里很安静': ['The world is loud. It’s quiet here', '世界はうるさいけど、ここは静か'],
  记下今天了: ['I’ll remember today for this', '今日のこと、覚えておくね'],
})

/** Words that tell what a text is about. */
const SIGNS: Partial<Record<Scene, RegExp>> = {
  cat: /猫|\bcats?\b|ねこ/i,
  coffee: /咖啡|\bcoffee\b|コーヒー/i,
  sea: /大海|海边|看海|\b(sea|ocean)\b|海(に|へ|が|を|は)/i,
  mountains: /爬山|山顶|日出|\b(mountains?|hike|hiking|sunrise)\b|登山|山頂|日の出/i,
  snow: /下雪|\bsnow/i,
  moon: /月亮|\bmoon\b|お?月(さま|が|を)/i,
  books: /看书|读书|这本书|\b(books?|novel)\b|読書|本を/i,
  flowers: /开花|鲜花|\bflowers?\b|花(が|を)/i,
  train: /火车|旅行|\b(train|travel|trip)\b|電車|旅行/i,
  vinyl: /唱片|\bvinyl\b|レコード/i,
}

/** Comments that fit a text, and others that always do. */
export function remarksOn(text: string): [fitting: readonly Spoken[], others: readonly Spoken[]] {
  // A text can match several scenes, and they come in the order of SIGNS, not of the text:
  // 今天去海边看日出，带了咖啡 gives coffee, sea, mountains. English words need word boundaries, so "cats"
  // counts and "concatenate" does not, while \bsnow is open at its end and takes "snowing" too.
  // Chinese and Japanese put no spaces between words, so their signs are matched anywhere; a bare
  // 海 is not enough, which keeps 上海 alone from counting as the sea. The patterns must stay without
  // the g flag, since test() would then remember its position between calls.
  const scenes = (Object.keys(SIGNS) as Scene[]).filter((scene) => SIGNS[scene]!.test(text))
  // The three scenes of the example above bring 4 + 4 + 4 = 12 fitting remarks, with the general
  // ones as the second list. A text without a sign, such as 今天的云, gets the general remarks as its
  // fitting ones and an empty second list, so that the first list always has something to choose
  // from and no remark stands in both. Each scene in SIGNS needs its group in PICTURE_REMARKS: the
  // ! only quiets the type checker, and a missing group would put undefined among the remarks.
  return scenes.length > 0 ? [scenes.flatMap((scene) => PICTURE_REMARKS[scene]!), MOMENT_REMARKS] : [MOMENT_REMARKS, []]
}

/** What residents answer to a comment. */
export const COMMENT_ANSWERS = spokenTexts({
  '哈哈，被你发现了': ['Haha, you found me out', 'あはは、ばれたか'],
  谢谢你来看: ['Thank you for stopping by', '見に来てくれてありがとう'],
  '谢谢，今天被你治愈了': ['Thanks, you’ve made my day', 'ありがとう、今日はそれで癒やされた'],
  有你这句话就够了: ['That’s all I needed to hear', 'その一言でじゅうぶん'],
  我就知道你会来: ['I knew you’d come', '来てくれると思ってた'],
  '你一来，评论区都暖和了': ['It’s warmer here since you came', 'あなたが来ると、コメント欄があったかい'],
  '嗯嗯，记下了': ['Noted!', 'うんうん、覚えておく'],
  你最懂我: ['You get me', 'いちばんわかってくれるね'],
  下次也要来呀: ['Come again', 'また来てね'],
  这条评论我要置顶: ['This comment deserves a frame', 'このコメント、額に入れたい'],
  看到你的字就开心: ['Your words make me happy', 'あなたの言葉を見るとうれしくなる'],
  隔空击掌: ['High five from here', '画面ごしにハイタッチ'],
})

/** A thread of two people, so long that the app folds it. */
export const CHATTER = spokenTexts({
  '五子棋，来吗': ['Five in a Row?', '五目並べ、やる？'],
  '来，输的请奶茶': ['You’re on. Loser buys the tea', 'いいよ、負けたほうがミルクティーおごり'],
  昨天那杯你还欠着: ['You still owe me yesterday’s', '昨日の分、まだもらってない'],
  那杯是我让你的: ['I let you win that one', 'あれは勝たせてあげたの'],
  截图为证: ['I have a screenshot', 'スクショが証拠だ'],
  截图可以改: ['Screenshots can be edited', 'スクショなんて加工できる'],
  '那今晚八点，公开赛': ['Tonight at eight, then. In public', 'じゃあ今夜8時、公開戦で'],
  带不带观众: ['With an audience?', '観客は入れる？'],
  '带，越多越好': ['The more, the better', '入れる。多いほどいい'],
  那我先练练: ['Let me practice first', 'じゃあ練習しておく'],
  你已经练了三年了: ['You’ve been practicing for three years', 'もう3年練習してるよね'],
  所以今晚是第四年: ['So tonight is year four', 'だから今夜で4年目'],
  我来当裁判: ['I’ll be the referee', '私が審判をやる'],
  裁判也要请奶茶: ['The referee buys tea, too', '審判もミルクティーをおごること'],
})

/** A comment that was hidden. */
export const HIDDEN = spoken(
  '加我，带你了解一个稳赚的项目',
  'Add me, I know a sure way to make money',
  '追加して。絶対もうかる話があります',
)

/** Little signs that follow a comment, where one remark would come twice. */
export const SIGNS_AFTER = ['', ' 🌙', ' 🎧', ' 🌊', ' ☕️', ' ✨', ' 🫶', ' 🌿', ' 😄']
