/*
 * Holds the words and photo scenes of the posts that seedMoments publishes, each in three
 * languages. DIARY goes to one account and runs from the oldest entry to the newest, about nine
 * days apart, so a new entry at its end moves all earlier ones nine days further back. POSTS is
 * spread over the residents at random times. LOVED and FOUGHT_OVER have names because seeding
 * recognizes them by identity and gives them special comments. The Chinese wording also seeds the
 * photo addresses, so a change to it changes the pictures' addresses too.
 */
import type { Scene } from '../pictures/photos'
import { type Spoken, spoken } from '../spoken'

/** A moment: each of its texts is a paragraph. */
export interface Post {
  /**
   * Seeding joins these with a line break into the one text of the moment, so their order is the
   * order of reading. The post about the old gentleman has three of them and becomes three
   * paragraphs, while those made with post have one. The joined text still holds all languages:
   * inChinese is applied to it after joining, to get the seed for the photos. Each paragraph
   * therefore has to be a whole Spoken with its three languages, not one paragraph for each
   * language.
   */
  texts: readonly Spoken[]
  /**
   * The order counts, since a photo's address is seeded with the Chinese text and the photo's
   * index. That is why a scene may occur more than once: the post about the roll of film has nine
   * photos, and its five cats stand at 0, 1, 3, 5 and 7, each with a seed of its own. The scenes
   * also choose which picture remarks the guests can make. These are gathered in a set, so five
   * cats add the remarks about cats just once. An empty list leaves the general remarks.
   */
  photos: readonly Scene[]
}

/**
 * Makes a post of one paragraph; one with more is written out as an object. The languages go in
 * the order Chinese, English, Japanese, and as all three are plain strings, the type checker can't
 * tell when two are swapped. Nor does it notice a forgotten Japanese text if a scene follows: in
 * post('a', 'b', 'sea') the scene becomes the Japanese text, and the post has no photo. Scenes may
 * be left out, which gives an empty list. Each call makes a new object, so the same words twice
 * are two different posts to seedMoments.
 */
const post = (zh: string, en: string, ja: string, ...photos: Scene[]): Post => ({ texts: [spoken(zh, en, ja)], photos })

/** The lived-in account keeps a diary: more than one page of it. */
export const DIARY: readonly Post[] = [
  post(
    '搬家的第一晚，窗外正好是整条街的灯',
    'First night in the new apartment, with all the street’s lights in my window',
    '引っ越し初日の夜。窓の外に、通りの明かりがぜんぶ見える',
    'city',
  ),
  post(
    '楼下的猫又来要饭了，今天点名要小鱼干',
    'The cat downstairs is back for dinner. Today it ordered fish',
    '下の猫がまたごはんをもらいに来た。今日は煮干しをご指名',
    'cat',
  ),
  post(
    '学会了一首新歌，录了十七遍，第十八遍笑场',
    'Learned a new song. Recorded it seventeen times, burst out laughing on the eighteenth',
    '新しい歌を覚えた。17回録音して、18回目で笑ってしまった',
  ),
  post(
    '周六早上的第一杯手冲，酸得很认真',
    'Saturday’s first coffee. It takes being sour very seriously',
    '土曜の朝、最初の一杯。まじめに酸っぱい',
    'coffee',
  ),
  post(
    '爬到一半下雨，山顶却是晴的',
    'Rain halfway up, sunshine at the top',
    '途中は雨、山頂は晴れ',
    'mountains',
    'forest',
  ),
  post('今天是听众，不是主播', 'Tonight I’m listening, not hosting', '今日は話す側じゃなくて、聞く側'),
  post(
    '海边的风把所有照片都吹歪了',
    'The wind by the sea has tilted all my photos',
    '海風で、写真がぜんぶ傾いた',
    'sea',
    'beach',
  ),
  post(
    '在旧书店翻到一张十年前的电影票，夹在第 52 页',
    'Found a ten-year-old movie ticket in a second-hand book, on page 52',
    '古本に10年前の映画の半券がはさまっていた。52ページ目',
    'books',
  ),
  post(
    '加班到十点，月亮陪我走回家',
    'Worked until ten. The moon walked me home',
    '10時まで残業。月が家まで送ってくれた',
    'moon',
  ),
  post(
    '妈妈学会了发语音，每条五十九秒',
    'Mom has discovered voice messages. Each one is 59 seconds long',
    '母がボイスメッセージを覚えた。毎回59秒',
  ),
  post(
    '种的向日葵终于抬头了',
    'My sunflower has finally looked up',
    '育てていたひまわりが、やっと顔を上げた',
    'flowers',
  ),
  post(
    '派对房里有人唱了小时候的动画片主题曲，全场合唱',
    'Someone in my room sang the theme of an old cartoon, and everyone joined in',
    'ルームで誰かが昔のアニメの主題歌を歌いだして、全員で大合唱',
  ),
  post(
    '火车穿过隧道的时候，适合想一件很久以前的事',
    'Tunnels are good for thinking of something from long ago',
    '電車がトンネルに入ったら、ずっと昔のことを考える時間',
    'train',
  ),
  post(
    '面包烤焦了，但厨房很香',
    'The bread is burnt, but the kitchen smells wonderful',
    'パンは焦げた。でもキッチンはいい匂い',
  ),
  post(
    '下雪了。群里三十个人同时说了这句话',
    'It’s snowing. Thirty people in the group chat said so at once',
    '雪だ。グループの30人が同時にそう書いた',
    'snow',
  ),
  post(
    '黑胶店老板说，这张不卖，但可以听',
    'The man at the record store said: “Not for sale, but you can listen”',
    'レコード屋の店主いわく「これは売らない。でも聴いていって」',
    'vinyl',
  ),
  post(
    '早起十五分钟，世界多出一大截',
    'Up fifteen minutes earlier, and there’s so much more world',
    '15分早起きしたら、世界がずいぶん広かった',
    'mountains',
  ),
  post(
    '今天有人说我的声音像晒过的被子',
    'Somebody said my voice is like a blanket that has been in the sun',
    '「お日さまに干した布団みたいな声」と言われた',
  ),
  post(
    '橘猫占了我的椅子，我站着上了一天班',
    'The cat took my chair, so I worked standing up',
    '猫に椅子をとられて、一日立って仕事した',
    'cat',
    'coffee',
  ),
  post(
    '烟花只有八分钟，堵车两小时，值得',
    'Eight minutes of fireworks, two hours of traffic. Worth it',
    '花火は8分、渋滞は2時間。それでも行ってよかった',
    'city',
  ),
  post(
    '读完一本很厚的书，像送走一个住了很久的朋友',
    'Finished a very thick book. It’s like saying goodbye to a guest who stayed for months',
    '分厚い本を読み終えた。長く泊まっていた友だちを見送る気分',
    'books',
  ),
  post('海是会呼吸的', 'The sea breathes', '海は、息をしている', 'sea'),
  post(
    '把闹钟换成了朋友的笑声，起床成功率百分之百',
    'My alarm is now a friend’s laugh. I’ve gotten up every single day',
    '目覚ましを友だちの笑い声に変えたら、毎朝ちゃんと起きられる',
  ),
  post('新的一年，先睡个好觉', 'New year. First, a good night’s sleep', '新しい年。まずはぐっすり眠ろう', 'moon'),
]

/** This one has two hundred comments. */
export const LOVED = post('你说，我在听', 'Go ahead, I’m listening', '話して。聞いてるよ', 'sea')
/** Below this one stands a long thread, and a hidden comment. */
export const FOUGHT_OVER = post(
  '五子棋十连胜，奶茶已经喝不下了',
  'Ten wins in a row at Five in a Row. I can’t drink any more tea',
  '五目並べで10連勝。ミルクティーはもう飲めない',
)

/**
 * The index picks the author, modulo the number of residents without the first: with ten of them,
 * index 12 would go to the third. A post put in the middle thus hands every later one to the next
 * author, and words such as the night driver's would come from somebody else. One added at the end
 * leaves the earlier authors as they are. Times are drawn from the last 40 days, so the order here
 * is not that on the square. LOVED and FOUGHT_OVER have to stand here as the constants themselves:
 * a copy of their words would get just zero to five ordinary comments.
 */
export const POSTS: readonly Post[] = [
  post(
    '凌晨三点的电台，还有四个人在听。晚安，四位',
    '3 a.m. on the radio, and four people are still listening. Good night, you four',
    '午前3時のラジオ。まだ4人が聴いている。おやすみ、4人とも',
    'moon',
  ),
  post(
    '录音棚的灯坏了一盏，声音反而更好听了',
    'One lamp in the studio is broken. Everything sounds better now',
    'スタジオの明かりがひとつ切れた。なぜか音はよくなった',
    'vinyl',
  ),
  post('溪水声采样 +1', 'One more stream for my sound collection', '川の音コレクション、ひとつ追加', 'forest'),
  post(
    '有没有人一起看日出？负责叫我起床的那种',
    'Anybody up for the sunrise? You’d have to wake me',
    '一緒に日の出を見る人、いませんか。私を起こす係です',
    'mountains',
  ),
  FOUGHT_OVER,
  post('今天的云像一只没睡醒的狗', 'Today’s cloud looks like a sleepy dog', '今日の雲は、寝ぼけた犬みたい', 'beach'),
  post(
    '徒步二十公里，膝盖申请调岗',
    'Twenty kilometers on foot. My knees have asked for another job',
    '20キロ歩いた。ひざが異動願いを出している',
    'mountains',
    'forest',
    'snow',
  ),
  post(
    '一卷胶卷三十六张，有三十张是猫',
    'Thirty-six pictures on a roll of film. Thirty are of the cat',
    'フィルム1本36枚。うち30枚が猫',
    'cat',
    'cat',
    'flowers',
    'cat',
    'coffee',
    'cat',
    'books',
    'cat',
    'moon',
  ),
  post('慢慢来，比较快', 'Go slowly. It’s faster', 'ゆっくりのほうが、早く着く'),
  post(
    '失眠的人，来听我念说明书',
    'Can’t sleep? Let me read you a manual',
    '眠れない人へ。説明書を読んであげます',
    'books',
  ),
  post(
    '代码跑通了，吉他弦断了，今天打平',
    'The code works, the guitar string broke. I call it a draw',
    'コードは動いた。ギターの弦は切れた。今日は引き分け',
    'coffee',
  ),
  post(
    '派对房八点开门，主题：说一件今天的小事',
    'My room opens at eight. Tonight: one small thing from your day',
    'ルームは8時から。今夜のテーマは「今日の小さな出来事」',
    'city',
  ),
  post(
    '写了一首诗，只有一行：雨停了',
    'I wrote a poem with one line: the rain has stopped',
    '一行だけの詩を書いた。「雨がやんだ」',
  ),
  post(
    '第一次开麦，手心全是汗，谢谢你们',
    'My first time on the microphone. My hands were shaking. Thank you all',
    '初めてマイクで話した。手に汗びっしょり。みんな、ありがとう',
  ),
  post(
    '缺一个辅助，脾气好，会笑就行',
    'We need one more for our team. Just be kind and able to laugh',
    'チームメイトをひとり募集。やさしくて、笑える人なら誰でも',
  ),
  LOVED,
  post(
    '退潮以后，沙滩上全是小小的脚印',
    'When the tide went out, the beach was full of tiny footprints',
    '潮が引いたら、砂浜は小さな足あとだらけ',
    'beach',
    'sea',
  ),
  post('今天的运气都在这杯里', 'All of today’s luck is in this cup', '今日の運は、ぜんぶこの一杯に', 'coffee'),
  post(
    '海拔四千八，信号一格，星星满格',
    '4,800 meters up. One bar of signal, all the stars',
    '標高4800メートル。電波1本、星は満天',
    'snow',
    'moon',
    'mountains',
  ),
  post(
    '学会了第十二种小动物：害羞的企鹅',
    'Animal voice number twelve: a shy penguin',
    '動物のものまね12種類目は、はにかみ屋のペンギン',
  ),
  post(
    '空车，绕了远路，因为江边在放歌',
    'No passengers, so I took the long way. They were playing music by the river',
    '空車で遠回り。川沿いで音楽が流れていたから',
    'city',
    'train',
  ),
  post(
    '又断了一根弦，这首歌可能不喜欢我',
    'Another broken string. I don’t think this song likes me',
    'また弦が切れた。この曲に嫌われているのかも',
    'vinyl',
  ),
  post(
    '背完一百个单词，奖励自己听一首歌',
    'A hundred new words learned. My reward: one song',
    '単語を100個覚えた。ごほうびに一曲',
    'books',
  ),
  post('在 B612 等一朵玫瑰开', 'Waiting for a rose to open on B612', 'B612で、バラが咲くのを待っている', 'flowers'),
  post(
    '今晚有人想一起听雨吗',
    'Would anybody like to listen to the rain with me tonight?',
    '今夜、一緒に雨の音を聞きませんか',
    'train',
  ),
  {
    texts: [
      spoken(
        '今天拉了一位老先生，从医院到江边，一路没说话。快到的时候他问我，师傅，能不能绕一圈，我老伴以前喜欢看这座桥的灯。我说行，表我关了。',
        'Drove an old gentleman from the hospital to the river today. He didn’t say a word. Just before we arrived he asked: “Could you go around once more? My wife used to love the lights on this bridge.” I said yes, and switched off the meter.',
        '今日、病院から川までおじいさんを乗せた。ずっと黙っていたけど、着く直前に「運転手さん、もうひと回りできますか。妻がこの橋の明かりを好きだったので」と言う。いいですよ、とメーターを切った。',
      ),
      spoken(
        '绕完他在后座唱了两句，跑调，但是很好听。下车的时候他说，谢谢你，今天是我们结婚四十年。',
        'Then he sang two lines on the back seat, out of tune and beautiful. When he got out he said: “Thank you. It’s our fortieth anniversary today.”',
        '回り終えると、後ろの席で少しだけ歌ってくれた。音は外れていたけど、いい歌だった。降りるとき「ありがとう。今日で結婚して40年なんです」と言った。',
      ),
      spoken(
        '夜班开久了，会觉得这座城市其实挺软的。',
        'Drive at night for long enough, and you’ll find that this city has a soft heart.',
        '夜勤が長いとわかる。この街は、けっこうやわらかい。',
      ),
    ],
    photos: ['city'],
  },
  post(
    '给第一次来派对房的朋友：不用开麦，不用打招呼，也不用有趣。找个位置坐下，听我们聊一会儿天就好。等你哪天想说话了，麦克风一直在那里。我第一次来的时候潜水了整整两个星期，后来有人问了一句「今天吃什么了」，我说了半个小时的酸菜鱼。',
    'To everyone who is new to the rooms here: you don’t have to speak, say hello or be interesting. Find a seat and listen for a while. The microphone will still be there when you feel like talking. I sat in silence for two whole weeks. Then somebody asked “what did you have for dinner?”, and I talked about fish soup for half an hour.',
    'ルームが初めての人へ。話さなくても、あいさつしなくても、おもしろくなくても大丈夫。席を見つけて、しばらく聞いていてください。話したくなった日のために、マイクはいつもそこにあります。私は最初の2週間ずっと黙っていました。それが「今日なに食べた？」と聞かれたとたん、魚の鍋について30分も話してしまいました。',
  ),
]
