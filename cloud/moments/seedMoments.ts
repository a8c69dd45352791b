import { ServiceAccount } from '../../src/models/im'
import { markRead } from '../messages/conversations'
import { livedInId, nuisanceIds, partnerId, residentIds } from '../people/seededPeople'
import { photoAddress, photoSize, type Scene } from '../pictures/photos'
import { seededRandom } from '../seededRandom'
import { DAY_MS, daysAgo } from '../time'
import type { World } from '../World'
import type { Moment, Written } from './records'
import { Square } from './Square'
import { ABOUT, ANSWERS, CHATTER, HIDDEN, REMARKS } from './words'

type Post = [text: string, ...photos: Scene[]]

/** The lived-in account keeps a diary: more than one page of it. */
const DIARY: Post[] = [
  ['搬家的第一晚，窗外正好是整条街的灯', 'city'],
  ['楼下的猫又来要饭了，今天点名要小鱼干', 'cat'],
  ['学会了一首新歌，录了十七遍，第十八遍笑场'],
  ['周六早上的第一杯手冲，酸得很认真', 'coffee'],
  ['爬到一半下雨，山顶却是晴的', 'mountains', 'forest'],
  ['今天是听众，不是主播'],
  ['海边的风把所有照片都吹歪了', 'sea', 'beach'],
  ['在旧书店翻到一张十年前的电影票，夹在第 52 页', 'books'],
  ['加班到十点，月亮陪我走回家', 'moon'],
  ['妈妈学会了发语音，每条五十九秒'],
  ['种的向日葵终于抬头了', 'flowers'],
  ['派对房里有人唱了小时候的动画片主题曲，全场合唱'],
  ['火车穿过隧道的时候，适合想一件很久以前的事', 'train'],
  ['面包烤焦了，但厨房很香'],
  ['下雪了。群里三十个人同时说了这句话', 'snow'],
  ['黑胶店老板说，这张不卖，但可以听', 'vinyl'],
  ['早起十五分钟，世界多出一大截', 'mountains'],
  ['今天有人说我的声音像晒过的被子'],
  ['橘猫占了我的椅子，我站着上了一天班', 'cat', 'coffee'],
  ['烟花只有八分钟，堵车两小时，值得', 'city'],
  ['读完一本很厚的书，像送走一个住了很久的朋友', 'books'],
  ['海是会呼吸的', 'sea'],
  ['把闹钟换成了朋友的笑声，起床成功率百分之百'],
  ['新的一年，先睡个好觉', 'moon'],
]

const POSTS: Post[] = [
  ['凌晨三点的电台，还有四个人在听。晚安，四位', 'moon'],
  ['录音棚的灯坏了一盏，声音反而更好听了', 'vinyl'],
  ['溪水声采样 +1', 'forest'],
  ['有没有人一起看日出？负责叫我起床的那种', 'mountains'],
  ['五子棋十连胜，奶茶已经喝不下了'],
  ['今天的云像一只没睡醒的狗', 'beach'],
  ['徒步二十公里，膝盖申请调岗', 'mountains', 'forest', 'snow'],
  ['一卷胶卷三十六张，有三十张是猫', 'cat', 'cat', 'flowers', 'cat', 'coffee', 'cat', 'books', 'cat', 'moon'],
  ['慢慢来，比较快'],
  ['失眠的人，来听我念说明书', 'books'],
  ['代码跑通了，吉他弦断了，今天打平', 'coffee'],
  ['派对房八点开门，主题：说一件今天的小事', 'city'],
  ['写了一首诗，只有一行：雨停了'],
  ['第一次开麦，手心全是汗，谢谢你们'],
  ['缺一个辅助，脾气好，会笑就行'],
  ['你说，我在听', 'sea'],
  ['退潮以后，沙滩上全是小小的脚印', 'beach', 'sea'],
  ['少糖去冰，多一点运气', 'coffee'],
  ['海拔四千八，信号一格，星星满格', 'snow', 'moon', 'mountains'],
  ['学会了第十二种小动物：害羞的企鹅'],
  ['空车，绕了远路，因为江边在放歌', 'city', 'train'],
  ['又断了一根弦，这首歌可能不喜欢我', 'vinyl'],
  ['背完一百个单词，奖励自己听一首歌', 'books'],
  ['在 B612 等一朵玫瑰开', 'flowers'],
  ['今晚有人想一起听雨吗', 'train'],
  [
    '今天拉了一位老先生，从医院到江边，一路没说话。快到的时候他问我，师傅，能不能绕一圈，我老伴以前喜欢看这座桥的灯。我说行，表我关了。\n绕完他在后座唱了两句，跑调，但是很好听。下车的时候他说，谢谢你，今天是我们结婚四十年。\n夜班开久了，会觉得这座城市其实挺软的。',
    'city',
  ],
  [
    '给第一次来派对房的朋友：不用开麦，不用打招呼，也不用有趣。找个位置坐下，听我们聊一会儿天就好。等你哪天想说话了，麦克风一直在那里。我第一次来的时候潜水了整整两个星期，后来有人问了一句「今天吃什么了」，我说了半个小时的酸菜鱼。',
  ],
]

/** This one has two hundred comments. */
const LOVED = '你说，我在听'
/** Below this one stands a long thread, and a hidden comment. */
const FOUGHT_OVER = '五子棋十连胜，奶茶已经喝不下了'

/** Runs events in the order of their time, also those that other events have led to. */
class Past {
  private readonly waiting: { at: number; happen: () => void }[] = []

  plan(at: number, happen: () => void) {
    const before = this.waiting.findLastIndex((other) => other.at <= at)
    this.waiting.splice(before + 1, 0, { at, happen })
  }

  pass() {
    for (let next = this.waiting.shift(); next; next = this.waiting.shift()) next.happen()
  }
}

/** Fills the square with moments, comments and likes of the past weeks. */
export function seedMoments(world: World) {
  const random = seededRandom('moments')
  const square = new Square(world)
  const past = new Past()
  const oneOf = <T>(all: readonly T[]) => all[Math.floor(random() * all.length)]!
  // Most reactions come soon.
  const soonAfter = (at: number, within = 3 * DAY_MS) => at + random() ** 3 * Math.min(within, Date.now() - at)

  const say = (by: number, to: Written, words: readonly string[], at: number, hear?: (said: Written) => void) =>
    past.plan(at, () => {
      const said = square.addComment(by, to, oneOf(words), { at })
      beLiked(said, 0.06)
      hear?.(said)
    })
  const beLiked = (written: Written, share: number) => {
    for (const fan of residentIds) {
      if (fan === written.by || random() > share) continue
      const at = soonAfter(written.at)
      past.plan(at, () => square.like(written, fan, true, at))
    }
  }

  const tell = ([text, ...scenes]: Post, by: number, at: number) =>
    past.plan(at, () => {
      const pictures = scenes.map((scene, nth) => ({ url: photoAddress(scene, `${text}${nth}`), ...photoSize }))
      const moment = square.publish({ by, at, text, pictures })
      beLiked(moment, 0.3)

      const remarks = [...scenes.flatMap((scene) => ABOUT[scene] ?? []), ...REMARKS]
      const guests = residentIds.filter((id) => id !== by)
      const count = text === LOVED ? 200 : Math.floor(random() * 6)
      for (let nth = 0; nth < count; nth++) {
        say(oneOf(guests), moment, remarks, soonAfter(at), (remark) => {
          if (random() < 0.35) say(by, remark, ANSWERS, soonAfter(remark.at, DAY_MS / 2))
        })
      }
      if (text === FOUGHT_OVER) {
        square.addComment(nuisanceIds[0]!, moment, HIDDEN, { at, isHidden: true })
        quarrel(past, square, moment, oneOf(guests))
      }
    })

  for (const [at, post] of DIARY.entries()) tell(post, livedInId, daysAgo((DIARY.length - at) * 9 - random()))
  const others = residentIds.slice(1)
  for (const [at, post] of POSTS.entries()) tell(post, others[at % others.length]!, daysAgo(random() * 40))
  past.pass()

  // Who signs in for the first time has no unread notices.
  for (const reader of [livedInId, partnerId]) markRead(world, reader, ServiceAccount.interactions)
}

/** A long thread: two people who can't stop. */
function quarrel(past: Past, square: Square, moment: Readonly<Moment>, rival: number) {
  let last: Written = moment
  CHATTER.forEach((words, nth) => {
    const at = moment.at + (nth + 1) * 40_000
    past.plan(at, () => {
      last = square.addComment(nth % 2 ? moment.by : rival, last, words, { at })
    })
  })
}
