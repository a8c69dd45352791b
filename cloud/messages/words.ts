import { seededRandom } from '../seededRandom'

/** What customer service answers. */
export const HELP = '你好，这里是官方客服。你的问题已经记下了，我们会尽快处理。方便的话，发一张截图会更快找到原因。'

/** Words in a text, and what a resident answers to them. */
const ABOUT: [RegExp, string[]][] = [
  [/晚安|睡/, ['晚安，好梦', '你先睡，我再听一首歌', '晚安，明天见']],
  [/早/, ['早呀，吃早饭了吗', '早，今天也要开心']],
  [/吃|饭|饿|奶茶|咖啡/, ['说得我也饿了', '推荐一家？我请', '我刚点了外卖，还有四十分钟']],
  [/歌|唱|听/, ['你唱一首，我给你鼓掌', '晚上派对房见，我占个麦', '发我听听']],
  [/玩|游戏|桌球|五子棋/, ['来呀，输了请奶茶', '我五子棋很菜的，你让我三步', '等我十分钟']],
  [/哈哈|笑/, ['哈哈哈哈你别逗我', '笑出声了，旁边的人在看我']],
  [/礼物/, ['哇，谢谢你！', '收到啦，好喜欢', '怎么突然送我礼物呀，开心']],
  [/谢/, ['跟我还客气', '不谢呀']],
  [/累|难过|烦|哭/, ['抱抱你', '要不要说说？我在听', '今天辛苦了，早点休息']],
  [/在吗|你好|嗨|hi|hello/i, ['在呢', '你好呀', '嗨，刚看到']],
  [/[？?吗呢]$/, ['让我想想', '你猜', '这个问题我要喝口水再回答', '都可以，听你的']],
]

/** What people write of their own accord. */
export const SMALL_TALK = [
  '早安，今天降温，多穿点',
  '刚下地铁，人好多',
  '中午吃什么呀',
  '给你唱首歌好不好',
  '我在江边散步，风好舒服',
  '今天被夸了，哈哈哈哈',
  '有点累，想听你说话',
  '晚上来派对房吗',
  '那家咖啡店的豆子到了',
  '猫又把我的耳机咬了',
  '你在干嘛呢',
  '晚安，好梦',
  '谢谢你昨天陪我',
  '桌球练了一下午',
]

const ANYTHING = [
  '嗯嗯，然后呢',
  '真的假的',
  '我也这么觉得',
  '有意思，展开说说',
  '刚刚在忙，现在有空了',
  '给你点个赞',
  '今天的天空特别好看，你看了吗',
  '好呀',
  '你说话的方式我很喜欢',
  '记下了',
]

/** What a resident answers to a text. The same id always gets the same answer. */
export function answerTo(text: string, id: string): string {
  const answers = ABOUT.find(([sign]) => sign.test(text))?.[1] ?? ANYTHING
  return answers[Math.floor(seededRandom(id)() * answers.length)]!
}
