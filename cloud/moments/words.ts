import type { Scene } from '../pictures/photos'

/** Comments on a picture, by what it shows. */
export const ABOUT: Partial<Record<Scene, string[]>> = {
  cat: ['猫猫借我抱一下', '它看起来比你会过日子', '这只橘的，一看就是大户人家', '给它加个鸡腿，算我的'],
  coffee: ['闻到香味了', '今天第几杯了', '求豆子的名字', '苦一点好，人会甜'],
  sea: ['听见浪声了', '想去海边坐一下午', '这风一看就很咸', '替我跟海说声好'],
  beach: ['脚印留着，别让浪擦掉', '鞋里是不是全是沙', '夏天寄来的明信片'],
  mountains: ['下次带上我', '膝盖还好吗', '山顶的信号比我家好', '日出的时候叫我'],
  forest: ['隔着屏幕都凉快了', '采样发我一份，当闹钟'],
  snow: ['南方人表示羡慕', '堆个雪人没有', '手冷不冷'],
  moon: ['我这边也看得见', '月亮今天加班了', '早点睡', '同一个月亮，两个熬夜的人'],
  city: ['原来你也在这座城市', '这条街我也走过', '灯一亮，就不想回家'],
  books: ['看到第几章了', '这本我也有，还没拆封', '念一段听听'],
  flowers: ['好看，人也是', '浇水了吗', '春天到账'],
  train: ['一路平安', '去哪儿呀', '靠窗的位置最适合发呆'],
  vinyl: ['这张我找了好久', '放给我们听听', '针落下去的那一声最好听'],
}

/** Comments that fit any moment. */
export const REMARKS = [
  '哈哈哈哈',
  '抱抱',
  '说到心里去了',
  '今天也要开心呀',
  '先赞后看',
  '这句我抄走了',
  '晚上派对房见',
  '有画面了',
  '同款心情',
  '羡慕了',
  '我也是这样想的',
  '好久没看到你更新了',
  '笑出声，被室友看了一眼',
  '已经念给我妈听了',
  '给你点一首歌',
  '这就是生活吧',
  '加油',
  '等一个后续',
  '声音版什么时候上',
  '看完想给朋友打个电话',
  '路过，留个脚印',
  '今天的第一个笑是你给的',
  '明天会更好的',
  '真好',
  '记得吃饭',
]

/** Words that tell what a text is about. */
const SIGNS: Partial<Record<Scene, RegExp>> = {
  cat: /猫|cat/i,
  coffee: /咖啡|奶茶|coffee/i,
  sea: /海|浪|sea/i,
  mountains: /山|日出/,
  forest: /树|林/,
  snow: /雪|冷|snow/i,
  moon: /月|夜|晚安|moon/i,
  city: /城|街|江/,
  books: /书|读|book/i,
  flowers: /花|春/,
  train: /车|旅/,
  vinyl: /歌|唱|音乐/,
}

/** Comments that fit a text. */
export function remarksOn(text: string): readonly string[] {
  const scenes = (Object.keys(SIGNS) as Scene[]).filter((scene) => SIGNS[scene]!.test(text))
  return scenes.length > 0 ? scenes.flatMap((scene) => ABOUT[scene]!) : REMARKS
}

/** What residents answer to a comment. */
export const ANSWERS = [
  '哈哈，被你发现了',
  '下次一起呀',
  '谢谢你，今天被治愈了',
  '你也是',
  '真的吗',
  '那说好了',
  '晚上聊',
  '我就知道你会来',
  '听你的',
  '改天唱给你听',
  '嗯嗯',
  '你最懂我',
]

/** A thread of two people, so long that the app folds it. */
export const CHATTER = [
  '五子棋，来吗',
  '来，输的请奶茶',
  '昨天那杯你还欠着',
  '那杯是我让你的',
  '截图为证',
  '截图可以改',
  '那今晚八点，公开赛',
  '带不带观众',
  '带，越多越好',
  '那我先练练',
  '你已经练了三年了',
  '所以今晚是第四年',
  '我来当裁判',
  '裁判也要请奶茶',
]

/** A comment that was hidden. */
export const HIDDEN = '加我，带你了解一个稳赚的项目'
