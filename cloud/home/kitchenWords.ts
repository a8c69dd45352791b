import type { CloudText } from '../texts'

interface Mood {
  emoji: string
  /** The two halves of a dish's name: `how` follows from its first emoji, `what` from its second. */
  how: CloudText
  what: CloudText
  /** The first half of a comment, and its second half. */
  today: CloudText
  advice: CloudText
}

/** The mood that each emoji stands for, and the words for it. */
const MOODS: readonly Mood[] = [
  {
    emoji: '😀😃😄😁😆😅🤣😂🙂🙃😉😊😇🥳🤠',
    how: '冒泡的',
    what: '汽水',
    today: '今天的你一打开就会冒泡，',
    advice: '适合找一个爱笑的人碰杯。',
  },
  {
    emoji: '🥰😍🤩😘😗😚😙🥲💖💘💕',
    how: '心动的',
    what: '棉花糖',
    today: '心里好像住进了一只小鹿，',
    advice: '有些话甜的时候说最好。',
  },
  {
    emoji: '😋😛😜🤪😝🤗🤭🤫😎🤓🧐😏',
    how: '调皮的',
    what: '跳跳糖',
    today: '一肚子的小主意快要藏不住了，',
    advice: '找个同伙一起闹一闹吧。',
  },
  {
    emoji: '🤔🤐🤨😑😶🙄😬😌😪🤤😴',
    how: '放空的',
    what: '云朵',
    today: '脑袋里只剩下一片很慢的云，',
    advice: '不说话也没关系，有人陪着就好。',
  },
  {
    emoji: '😔😕😟🙁😮😯😳🥺😦😧😨😰😥😢😭😩😫😓',
    how: '下雨的',
    what: '小蘑菇',
    today: '心里正下着一场小雨，',
    advice: '雨停之前，先借一把伞给自己。',
  },
  {
    emoji: '😒😤😡😠🤬👿😈💢🥵🥶🤯😱',
    how: '冒火的',
    what: '小辣椒',
    today: '今天谁都别惹你，',
    advice: '讲出来，火就小了一半。',
  },
  {
    emoji: '🤡👻👽👾🤖😺😸😻😼🙈🙉🙊🎃💩',
    how: '神秘的',
    what: '小怪兽',
    today: '你的频道今天有点特别，',
    advice: '总有一个人刚好收得到。',
  },
]
const ANY: Mood = {
  emoji: '',
  how: '春天的',
  what: '小花园',
  today: '今天的心情长出了新叶子，',
  advice: '带一个人进来看看吧。',
}

export const moodOf = (emoji: string): Mood => MOODS.find((mood) => [...mood.emoji].includes([...emoji][0]!)) ?? ANY

/** Why two dishes match. */
export const REASONS: readonly CloudText[] = [
  '你们今天的心情，刚好能做一道甜点',
  '一个人的多云，遇上另一个人的转晴',
  '这两份心情放在一起，味道刚刚好',
  '你们看向了同一片天空',
]
