/*
 * Holds the names, lines and facts of people a new world begins with: residents, nuisances, and
 * two accounts to try. `seededPeople.ts` turns them into records and computes ids and birthdays of
 * residents and nuisances from their place in the lists. So the order is data: moving, inserting
 * or removing an entry gives those after it another id and birthday. The texts go through `spoken`
 * with their Chinese, English and Japanese forms, in that order.
 */
import { type Spoken, spoken } from '../spoken'

/** What a resident is known by, and what they tell of themselves when asked. */
interface Resident {
  /**
   * Serves as the nickname. Its Chinese form is also what the face and the album are chosen by, so
   * a change of that form can change both.
   */
  name: Spoken
  /**
   * The face depends on it, too. In `suggestionsFor`, 1 selects the men's names.
   */
  gender: 1 | 2
  /**
   * The year alone. Month and day come from the place in the list: the second resident, at 1, gets
   * month (1 * 5) % 12 = 5, which is June because months count from 0, and day 3 + 1, so 4 June
   * 1996.
   */
  born: number
  shortIntro: Spoken
  /**
   * Experience, diamonds, medals and the real-name mark derive from it. Level 31 gives 31 * 120 =
   * 3720 experience, 3100 diamonds, medals 1 and 2 because 31 is above 20 and 30, and a known real
   * name, which needs more than 30. Further medals can come from the place in the list.
   */
  level: number
  interests: number[]
  /**
   * Not copied into the person's record, and neither is `work`: both are looked up by id through
   * `residentFacts`, so an edit also reaches worlds that exist.
   */
  home: Spoken
  work: Spoken
}

/**
 * Year and level are both plain numbers, so the compiler accepts them swapped; the same goes for
 * short intro, home and work. The list has room for 90 residents, since id 10001 + 90 belongs to
 * the locked-out account.
 */
const resident = (
  name: Spoken,
  [gender, born, level]: [1 | 2, number, number],
  interests: number[],
  shortIntro: Spoken,
  home: Spoken,
  work: Spoken,
): Resident => ({ name, gender, born, level, interests, shortIntro, home, work })

/**
 * Residents of one city share its constant, so its name is corrected in one place.
 */
const chengdu = spoken('成都', 'Chengdu', '成都')
const shanghai = spoken('上海', 'Shanghai', '上海')
const xiamen = spoken('厦门', 'Xiamen', 'アモイ')
const qingdao = spoken('青岛', 'Qingdao', '青島')
const kunming = spoken('昆明', 'Kunming', '昆明')
const harbin = spoken('哈尔滨', 'Harbin', 'ハルビン')
const chongqing = spoken('重庆', 'Chongqing', '重慶')
const hangzhou = spoken('杭州', 'Hangzhou', '杭州')

/** New ones go to the end, since a place here is the id; worlds that exist don't get them. */
export const RESIDENTS: readonly Resident[] = [
  resident(
    spoken('小满', 'Xiaoman', 'シャオマン'),
    [2, 1998, 23],
    [1, 4, 7],
    spoken('把日子过成温柔的歌', 'Turning my days into a soft song', '毎日を、やさしい歌みたいに'),
    hangzhou,
    spoken('我在书店上班', 'I work in a bookstore', '本屋で働いてるよ'),
  ),
  resident(
    spoken('阿澈', 'Che', 'チェ'),
    [1, 1996, 31],
    [2, 5],
    spoken('深夜电台，等你来聊', 'Late-night radio. Come and talk', '深夜ラジオ、話しにおいで'),
    shanghai,
    spoken('我做深夜电台', 'I host a late-night radio show', '深夜ラジオをやってるよ'),
  ),
  resident(
    spoken('林深见鹿', 'Forest Deer', '森の鹿'),
    [2, 1999, 18],
    [1, 3, 8],
    spoken('会唱歌的人，也会听', 'Good singers are good listeners', '歌う人は、聴くのも得意'),
    kunming,
    spoken('我教小朋友唱歌', 'I teach children to sing', '子どもたちに歌を教えてるよ'),
  ),
  resident(
    spoken('南风知我意', 'South Wind', '南の風'),
    [2, 1997, 12],
    [4, 6],
    spoken('今天也要开心呀', 'Be happy today, too', '今日もごきげんでいこう'),
    xiamen,
    spoken('我开一家小花店', 'I run a little flower shop', '小さな花屋をやってるよ'),
  ),
  resident(
    spoken('老猫', 'Old Cat', 'おじさん猫'),
    [1, 1990, 45],
    [5, 9],
    spoken(
      '只玩五子棋，输了请喝奶茶',
      'Five in a Row only. Loser buys the tea',
      '五目並べひとすじ。負けたらミルクティーおごり',
    ),
    chengdu,
    spoken('我修自行车', 'I repair bicycles', '自転車の修理屋だよ'),
  ),
  resident(
    spoken('一颗柠檬', 'One Lemon', 'レモンひとつ'),
    [2, 2001, 9],
    [1, 2],
    spoken('声音比照片好看', 'My voice looks better than my photos', '写真より、声のほうが自信あり'),
    chongqing,
    spoken('我给动画配音', 'I do voices for cartoons', 'アニメの声をやってるよ'),
  ),
  resident(
    spoken('周末去爬山', 'Weekend Hiker', '週末は山'),
    [1, 1994, 15],
    [6, 10],
    spoken('找个人一起看日出', 'Looking for somebody to watch the sunrise with', '一緒に日の出を見る人、募集中'),
    chengdu,
    spoken('我画地图', 'I draw maps', '地図を描く仕事だよ'),
  ),
  resident(
    spoken('星野', 'Hoshino', '星野'),
    [2, 2000, 27],
    [3, 7, 11],
    spoken('摄影 / 手冲咖啡 / 猫', 'Photos / pour-over coffee / cats', '写真 / ハンドドリップ / 猫'),
    hangzhou,
    spoken('我是摄影师', 'I’m a photographer', 'カメラマンだよ'),
  ),
  resident(
    spoken('大雄不哭', 'Brave Bear', '泣かないクマ'),
    [1, 1995, 7],
    [2, 9],
    spoken('慢热，但是很能聊', 'Slow to warm up, then I won’t stop talking', '人見知り。でも慣れたらよくしゃべる'),
    qingdao,
    spoken('我在水族馆喂企鹅', 'I feed the penguins at an aquarium', '水族館でペンギンにごはんをあげてるよ'),
  ),
  resident(
    spoken('晚安玛卡巴卡', 'Sleepy Star', 'おやすみ星人'),
    [2, 2002, 20],
    [4, 8],
    spoken('失眠星人，欢迎哄睡', 'Can’t sleep. Lullabies welcome', '不眠星から来ました。子守歌、歓迎'),
    kunming,
    spoken('我是学生，常常熬夜', 'I’m a student who stays up too late', '夜ふかしばかりの学生だよ'),
  ),
  resident(
    spoken('程一一', 'Cheng', 'チェン'),
    [1, 1993, 38],
    [1, 5, 12],
    spoken('弹吉他的程序员', 'I write code and play the guitar', 'ギターを弾くプログラマー'),
    hangzhou,
    spoken('我写代码', 'I write code', 'プログラマーだよ'),
  ),
  resident(
    spoken('桃子汽水', 'Peach Soda', 'ももソーダ'),
    [2, 1999, 52],
    [3, 9],
    spoken('派对房常驻人口', 'I practically live in the rooms here', 'ルームの住人'),
    chongqing,
    spoken('我在汽水店上班', 'I work in a soda bar', 'ソーダ屋さんで働いてるよ'),
  ),
  resident(
    spoken('北岛的风', 'Island Wind', '北の島の風'),
    [1, 1992, 16],
    [7, 12],
    spoken('写诗，偶尔写代码', 'Poems, and sometimes code', '詩を書く。たまにコードも'),
    qingdao,
    spoken('我在灯塔旁边的旅馆上班', 'I work at a guesthouse by the lighthouse', '灯台のそばの宿で働いてるよ'),
  ),
  resident(
    spoken('糯米团子', 'Mochi', 'もちだんご'),
    [2, 2003, 2],
    [2, 6],
    spoken('新来的，多多关照', 'New here. Be nice to me', '新入りです。よろしくね'),
    chengdu,
    spoken('我在学做点心', 'I’m learning to bake', 'お菓子作りの修業中だよ'),
  ),
  resident(
    spoken('顾北', 'Gu Bei', 'グーベイ'),
    [1, 1997, 29],
    [5, 9],
    spoken('游戏搭子招募中', 'Looking for somebody to play with', 'ゲーム仲間、募集中'),
    harbin,
    spoken('我画游戏里的怪兽', 'I draw monsters for games', 'ゲームの怪物を描いてるよ'),
  ),
  resident(
    spoken('清水', 'Clear Water', '清水'),
    [2, 1991, 34],
    [8, 11],
    spoken('听你说，不打断', 'I listen, and I don’t interrupt', '最後まで聞くよ。さえぎらずに'),
    shanghai,
    spoken('我是护士', 'I’m a nurse', '看護師だよ'),
  ),
  resident(
    spoken('海盐芝士', 'Sea Salt', '塩チーズ'),
    [2, 2000, 14],
    [3, 6],
    spoken('在海边长大的人不怕下雨', 'Grew up by the sea. Rain doesn’t scare me', '海育ちなので、雨は平気'),
    xiamen,
    spoken('我在海边卖冰淇淋', 'I sell ice cream by the sea', '海辺でアイスを売ってるよ'),
  ),
  resident(
    spoken('半糖', 'Half Sugar', '甘さ半分'),
    [2, 1998, 21],
    [2, 4, 11],
    spoken('少糖去冰，多一点运气', 'Less sugar, no ice, extra luck', '甘さ控えめ、氷なし、運は多めで'),
    chongqing,
    spoken('我做室内设计', 'I design rooms for people', 'インテリアの仕事をしてるよ'),
  ),
  resident(
    spoken('远山', 'Far Mountains', '遠山'),
    [1, 1989, 60],
    [3, 6, 10],
    spoken('骑行川藏线，信号时有时无', 'Cycling to Tibet. Signal comes and goes', '自転車でチベットへ。電波はときどき'),
    chengdu,
    spoken('我给旅行杂志写文章', 'I write for a travel magazine', '旅の雑誌に記事を書いてるよ'),
  ),
  resident(
    spoken('阿柚', 'Yuzu', 'ゆず'),
    [2, 2001, 11],
    [1, 9, 11],
    spoken(
      '声控，会学十二种小动物',
      'I can sound like twelve small animals',
      'いい声に弱い。動物のものまね12種類できます',
    ),
    kunming,
    spoken('我在动物园讲解', 'I’m a guide at the zoo', '動物園のガイドだよ'),
  ),
  resident(
    spoken('夜班司机老李', 'Li, Night Driver', '夜勤の李さん'),
    [1, 1985, 41],
    [2, 8],
    spoken('凌晨三点的城市，我最熟', 'Nobody knows the city at 3 a.m. like I do', '午前3時の街なら、まかせて'),
    harbin,
    spoken('我开夜班出租车', 'I drive a taxi at night', '夜勤のタクシー運転手だよ'),
  ),
  resident(
    spoken('木子', 'Muzi', 'ムーズ'),
    [1, 1996, 19],
    [1, 7],
    spoken('把吉他弹断过两次弦', 'Two broken guitar strings so far', 'ギターの弦、これまでに2本切りました'),
    qingdao,
    spoken('我在琴行教吉他', 'I teach guitar', 'ギターを教えてるよ'),
  ),
  resident(
    spoken('奶盖绿', 'Matcha Foam', '抹茶ラテ'),
    [2, 2002, 5],
    [4, 7],
    spoken('考研中，晚上十点后出没', 'Studying for exams. Out after 10 p.m.', '受験勉強中。夜10時から出没します'),
    xiamen,
    spoken('我在准备考试', 'I’m studying for an exam', '試験勉強の毎日だよ'),
  ),
  resident(
    spoken('小行星B612', 'Asteroid B612', '小惑星B612'),
    [1, 1999, 33],
    [5, 8, 12],
    spoken('在找一朵玫瑰', 'Looking for a rose', 'バラを一輪、探しています'),
    shanghai,
    spoken('我在天文馆上班', 'I work at a planetarium', 'プラネタリウムで働いてるよ'),
  ),
]

/**
 * First halves of the nuisances' names. They are joined to `TRADES` with nothing in between, hence
 * the space at the end of the English ones.
 */
const HOW = [
  spoken('热心', 'Helpful ', '親切な'),
  spoken('神秘', 'Mysterious ', '謎の'),
  spoken('靠谱', 'Honest ', '頼れる'),
  spoken('深夜', 'Midnight ', '深夜の'),
  spoken('超级', 'Super ', 'スーパー'),
]
/**
 * A word of `HOW` is paired with all trades before the next word follows, so 神秘算命师 stands at 1 * 5
 * + 1 = 6 and gets id 10001 + 100 + 6 = 10107. A sixth trade, even at the end, would move the
 * names from the sixth place on to other ids; a further word at the end of `HOW` just adds names
 * behind the others.
 */
const TRADES = [
  spoken('推销员', 'Salesman', '営業マン'),
  spoken('算命师', 'Fortune', '占い師'),
  spoken('刷单人', 'Easy Cash', 'かせぎ屋'),
  spoken('投资导师', 'Investor', '投資の先生'),
  spoken('房产顾问', 'Realtor', '不動産屋'),
]
/** People whom everybody blocks. */
export const NUISANCES = HOW.flatMap((how) => TRADES.map((trade) => (how + trade) as Spoken))
export const NUISANCE_SHORT_INTRO = spoken('加我，带你了解', 'Add me and I’ll show you how', '追加してくれたら教えます')

/**
 * Nickname of the account behind `numbersToTry.banned`, whose ban lies a year ahead when the world
 * is made.
 */
export const BANNED_NAME = spoken('被关起来的人', 'Locked Out', '締め出された人')
/**
 * Nickname of the account behind `numbersToTry.child`, which begins with a child lock already set.
 */
export const CHILD_NAME = spoken('小朋友', 'Little One', 'ちびっこ')
