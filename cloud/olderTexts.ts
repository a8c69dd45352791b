/*
 * Turns the plain Chinese lines that residents left in a saved world into marked text. Phrases
 * that are no longer said are listed as well, since saved records may still hold them. The seed
 * drives the whole change: people come first, because messages take over the names found there,
 * then the tables with a text of their own, greetings, letters and messages. Texts pass through
 * `forAll`, which looks up each line separately, while names and intros are replaced from the
 * seeded people.
 */
import { AccessoryText } from '../src/models/chatKinds'
import { ElementType, ImMessage } from '../src/models/im'
import { readJson, writeJson } from '../src/models/json'
import { nuisanceIds, residentIds, seededPeople } from './people/seededPeople'
import type { CloudModule } from './server/http'
import { inChinese, MARK, spokenForms, spokenTexts } from './spoken'
import type { Table } from './store/Table'
import type { World } from './World'

// In worlds of older versions, the words and names of residents were plain Chinese. They become texts that each person
// reads in their own language.

/** What residents no longer say. */
spokenTexts({
  下次一起呀: ['Together next time', '次は一緒に'],
  不谢呀: ['You’re welcome', 'いいってこと'],
  '今天的天空特别好看，你看了吗': ['The sky is beautiful today. Have you seen it?', '今日の空、すごくきれい。見た？'],
  今天的第一个笑是你给的: ['You gave me my first smile today', '今日最初の笑顔をありがとう'],
  '今天辛苦了，早点休息': ['You did well today. Get some rest', '今日もおつかれさま。早く休んでね'],
  你也是: ['You too', 'あなたもね'],
  '你唱一首，我给你鼓掌': ['You sing, I’ll clap', '一曲歌って。拍手するから'],
  你猜: ['Guess', '当ててみて'],
  '写得真好，像有人在耳边说话': ['So well written, like a voice in my ear', 'すてきな文章。耳もとで話してるみたい'],
  '刚刚在忙，现在有空了': ['I was busy, but now I’m here', 'さっきまで忙しかった。もう大丈夫'],
  加油: ['You can do it', 'がんばれ'],
  南方人表示羡慕: ['It never snows here. So jealous', '南国育ちとしては、うらやましい'],
  原来你也在这座城市: ['So you’re in this city, too', '同じ街にいたんだ'],
  发我听听: ['Send it, I want to hear it', '送って、聴きたい'],
  '同款心情，要不要一起聊聊？': ['Same mood here. Shall we talk?', '同じ気分。少し話さない？'],
  '我去，先找双舒服的拖鞋': ['I’m in, let me just find my slippers', '行くよ。まずは楽なスリッパをはいてから'],
  听你的: ['Whatever you say', 'まかせるよ'],
  '哇，谢谢你！': ['Wow, thank you!', 'わあ、ありがとう！'],
  哈哈哈哈: ['Hahaha', 'あはは'],
  哈哈哈哈你别逗我: ['Haha, stop it', 'あはは、笑わせないで'],
  '哈哈哈，这也太像我了': ['Haha, that’s so me', 'あはは、まるで私だ'],
  '嗨，刚看到': ['Hi, just saw this', 'やあ、今見た'],
  嗯嗯: ['Mhm', 'うんうん'],
  在呢: ['I’m here', 'いるよ'],
  好久没看到你更新了: ['Good to see you post again', '久しぶりの投稿だね'],
  好呀: ['Sure', 'いいね'],
  '好看，人也是': ['Lovely, and so are you', 'きれい。あなたもね'],
  '怎么突然送我礼物呀，开心': ['A gift, out of the blue? That makes me happy', '急にプレゼント？うれしい'],
  我也是这样想的: ['I think so, too', '私もそう思う'],
  '我也是这样想的，还以为只有我一个': ['I thought I was the only one who felt that way', '私だけかと思ってた'],
  我也这么觉得: ['I feel the same', '同感'],
  '我刚点了外卖，还有四十分钟': ['I’ve just ordered in. Forty minutes to go', '出前を頼んだとこ。あと40分'],
  抱抱你: ['A hug for you', 'ぎゅっ'],
  '推荐一家？我请': ['Know a good place? I’m paying', 'おすすめの店ある？おごるよ'],
  '收到啦，好喜欢': ['Got it! I love it', '届いたよ、すごく気に入った'],
  改天唱给你听: ['I’ll sing it for you some day', '今度歌ってあげる'],
  早点睡: ['Sleep early', '早く寝てね'],
  明天会更好的: ['Tomorrow will be better', '明日はきっといい日'],
  晚上派对房见: ['See you in the room tonight', '夜、ルームで'],
  '晚上派对房见，我占个麦': ['See you in the room. I’ll keep a seat', '夜、ルームで。席とっておく'],
  '有意思，展开说说': ['Interesting. Tell me more', 'おもしろい。くわしく聞かせて'],
  '来呀，输了请奶茶': ['You’re on. Loser buys the tea', 'いいよ、負けたらおごりね'],
  真好: ['How nice', 'いいなあ'],
  真的假的: ['Really?', 'ほんとに？'],
  真的吗: ['Is that so?', 'ほんと？'],
  '笑出声，被室友看了一眼': ['I laughed so loud, my roommate looked up', '声出して笑って、同居人に見られた'],
  等我十分钟: ['Give me ten minutes', '10分待って'],
  给你点个赞: ['A like for you', 'いいね、を贈ります'],
  羡慕了: ['I’m jealous', 'うらやましい'],
  让我想想: ['Let me think', 'ちょっと考えさせて'],
  记下了: ['Noted', '覚えておく'],
  记得吃饭: ['Don’t forget to eat', 'ごはん食べてね'],
  '谢谢你，今天被治愈了': ['Thank you, you’ve made my day', 'ありがとう、今日は癒やされた'],
  跟我还客气: ['Don’t mention it', '水くさいなあ'],
  这个问题我要喝口水再回答: ['I need a sip of water before I answer that', 'お水を飲んでから答えるね'],
  '这只橘的，一看就是大户人家': ['That cat lives like a king', 'この猫、いい暮らししてそう'],
  那说好了: ['It’s a deal', '約束だよ'],
  '都可以，听你的': ['Anything is fine. You choose', '何でもいいよ、まかせる'],
  '深夜电台 · 说说今天的小事': ['Late radio · your day', '深夜ラジオ・今日の話'],
  '桃子的派对房，八点开唱': ['Peach’s party, singing at 8', 'ももの部屋・8時から歌う'],
  '五子棋擂台，输了请奶茶': ['Five in a Row for tea', '五目並べ・負けたらおごり'],
  '陪你睡着，不说话也可以': ['Fall asleep together', '寝落ちどうぞ、無言でOK'],
  '小满的交友房，认识新朋友': ['Xiaoman’s: make friends', 'シャオマンの友だち広場'],
  '采样发我一份，当闹钟': ['Send me the sound. I’ll wake up to it', 'その音ちょうだい。目覚ましにする'],
  '听你这么说，我很担心你。请马上联系身边信任的人，或者拨打当地的急救电话。你不用一个人扛着。': [
    'I’m really worried about you. Please talk to someone you trust, or call a crisis line or your local emergency number right now. You don’t have to go through this alone.',
    'そんなふうに感じているんですね。とても心配です。信頼できる人に話すか、お住まいの地域の相談窓口や緊急の番号に、今すぐ連絡してください。ひとりで抱えなくていいんです。',
  ],
})

/**
 * `changeTexts` and `changeMessages` touch only what these ids wrote. A person who happened to
 * write 加油 keeps it as plain text.
 */
const authors = new Set([...residentIds, ...nuisanceIds])

/** The same text for everybody's language, where residents say it. */
const forAll = (text: string) =>
  text
    .split('\n')
    .map((line) => (line && spokenForms.has(line) ? MARK + line + MARK : line))
    .join('\n')

/**
 * Marks one text field throughout a table. `writerOf` finds the author of a row, because the field
 * for it differs: `ownerId` in rooms, `by` in the others.
 */
function changeTexts<V>(table: Table<V, any>, field: keyof V, writerOf: (value: Readonly<V>) => number) {
  for (const [key, value] of table.entries()) {
    // Whole lines are looked up, not parts of them. In a text of two lines, 加油 and then a line
    // that is no known form, only the first gets marks.
    const text = forAll(String(value[field]))
    // A row whose text comes out the same is not written again.
    if (authors.has(writerOf(value)) && text !== value[field]) table.change(key, { [field]: text } as Partial<V>)
  }
}

/**
 * Replaces a name or an intro only while it still equals the Chinese form of the seeded one, so
 * whatever has been changed since then stays. Each of the two is compared on its own: a new name
 * does not keep an old intro from being replaced. Somebody who has been removed from the world is
 * skipped, and not created again.
 */
function changePeople(world: World) {
  for (const { id, nickname = '', intro = '' } of seededPeople()) {
    const known = world.people.get(id!)
    if (known?.nickname === inChinese(nickname)) world.people.change(id!, { nickname })
    if (known?.intro === inChinese(intro)) world.people.change(id!, { intro })
  }
}

/** The content of a message, or of a greeting card. */
function changedData({ elementType, data }: Readonly<ImMessage>): string {
  // For a text message, the data is the text itself.
  if (elementType === ElementType.text) return forAll(data)
  // The check compares the raw start of the string, so `cmd` must come first and without spaces.
  // Data of other kinds goes back untouched and is never parsed.
  if (!data.startsWith('{"cmd":"accessory_text"')) return data
  // In a card, only the `text` inside is marked. Marking the JSON as a whole would find no line to
  // match.
  const { cmd, data: card } = readJson(data) as any
  const text = AccessoryText.fromJson(card)
  return writeJson({ cmd, data: text.with({ text: forAll(text.text) }) })
}

/**
 * Updates both the content of messages and the sender's name, of which each message carries its
 * own copy.
 */
function changeMessages(world: World) {
  // This needs `changePeople` to have run, or the old names would be copied into the messages once
  // more. Each resident must still have a record here.
  const names = new Map(residentIds.map((id) => [id, world.people.get(id)!.nickname]))
  // `Number` lets the id match whether the saved JSON holds it as a string or as a number.
  for (const [id, json] of world.messages.entries({ fits: ({ sender }) => authors.has(Number(sender)) })) {
    const message = ImMessage.fromJson(json)
    const data = changedData(message)
    // An author who is not among `residentIds` has no entry in `names`, and the message keeps the
    // name it has.
    const nickname = names.get(message.sender) ?? message.nickname
    if (data !== message.data || nickname !== message.nickname)
      world.messages.put(id, message.with({ data, nickname }).toJson())
  }
}

/**
 * `openWorld` notes a module's name in `filled` after the seeds have run, so this seed is not
 * repeated at the next start.
 */
export const olderTexts: CloudModule = {
  seed(world) {
    // While seeds run, `filled` still holds the modules of earlier starts. It is missing only when
    // nothing has been filled yet.
    if (!world.facts.get('filled')) return // a new world has none
    changePeople(world)
    changeTexts(world.rooms, 'title', ({ ownerId }) => ownerId)
    changeTexts(world.balloonLetters, 'text', ({ by }) => by)
    changeTexts(world.moments, 'text', ({ by }) => by)
    changeTexts(world.comments, 'text', ({ by }) => by)
    // Greetings and the letters of bonds are changed without asking who wrote them: it is enough
    // that a line is a known form.
    for (const [person, hello] of world.hellos.entries())
      world.hellos.change(person, { text_msg: forAll(String(hello.text_msg)) })
    // `change` is handed a whole letter, so its other fields are spread in beside the new content.
    for (const [id, bond] of world.bonds.entries({ fits: ({ letter }) => Boolean(letter) }))
      world.bonds.change(id, { letter: { ...bond.letter!, content: forAll(bond.letter!.content) } })
    changeMessages(world)
  },
}
