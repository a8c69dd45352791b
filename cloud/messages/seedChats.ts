/*
 * Fills the chats of the lived-in account with its partner, with residents, with the app's own
 * accounts and with a stranger. The generators only describe messages, each with its age;
 * seedChats sorts them together, stores them from the oldest on and notes each writing. After that
 * it marks chats as read and finally turns some of them back to unread. That order matters,
 * because each stage builds on what the one before has stored.
 */
import { AccessoryText, NewUserNotice, SayHiKind } from '../../src/models/chatKinds'
import { type ImMessage, ServiceAccount } from '../../src/models/im'
import { SystemNotice } from '../../src/models/systemNotice'
import { userInfoOf } from '../people/people'
import { livedInId, partnerId, residentIds } from '../people/seededPeople'
import { seededRandom } from '../seededRandom'
import { inChinese, READERS_LANGUAGE } from '../spoken'
import { type CloudText, trForAll } from '../texts'
import type { World } from '../World'
import { answersTo } from './answersTo'
import { CHAT_FILLERS, CHATS, type Chat, GREETING } from './chatWords'
import { changeConversation, markRead } from './conversations'
import { noteWriting } from './greetings'
import { customContent, sayAnythingFor } from './say'

/** Fills the chats of the lived-in account. */
export function seedChats(world: World) {
  const messages = [...longChat(world), ...CHATS.flatMap((chat) => [...shortChat(chat)]), ...others(world)]
  const now = Date.now()
  // A larger ago is older, so this runs from the oldest to the newest, and the newest message of a
  // chat is also the last one stored. The generators may therefore yield in any order.
  for (const { from, to, ago, content } of messages.sort((one, other) => other.ago - one.ago)) {
    const time = Math.round(now - ago)
    // The time replaces the current one that messageOf would set, since the given fields are
    // spread last there.
    sayAnythingFor(world, from, to, { ...content, time })
    noteWriting(world, from, to, time)
  }

  // System notices and newcomers are not in this list, so their messages are not marked as read.
  const read = [partnerId, ...CHATS.map((chat) => residentIds[chat.with]!), ServiceAccount.customerService]
  for (const peer of read) {
    // Both directions: the account has read its peer, and the peer has read the account.
    markRead(world, livedInId, peer)
    markRead(world, peer, livedInId)
  }
  for (const { with: at, unread } of CHATS) {
    if (!unread) continue
    const peer = residentIds[at]!
    // Finds the last message that counts as read. With unread 2 it takes the three newest keys,
    // newest first, and the third is the one before the unread ones. The chat must therefore hold
    // more messages than unread says.
    const before = world.histories.keys({ under: [livedInId, peer], isReversed: true, limit: unread + 1 }).at(-1)!
    changeConversation(world, livedInId, peer, { unread, readTo: before[2] })
  }
}

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS

interface SeededMessage {
  from: number
  to: number
  /**
   * Milliseconds before now.
   */
  ago: number
  content: Partial<ImMessage>
}

function* shortChat({ with: at, hoursAgo, turns, words }: Chat): Iterable<SeededMessage> {
  const peer = residentIds[at]!
  for (const [nth, data] of words.entries()) {
    const [from, to] = turns[nth] === 'm' ? [livedInId, peer] : [peer, livedInId]
    // The last message is exactly hoursAgo old and each earlier one 3 minutes older: of four
    // messages 2 hours ago, the first is 2 hours and 9 minutes old.
    const ago = hoursAgo * HOUR_MS + (words.length - 1 - nth) * 3 * MINUTE_MS
    yield { from, to, ago, content: { data } }
  }
}

/**
 * Even, so the account speaks first and the partner last. At 1.7 hours a message this spans about
 * 17 days.
 */
const LONG_CHAT_MESSAGES = 240

/** Weeks of messages between the lived-in account and its partner. */
function* longChat(world: World): Iterable<SeededMessage> {
  // A fixed seed, so the gaps between messages come out the same in every run.
  const random = seededRandom('long chat')
  const partner = world.people.get(partnerId)!
  const said = new Map<string, number>()
  // What was said least often comes next.
  const next = (texts: readonly string[]) => {
    // toSorted works on a copy and keeps the order of equals, so unused texts come in list order
    // and a text repeats only when the others offered were said as often.
    const text = texts.toSorted((one, other) => (said.get(one) ?? 0) - (said.get(other) ?? 0))[0]!
    said.set(text, (said.get(text) ?? 0) + 1)
    return text
  }
  let text = ''
  for (let left = LONG_CHAT_MESSAGES; left > 0; left--) {
    const isOwn = left % 2 === 0
    // text still holds the account's last words here, so the partner answers those. They are put
    // into Chinese for answersTo.
    text = next(isOwn ? CHAT_FILLERS : answersTo(inChinese(text), partner).flat())
    const [from, to] = isOwn ? [livedInId, partnerId] : [partnerId, livedInId]
    // The random part stays below half a step, so neighbours cannot change places: message 2 gets
    // 2 to 2.5 steps, message 1 gets 1 to 1.5.
    yield { from, to, ago: (left + random() * 0.5) * 1.7 * HOUR_MS, content: { data: text } }
  }
}

/** Messages of the app's own accounts, and a stranger who waits for an answer. */
function* others(world: World): Iterable<SeededMessage> {
  const to = livedInId
  const notice = (hours: number, title: CloudText, desc: CloudText, more: Partial<SystemNotice> = {}) => {
    // more is spread last, so it can add a banner or a link and would also win over the title and
    // text.
    const content = customContent(
      'system_notice',
      SystemNotice.of({ title: trForAll(title), desc: trForAll(desc), ...more }),
    )
    return { from: ServiceAccount.system, to, ago: hours * HOUR_MS, content }
  }
  yield notice(300, '欢迎来到Lumiq', '先录一张声音名片，让大家听见你')
  yield notice(60, '这个周末，想听你唱歌', '走进任意一间派对房，点一个空麦位就可以开始', {
    banner: `cloud:/pictures/banner/sing-${READERS_LANGUAGE}.svg`,
    bannerHeight: 80,
    jumpLink: 'pelmo://web?url=/pages/activity/sing',
    jumpLinkDesc: trForAll('去看看'),
  })
  yield notice(4, '签到提醒', '连续签到七天，有神秘礼物', {
    jumpLink: 'pelmo://main?subPage=mine',
    jumpLinkDesc: trForAll('去签到'),
  })

  const newcomer = (hours: number, at: number): SeededMessage => {
    const newUser = userInfoOf(world.people.get(residentIds[at]!)!)
    const content = customContent('new_user_notice', NewUserNotice.whole({ newUser }))
    return { from: ServiceAccount.newcomers, to, ago: hours * HOUR_MS, content }
  }
  yield newcomer(28, 22)
  yield newcomer(3, 13)

  const help = '你好，这里是官方客服。有任何问题，写给我们就好。'
  // An hour after the welcome at 300 hours. It is plain text in data, without a command.
  yield { from: ServiceAccount.customerService, to, ago: 299 * HOUR_MS, content: { data: trForAll(help) } }

  const corner = 'assets/icons/im/corner_hi.png'
  const greeting = AccessoryText.of({
    text: GREETING,
    type: SayHiKind.greeting,
    isFirstManualMsg: true,
    leftCornerIcon: corner,
    rightCornerIcon: corner,
  })
  yield { from: residentIds[16]!, to, ago: HOUR_MS, content: customContent('accessory_text', greeting) }
}
