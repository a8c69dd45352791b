import { AccessoryText, NewUserNotice, SayHiKind } from '../../src/models/chatKinds'
import { type ImMessage, ServiceAccount } from '../../src/models/im'
import { SystemNotice } from '../../src/models/messages'
import { userInfoOf } from '../people/people'
import { livedInId, partnerId, residentIds } from '../people/seededPeople'
import { seededRandom } from '../seededRandom'
import { trForAll } from '../texts'
import type { World } from '../World'
import { changeConversation, markRead } from './conversations'
import { noteWriting } from './greetings'
import { customContent, sayAnythingFor } from './say'
import { answerTo, SMALL_TALK } from './words'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS

interface Line {
  from: number
  to: number
  ago: number
  content: Partial<ImMessage>
}

interface Chat {
  /** The other person, by their place among the residents. */
  with: number
  hoursAgo: number
  unread?: number
  /** ">" marks the messages of the lived-in account. */
  words: readonly string[]
}

const CHATS: readonly Chat[] = [
  {
    with: 2,
    hoursAgo: 0.3,
    unread: 2,
    words: ['>今天的歌单发我一份？', '好呀，等我下班', '发你了，第三首单曲循环', '听完告诉我你哭了没有'],
  },
  { with: 3, hoursAgo: 2, words: ['周六有空吗', '>有，去哪儿', '海边新开了一家书店', '>那必须去，我带相机'] },
  { with: 4, hoursAgo: 5, unread: 1, words: ['>输了，奶茶地址发我', '哈哈哈哈，三分糖', '再来一局？'] },
  { with: 5, hoursAgo: 9, words: ['>你的声音真好听', '谢谢，第一次有人这么说', '>骗人，评论区都在夸'] },
  { with: 7, hoursAgo: 20, words: ['上次那张晚霞是在哪儿拍的', '>江边，天桥上', '下次我也去蹲'] },
  { with: 9, hoursAgo: 26, unread: 3, words: ['>睡了吗', '没', '我又失眠了', '你那首哄睡的歌再唱一遍好不好'] },
  { with: 10, hoursAgo: 30, words: ['>吉他弦断了怎么换', '先别哭，我给你录个视频', '>救命恩人'] },
  { with: 11, hoursAgo: 49, words: ['八点派对房，来不来', '>来！给我留个麦'] },
  { with: 15, hoursAgo: 75, words: ['>今天有点难过', '我在听，慢慢说', '>说出来好多了，谢谢你', '不谢，早点睡'] },
  { with: 18, hoursAgo: 120, words: ['>到拉萨了吗', '信号一格，先报个平安', '>注意安全！'] },
  { with: 20, hoursAgo: 170, words: ['凌晨三点的粥，最香', '>你又在馋我'] },
]

function* shortChat({ with: at, hoursAgo, words }: Chat): Iterable<Line> {
  const peer = residentIds[at]!
  for (const [nth, text] of words.entries()) {
    const isOwn = text.startsWith('>')
    const [from, to] = isOwn ? [livedInId, peer] : [peer, livedInId]
    const ago = hoursAgo * HOUR_MS + (words.length - 1 - nth) * 3 * MINUTE_MS
    yield { from, to, ago, content: { data: isOwn ? text.slice(1) : text } }
  }
}

const LONG_CHAT_MESSAGES = 240

/** Weeks of messages between the lived-in account and its partner. */
function* longChat(): Iterable<Line> {
  const random = seededRandom('long chat')
  let text = ''
  for (let left = LONG_CHAT_MESSAGES; left > 0; left--) {
    const isOwn = left % 2 === 0
    text = isOwn ? SMALL_TALK[Math.floor(random() * SMALL_TALK.length)]! : answerTo(text, String(left))
    const [from, to] = isOwn ? [livedInId, partnerId] : [partnerId, livedInId]
    yield { from, to, ago: (left + random() * 0.5) * 1.7 * HOUR_MS, content: { data: text } }
  }
}

/** Messages of the app's own accounts, and a stranger who waits for an answer. */
function* others(world: World): Iterable<Line> {
  const to = livedInId
  const notice = (hours: number, title: string, desc: string, more: Partial<SystemNotice> = {}): Line => {
    const content = customContent(
      'system_notice',
      SystemNotice.of({ title: trForAll(title), desc: trForAll(desc), ...more }),
    )
    return { from: ServiceAccount.system, to, ago: hours * HOUR_MS, content }
  }
  yield notice(300, '欢迎来到Lumiq', '先录一张声音名片，让大家听见你')
  yield notice(60, '这个周末，想听你唱歌', '走进任意一间派对房，点一个空麦位就可以开始', {
    banner: 'cloud:/pictures/banner/sing-zh.svg',
    bannerHeight: 80,
    jumpLink: 'pelmo://web?url=/pages/activity/sing',
    jumpLinkDesc: trForAll('去看看'),
  })
  yield notice(4, '签到提醒', '连续签到七天，有神秘礼物', {
    jumpLink: 'pelmo://main?subPage=mine',
    jumpLinkDesc: trForAll('去签到'),
  })

  const newcomer = (hours: number, at: number): Line => {
    const newUser = userInfoOf(world.people.get(residentIds[at]!)!)
    const content = customContent('new_user_notice', NewUserNotice.of({ newUser }))
    return { from: ServiceAccount.newcomers, to, ago: hours * HOUR_MS, content }
  }
  yield newcomer(28, 22)
  yield newcomer(3, 13)

  const help = '你好，这里是官方客服。有任何问题，写给我们就好。'
  yield { from: ServiceAccount.customerService, to, ago: 299 * HOUR_MS, content: { data: trForAll(help) } }

  const corner = 'assets/icons/im/corner_hi.png'
  const greeting = AccessoryText.of({
    text: '你好呀，听了你的声音名片，想认识你',
    type: SayHiKind.greeting,
    isFirstManualMsg: true,
    leftCornerIcon: corner,
    rightCornerIcon: corner,
  })
  yield { from: residentIds[16]!, to, ago: HOUR_MS, content: customContent('accessory_text', greeting) }
}

/** Fills the chats of the lived-in account. */
export function seedChats(world: World) {
  const lines = [...longChat(), ...CHATS.flatMap((chat) => [...shortChat(chat)]), ...others(world)]
  const now = Date.now()
  for (const { from, to, ago, content } of lines.sort((one, other) => other.ago - one.ago)) {
    const time = Math.round(now - ago)
    sayAnythingFor(world, from, to, { ...content, time })
    noteWriting(world, from, to, time)
  }

  const read = [partnerId, ...CHATS.map((chat) => residentIds[chat.with]!), ServiceAccount.customerService]
  for (const peer of read) {
    markRead(world, livedInId, peer)
    markRead(world, peer, livedInId)
  }
  for (const { with: at, unread } of CHATS) {
    if (!unread) continue
    const peer = residentIds[at]!
    const before = world.histories.keys({ under: [livedInId, peer], isReversed: true, limit: unread + 1 }).at(-1)!
    changeConversation(world, livedInId, peer, { unread, readTo: before[2] })
  }
}
