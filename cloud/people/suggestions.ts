/*
 * Offers ready-made names, room titles and letters in three languages. `suggestionsFor` picks a
 * list by what is being written and returns just the Chinese texts, while `suggestionTexts` leads
 * from a Chinese text to its English and Japanese forms. The Chinese text is thus the key between
 * the two, and they agree because both read the same lists. A text added to a list is offered and
 * translated without further steps; a new list has to be entered in both places.
 */
import { CP_TYPE_ID } from '../../src/models/intimacy'
import { RandomTextScene } from '../../src/models/randomText'

// Texts that the app offers where somebody has to write: names, titles, letters.

/** A text in all languages. */
type Spoken = readonly [zh: string, en: string, ja: string]

/**
 * The Chinese form stands first in an entry, because it is what gets handed out and what the
 * translations are found by. A swap of two languages still compiles, as the three have the same
 * type.
 */
const MENS_NAMES: readonly Spoken[] = [
  ['追风的少年', 'Wind Chaser', '風を追う少年'],
  ['山海之间', 'Peak and Tide', '山と海のあいだ'],
  ['慢半拍先生', 'Mr. Offbeat', '半拍遅れさん'],
  ['夜航船', 'Night Ferry', '夜の船'],
  ['北纬三十度', 'Thirty North', '北緯三十度'],
  ['旧唱片', 'Old Vinyl', '古いレコード'],
  ['第七个站台', 'Platform Seven', '七番線ホーム'],
  ['半夜修琴的人', 'Midnight Luthier', '真夜中の楽器職人'],
  ['白衬衫与风', 'Shirt in the Wind', '白シャツと風'],
  ['不赶路的人', 'No Hurry', '急がない人'],
]
/**
 * The update of a profile refuses a new nickname of 21 characters, as its test shows, so a name
 * added here has to stay shorter in whichever language it may be saved. “Second Cup Half Off”
 * already has 19.
 */
const WOMENS_NAMES: readonly Spoken[] = [
  ['月亮邮递员', 'Moon Mail', '月の郵便屋さん'],
  ['橘子海', 'Tangerine Sea', 'みかんの海'],
  ['云边小卖部', 'Cloud Corner', '雲のはしの売店'],
  ['软糖星球', 'Planet Gummy', 'グミの星'],
  ['七月的雨', 'July Rain', '七月の雨'],
  ['晚风信箱', 'Evening Breeze', '夜風のポスト'],
  ['第二杯半价', 'Second Cup Half Off', '二杯目は半額'],
  ['栗子味的风', 'Chestnut Wind', '栗の香りの風'],
  ['收集晚霞的人', 'Sunset Collector', '夕焼けを集める人'],
  ['小满的阳台', 'The Little Balcony', '小さなベランダ'],
]
/**
 * Offered whatever the gender and the type of relation, which matter for other scenes.
 */
const ROOM_TITLES: readonly Spoken[] = [
  ['今晚聊点什么', 'Let’s talk tonight', '今夜は何を話そう'],
  ['下班路上，一起走', 'Way home, together', '帰り道を一緒に'],
  ['唱歌的人都在这里', 'Singers live here', '歌う人はここに'],
  ['说说最近看的电影', 'Movie night talk', '最近見た映画の話'],
  ['睡前半小时', 'Before we sleep', '寝る前の30分'],
  ['猫和它们的人类', 'Cats and humans', '猫とその人間たち'],
  ['周末不想出门', 'Staying in', '週末は家にいたい'],
  ['今天谁也不许加班', 'No overtime today', '今日は残業なし'],
  ['点歌台已经开张', 'Requests are open', 'リクエスト受付中'],
  ['一起等雨停', 'Waiting out the rain', '雨がやむまで'],
]
/** For the letter of a balloon. */
const LETTERS: readonly Spoken[] = [
  [
    '今天有一件很小的事让我笑了，想讲给你听：',
    'A very small thing made me smile today. Let me tell you:',
    '今日、とても小さなことで笑いました。聞いてください：',
  ],
  [
    '如果现在可以马上出发，你最想去哪里？我想去看海。',
    'If you could leave right now, where would you go? I would go and see the sea.',
    '今すぐ出発できるなら、どこへ行きたい？私は海を見に行きたいです。',
  ],
  [
    '最近单曲循环的一首歌是什么？我拿我的跟你换。',
    'Which song do you have on repeat? I will trade you mine.',
    '最近リピートしている曲は？私の一曲と交換しましょう。',
  ],
  [
    '睡不着的时候你会想些什么？我在想明天的早餐。',
    'What do you think of when you can’t sleep? I think of breakfast.',
    '眠れないとき、何を考えますか？私は明日の朝ごはんです。',
  ],
  [
    '想找一个可以一起打游戏、输了也会笑的朋友。',
    'Looking for a friend to play with who laughs when we lose.',
    '負けても笑える、一緒にゲームをする友だちを探しています。',
  ],
  [
    '今天有点累，不想听道理，只想有人说一句“辛苦啦”。',
    'I’m tired today. No advice, please. Just somebody to say “you’ve had a long day”.',
    '今日は少し疲れました。助言はいらないから「おつかれさま」と言ってほしい。',
  ],
  [
    '来玩个小问答：回到三天前，你最想改变什么？',
    'A little question: if you could go back three days, what would you change?',
    'ちょっと質問：三日前に戻れたら、何を変えたい？',
  ],
  [
    '我这里的天空是橘子色的，你那边呢？',
    'The sky is orange where I am. And yours?',
    'こちらの空はみかん色です。そちらは？',
  ],
  [
    '冰箱里只剩一颗番茄和两个鸡蛋，你会做什么？',
    'One tomato and two eggs are left in the fridge. What would you cook?',
    '冷蔵庫にトマト1個と卵2個だけ。あなたなら何を作る？',
  ],
  [
    '说一件别人都不信、但真的发生过的事吧，我先来：',
    'Tell me something true that nobody believes. I’ll go first:',
    '誰も信じないけれど本当にあった話をしよう。まず私から：',
  ],
  [
    '刚刚路过一只很胖的猫，它看了我三秒。我赢了。',
    'A very fat cat walked by and stared at me for three seconds. I won.',
    'とても太った猫が通って、3秒見つめてきた。私の勝ち。',
  ],
  [
    '如果给今天打分，你给几分？扣掉的分去哪儿了？',
    'How would you rate today out of ten? Where did the missing points go?',
    '今日は何点？引いた分はどこへ行った？',
  ],
]
/** For the letter that asks for a relation. */
const TO_FRIENDS: readonly Spoken[] = [
  [
    '认识你以后，普通的日子也变得有意思了',
    'Since I met you, ordinary days have become fun',
    'あなたに会ってから、普通の日が楽しくなりました',
  ],
  [
    '想把你介绍给所有人：这是对我很重要的人',
    'I want to tell everybody: this person matters to me',
    'みんなに紹介したい。とても大切な人です、と',
  ],
  ['有你在的聊天框，我总是舍不得关', 'I never want to close our chat', 'あなたとのトークは、いつも閉じたくありません'],
  [
    '开心的事想第一个告诉你，难过的时候也是',
    'You are the first I want to tell, on good days and on bad ones',
    'うれしいときも、つらいときも、最初に話したいのはあなたです',
  ],
  [
    '我们好像什么都能聊，也什么都可以不聊',
    'We can talk about anything, or about nothing at all',
    '何でも話せるし、何も話さなくてもいい二人だから',
  ],
  ['谢谢你每次都听我把话说完', 'Thank you for always hearing me out', 'いつも最後まで話を聞いてくれてありがとう'],
  [
    '输了游戏也能笑出来，因为队友是你',
    'I can laugh when we lose, because I lose with you',
    '負けても笑えるのは、相棒があなただから',
  ],
  ['想和你一起，把小事记成故事', 'Let’s turn small moments into stories', '小さな出来事を、一緒に物語にしたいです'],
  ['你在的时候，我可以不用很厉害', 'With you I don’t have to be strong', 'あなたといると、強がらなくていいんです'],
  [
    '以后的好消息和坏消息，都先发给你',
    'Good news or bad, you will hear it first',
    'いい知らせも悪い知らせも、まずあなたに送ります',
  ],
]
/**
 * Chosen when the relation is of type `CP_TYPE_ID`. Other types, including one added later, get
 * `TO_FRIENDS`, so words of love belong here and not there.
 */
const TO_LOVERS: readonly Spoken[] = [
  [
    '余生很长，想和你一起慢慢走',
    'Life is long. I would like to walk it slowly, with you',
    'これからの長い道を、あなたとゆっくり歩きたいです',
  ],
  [
    '今天的晚霞很好看，以后的也想和你一起看',
    'Tonight’s sunset was lovely. I want to see the next ones with you',
    '今日の夕焼けはきれいでした。これからも一緒に見たいです',
  ],
  [
    '和你说晚安，是我一天里最喜欢的事',
    'Saying good night to you is the best part of my day',
    'あなたにおやすみを言うのが、一日でいちばん好きな時間です',
  ],
  [
    '遇见你以后，我开始期待每一个明天',
    'Since I met you I look forward to every tomorrow',
    'あなたに会ってから、明日が楽しみになりました',
  ],
  [
    '我想做那个一直接你电话的人',
    'I want to be the one who always picks up when you call',
    'いつでもあなたの電話に出る人になりたいです',
  ],
  [
    '世界很吵，你的声音刚刚好',
    'The world is loud. Your voice is just right',
    '世界はうるさいけれど、あなたの声はちょうどいい',
  ],
  [
    '想把我的耳机分你一半，一直分下去',
    'I want to share my earphones with you, for good',
    'イヤホンを半分こ、これからもずっと',
  ],
  [
    '我写过很多开头，想和你一起写后面',
    'I have written many beginnings. Write the rest with me',
    '書き出しはたくさんあります。続きを一緒に書きたいです',
  ],
  [
    '不管多晚，想到你就觉得天快亮了',
    'However late it is, thinking of you feels like dawn',
    'どんなに遅くても、あなたを思うと夜明けのようです',
  ],
  [
    '别的都可以慢慢来，喜欢你这件事不行',
    'Everything else can wait. Liking you can’t',
    'ほかのことは待てても、好きという気持ちは待てません',
  ],
]

/** All texts of a kind. The app gets a random one of them with each tap. */
export function suggestionsFor(scene: number, gender: number, relationType: number): readonly string[] {
  // Built anew with each call, because the list for a relation depends on an argument. The names
  // have no entry, and the fallback below rests on that.
  const kinds: Readonly<Record<number, readonly Spoken[]>> = {
    [RandomTextScene.roomTitle]: ROOM_TITLES,
    [RandomTextScene.balloon]: LETTERS,
    [RandomTextScene.relation]: relationType === CP_TYPE_ID ? TO_LOVERS : TO_FRIENDS,
  }
  // A scene without an entry is answered with names, not with an error or an empty list, and an
  // unknown number is no exception. Gender 1 gets the men's names; 2, 0 and other values get the
  // women's.
  return (kinds[scene] ?? (gender === 1 ? MENS_NAMES : WOMENS_NAMES)).map(([text]) => text)
}

/**
 * 橘子海, for example, leads to “Tangerine Sea” and “みかんの海”. A Chinese text has to be unique across
 * the six lists: a later entry with the same key replaces the earlier one, and both places would
 * then show its translations. Rewording a Chinese text changes the key, so the old wording is no
 * longer found.
 */
export const suggestionTexts: Record<string, readonly [en: string, ja: string]> = Object.fromEntries(
  [MENS_NAMES, WOMENS_NAMES, ROOM_TITLES, LETTERS, TO_FRIENDS, TO_LOVERS]
    .flat()
    .map(([text, en, ja]) => [text, [en, ja] as const]),
)
