import { type Spoken, spoken } from '../spoken'
import type { Table } from '../store/Table'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { residentsNow } from './later'

// Residents are played, but the person who writes to them is not. Who speaks of wanting to die is told by one resident
// where help is, and gets no likes and no small talk. Every place where residents react looks here before anything else.

declare module '../World' {
  interface World {
    /** Who has spoken of wanting to die, and where. */
    worries: Table<Worry, [person: number, place: number]>
  }
}

interface Worry {
  /** A resident has not answered yet (`new`), or has (`answered`), and then the person has written there again (`next`). */
  state: 'new' | 'answered' | 'next'
  since: number
}

/** Whoever comes back later begins anew: "I’m still worried about you" would puzzle them. */
const WORRIED_MS = 7 * DAY_MS

/** Quick messages come joined by line breaks. */
const SIGN =
  /\b(kill|hurt|harm|cut)(t?ing)? my ?self\b(?!-| (laughing|shaving|cooking|playing|a|some|off)\b)|self.?harm|(been|started) cutting again|suicid(?!e ?(squad|boys|mission|run))|unalive|(?<!\d ?|many |few )\bkms\b|\b(want to|wanna) die\b(?! (laughing|of))|wish i (was|were) (dead|never born)|care if i died|(don.?t|do not) (want to|wanna) (be alive|exist|be here any|live\b(?! (in(?! this)|with|at|near|on|there|alone)\b)|wake up( any| again| tomorrow|\W*$))|never wake up( again)?\W*$|\bend(ing)? (my life|it all)|want it all to end|\btak(e|ing) my own life|(no reason|no point|nothing( left)?) (to|in) liv|(isn.?t|not) worth living|better off (dead|without me|if i)|overdos(?!\w* (of|on) (coffee|caffeine|sugar|cute))|(bottle|handful) of (\w+ )?pills|不想再?活(?![动動跃躍得])|活不下去|活着.{0,3}([没沒]有?|有?什么|有啥)(意思|意义)|(?<!不)想死(?![你我他她它您妈爸大家那这守磕])|想(去死|一了百了)|死了算了|自[杀殺](?!式|小队)|自残|自[伤傷]|割.{0,3}腕|(?<![年减減])[轻輕]生(?!活)|跳[楼樓](?!价|机|大?甩)|楼上?跳下去|(结束|了结).{0,4}生命|想离开(这个|人)世|[吃吞].{0,4}瓶(安眠)?药(?!水|膏)|死にた(い|く(?!な[いくか]))|(^|もう|[\s、。])しにたい|死のう(?=[かとよ\s。、…]|$)|死ん(でしまい|じゃい)た|死んだ(ほう|方)が|消え(てしまい|ちゃい|てなくなり)?たい|いなくなりたい|生き(てい?)?たくない|生きる(の|こと)[がにも].{0,3}(つら|辛|疲|しんど|嫌)|生きてい?(る|て|ても)(意味|価値|仕方|しょうが)[がもは]?な|(?<![ァ-ヶー])リスカ(?![ァ-ヶー])|リストカット|手首.{0,3}切|首を?吊|飛び降りたい|薬を?(たくさん|大量)/im

const WORRIED = spoken(
  '谢谢你告诉我，我很担心你。我不是真人，没法赶到你身边，但有人可以帮你：请现在就联系信任的人，或者拨打心理援助热线。如果有危险，马上打急救电话。你不用一个人扛着。',
  'I’m glad you told me, and I’m worried about you. I’m not a real person, so I can’t get you help, but others can: please call a crisis line or someone you trust right now. If you’re in danger, call your emergency number. You don’t have to go through this alone.',
  '話してくれてありがとう。とても心配です。私は本物の人ではないので、助けに行けません。今すぐ、信頼できる人か相談窓口に連絡してください。危険なときは、救急に電話を。ひとりで抱えなくていいんです。',
)

const STILL_WORRIED = spoken(
  '我还是很担心你。联系上谁了吗？别一个人待着。',
  'I’m still worried about you. Could you reach someone? Please don’t stay alone with this.',
  'まだ心配しています。誰かに連絡できましたか？ひとりでいないでくださいね。',
)

/**
 * Call for each text that residents may read. `place` is the id of whom somebody writes to, or of the room or moment.
 * True: one resident answers, with `sayWorry`, and all others keep quiet.
 */
export function noteWorry(world: World, person: number, place: number, text: string): boolean {
  const { worries } = world
  const [now, known] = [residentsNow(world), worries.get([person, place])]
  const state = known && now - known.since < WORRIED_MS ? known.state : null
  if (state === 'answered') worries.put([person, place], { state: 'next', since: now })
  else if (!state && SIGN.test(text)) worries.put([person, place], { state: 'new', since: now })
  else if (!state && known) worries.remove([person, place])
  return worries.has([person, place])
}

/** Call before a resident answers somebody. False: nothing worries them, and they answer as usual. */
export function sayWorry(world: World, person: number, place: number, say: (text: Spoken) => void): boolean {
  const { worries } = world
  const known = worries.get([person, place])
  if (known?.state === 'new') {
    worries.put([person, place], { state: 'answered', since: residentsNow(world) })
    say(WORRIED)
  } else if (known?.state === 'next') {
    worries.remove([person, place])
    say(STILL_WORRIED)
  }
  return known !== undefined
}
