/*
 * Turns the cloud's Chinese texts into the language of whoever reads them, in one of two ways.
 * `tr` translates at once, for the request that is running. `trForAll` only puts marks around the
 * text, and `translateMarked` replaces it once the reader's language is known. Both end in `trIn`,
 * which looks in `texts`, then in `spokenForms`, and otherwise gives the Chinese text back. Marked
 * texts are replaced inside finished JSON without new escaping, so no form of them may hold a
 * straight quotation mark, a backslash or a line break.
 */
import { tryGetContext } from 'hono/context-storage'
import type { Translations } from '../src/core/translations'
import { gameTexts } from './games/gameTexts'
import { homeTexts } from './home/homeTexts'
import { intimacyTexts } from './intimacy/intimacyTexts'
import { luckyTreeTexts } from './luckyTree/luckyTreeTexts'
import { messageTexts } from './messages/messageTexts'
import { missionTexts } from './missions/missionTexts'
import { moneyTexts } from './money/moneyTexts'
import { pageTexts } from './pages/pageTexts'
import { suggestionTexts } from './people/suggestions'
import { MARK, spokenForms } from './spoken'

/** The cloud's texts in other languages, by their Chinese form. Modules keep theirs in a file beside their code. */
const ownTexts = {
  ...pageTexts,
  ...homeTexts,
  ...intimacyTexts,
  ...luckyTreeTexts,
  ...messageTexts,
  ...moneyTexts,
  ...gameTexts,
  ...missionTexts,
  登录已过期: ['Your login has expired', 'ログインの有効期限が切れました'],
  手机号格式错误: ['That’s not a valid phone number', '電話番号の形式が正しくありません'],
  验证码错误: ['Wrong code', '認証コードが正しくありません'],
  '验证码已过期，请重新获取': [
    'This code has expired. Get a new one',
    '認証コードの有効期限が切れています。もう一度送信してください',
  ],
  '授权已失效，请重试': [
    'Your authorization has expired. Please try again',
    '認証の有効期限が切れました。もう一度お試しください',
  ],
  请填写完整信息: ['Please fill in everything', 'すべての項目を入力してください'],
  仅限18岁以上用户使用: ['You must be 18 or older', '18歳以上の方のみご利用いただけます'],
  已绑定手机号: ['A phone number is already linked', '電話番号はすでに登録されています'],
  该手机号已被其他账号绑定: [
    'This number is linked to another account',
    'この電話番号は別のアカウントに登録されています',
  ],
  账号已被限制登录: ['This account can’t log in', 'このアカウントはログインを制限されています'],
  密码格式错误: ['A passcode has 4 digits', 'パスコードは4桁の数字です'],
  '密码错误，请重新输入': ['Wrong passcode. Please try again', 'パスコードが違います。もう一度入力してください'],
  请写点什么再发布: ['Write something first', '何か書いてから投稿してください'],
  请写点什么再发送: ['Write something first', '何か書いてから送信してください'],
  输入内容超长: ['That’s too long', '文字数が多すぎます'],
  图片无法使用: ['This picture can’t be used', 'この画像は使えません'],
  动态已经被删除: ['This moment has been deleted', 'この投稿は削除されました'],
  评论已经被删除: ['This comment has been deleted', 'このコメントは削除されました'],
  内容已经被删除: ['This has been deleted', 'この内容は削除されました'],
  只能删除自己的动态: ['You can only delete your own moments', '削除できるのは自分の投稿だけです'],
  不能删除这条评论: ['You can’t delete this comment', 'このコメントは削除できません'],
  '今天的评论次数用完啦，开通会员可以继续聊': [
    'No comments left for today. Members can keep going',
    '今日のコメント回数を使い切りました。会員なら続けられます',
  ],
  已经感谢过了: ['You’ve already said thanks', 'お礼は送信済みです'],
  你收到了新装扮: ['You have something new to wear', '新しい着せ替えが届きました'],
  你的6个心愿都实现啦: ['All six of your wishes came true', '6つの願いごとがすべてかないました'],
  '心愿头像框已经戴上，7天内有效': [
    'You’re wearing the wish frame now. It stays for 7 days',
    '願いごとフレームをつけました。7日間有効です',
  ],
  用户不存在: ['User not found', 'ユーザーが見つかりません'],
  游戏不存在: ['Game not found', 'ゲームが見つかりません'],
  房间不存在: ['Room not found', 'ルームが存在しません'],
  你不在这个房间里: ['You’re not in this room', 'このルームにいません'],
  麦位已满: ['All seats are taken', '満席です'],
  麦位已有人: ['This seat is taken', '先に座られました'],
  服务器开小差了: ['Something went wrong on our side', 'サーバーで問題が起きました'],
  请求格式错误: ['We couldn’t read this request', '内容を読み取れませんでした'],
  不能以官方的名义起名: ['Only the Lumiq team can use this name', '公式を名乗る名前は使えません'],
  房主暂时不想让你进来: ['The owner doesn’t want to let you in right now', 'オーナーが入室を制限しています'],
  '标题要有字，最多 10 个汉字或 20 个字母': [
    'Write a title of up to 20 letters',
    'タイトルは全角10文字、半角20文字までで入力してください',
  ],
  你不能管理这个房间: ['You can’t manage this room', 'このルームを管理できません'],
  你不能管理对方: ['You can’t do that to them', 'この人には、この操作はできません'],
  只有房主可以设置管理员: ['Only the owner can make admins', '管理者を決められるのはオーナーだけです'],
  请选择时间: ['Choose a time', '時間を選んでください'],
  你不在麦上: ['You’re not in a seat', '席についていません'],
  对方不在麦上: ['They’re not in a seat', '相手は席についていません'],
  对方已在麦上: ['They already have a seat', '相手はもう席についています'],
  当前用户已离开房间: ['They’ve left the room', '相手はもうルームを出ました'],
  申请已取消: ['They withdrew their seat request', '席の申請は取り下げられました'],
  邀请已失效: ['This invitation has expired', '招待は無効になりました'],
  你已被踢出房间: ['You were removed from this room', 'ルームから退出させられました'],
  这是主持人的位置: ['This is the host’s seat', 'ここは司会者の席です'],
  这里已经有心愿了: ['There’s already a wish here', 'ここにはすでに願いごとがあります'],
  数量不能超过1500: ['Up to 1,500', '1500個までです'],
  '该礼物已经设置过了，请换其他礼物吧': [
    'You’ve already wished for this. Choose another gift',
    'このギフトはもう選ばれています。ほかのギフトを選んでください',
  ],
  心愿不存在: ['This wish is gone', 'この願いごとはもうありません'],
  礼物不存在: ['This gift is gone', 'このギフトはもうありません'],
  礼物数量不正确: ['Choose at least one', '1個以上選んでください'],
  礼物数量不足: ['You don’t have that many', 'ギフトの数が足りません'],
  不能给自己送礼物: ['You can’t give gifts to yourself', '自分にはギフトを贈れません'],
  请选择收礼人: ['Choose who it’s for', '贈る相手を選んでください'],
  当前用户不在麦上: ['They’re not in a seat right now', '相手は今、席にいません'],
  '倒计时结束后才可以赠送哦~': ['You can send it when the countdown ends', 'カウントダウンが終わると贈れます'],
  '免费礼物只能赠送一个噢～': ['You can send only one free gift', '贈れる無料ギフトは1個だけです'],
  对方暂时不想收到你的礼物: ['This person doesn’t want gifts from you', 'この人にはギフトを贈れません'],
  对方账号不存在: ['This account no longer exists', 'このアカウントは存在しません'],
  青少年模式下无法发送消息: ['Messages are off in teen mode', '青少年モードではメッセージを送れません'],
  '你已将对方拉黑，无法发送消息': ['You’ve blocked this person', 'ブロック中の相手には送れません'],
  对方拒收了你的消息: ['This person doesn’t accept your messages', 'この人にはメッセージを送れません'],
  亲密等级达到1级就可以发图片啦: ['Photos unlock at closeness level 1', '親密度レベル1で写真を送れます'],
  打招呼人数已达上限: ['You’ve reached your greeting limit', 'あいさつできる人数の上限に達しました'],
  请等待对方回应: ['Please wait for a reply', '返信をお待ちください'],
  '太快啦，歇一下再试': ['That was too fast. Take a short break', '操作が速すぎます。少し待ってください'],
  '说得太快啦，歇一下再发': ['You’re writing too fast. Take a short break', '送信が速すぎます。少し待ってください'],
  无法加入: ['You can’t join', '参加できません'],
  无法撤回: ['It’s too late to unsend this', '取り消せる時間を過ぎました'],
  钻石不足: ['Not enough diamonds', 'ダイヤが足りません'],
  对方暂时不想被你关注: ['You can’t follow this person', 'この人をフォローすることはできません'],
  昵称不符合要求: ['This nickname can’t be used', 'このニックネームは使えません'],
  个性签名不符合要求: ['This text can’t be used', 'このひとことは使えません'],
  最多只能上传9张图片: ['You can upload up to 9 pictures', 'アップロードできる画像は9枚までです'],
  声音名片已被删除: ['This voice card has been deleted', 'このボイスカードは削除されました'],
  请先选择评分: ['Please choose a rating first', '先に評価を選んでください'],
  请选择举报理由: ['Please choose a reason', '通報の理由を選んでください'],
  请输入举报描述: ['Please describe what happened', '詳しい内容を入力してください'],
  请上传截图证据: ['Please add a screenshot', 'スクリーンショットを追加してください'],
  '请添加文字描述~': ['Please write a few words', '文章を入力してください'],
  今天已经签到过了: ['You’ve already checked in today', '今日はチェックイン済みです'],
  奖励已经领取过了: ['You’ve already claimed this', 'この報酬は受け取り済みです'],
  任务还没有完成: ['This task isn’t done yet', 'このミッションはまだ達成していません'],
  需要绑定手机号才可以创建房间: ['Link a phone number to create a room', 'ルームを作るには電話番号の登録が必要です'],
  需要实名认证才可以创建房间: ['Verify your ID to create a room', 'ルームを作るには本人確認が必要です'],

  功能许愿: ['Ideas', 'ご要望'],
  遇到问题: ['Problem', '不具合'],
  账号相关: ['Account', 'アカウント'],
  充值与礼物: ['Top-ups and gifts', 'チャージとギフト'],
  夸夸我们: ['Praise', 'よかった点'],
  '说说你想要什么功能，会在什么时候用到它': [
    'Which feature would you like, and when would you use it?',
    'どんな機能が、どんなときに欲しいですか？',
  ],
  '哪个页面、做了什么、看到了什么？附上截图会更快解决': [
    'On which page, what did you do, and what did you see? A screenshot helps us solve it sooner',
    'どのページで、何をして、何が起きましたか？スクリーンショットがあると早く解決できます',
  ],
  '登录、绑定手机、实名认证中遇到的麻烦': [
    'Trouble logging in, linking your phone number or verifying your ID',
    'ログイン、電話番号の登録、本人確認でお困りのこと',
  ],
  '写下充值时间和金额，我们马上核对': [
    'Tell us when and how much you topped up, and we’ll check it right away',
    'チャージの日時と金額をお書きください。すぐに確認します',
  ],
  '喜欢哪里，告诉我们，我们会做得更好': [
    'Tell us what you like, and we’ll make it even better',
    '好きなところを教えてください。もっと良くしていきます',
  ],

  热门: ['Popular', '人気'],
  豪华: ['Grand', 'ゴージャス'],
  小星星: ['Little star', '小さな星'],
  棒棒糖: ['Lollipop', 'キャンディ'],
  玫瑰: ['Rose', 'バラ'],
  热咖啡: ['Coffee', 'コーヒー'],
  小熊: ['Teddy', 'くまさん'],
  蛋糕: ['Cake', 'ケーキ'],
  热气球: ['Balloon', '気球'],
  吉他: ['Guitar', 'ギター'],
  钻戒: ['Ring', '指輪'],
  皇冠: ['Crown', '王冠'],
  兜风: ['Road trip', 'ドライブ'],
  火箭: ['Rocket', 'ロケット'],
  城堡: ['Castle', 'お城'],

  唱歌: ['Singing', '歌'],
  聊天: ['Chatting', 'おしゃべり'],
  摄影: ['Photography', '写真'],
  治愈: ['Comfort', '癒やし'],
  游戏: ['Games', 'ゲーム'],
  户外: ['Outdoors', 'アウトドア'],
  阅读: ['Reading', '読書'],
  倾听: ['Listening', '聞き上手'],
  派对: ['Parties', 'パーティー'],
  运动: ['Sports', 'スポーツ'],
  宠物: ['Pets', 'ペット'],
  编程: ['Coding', 'プログラミング'],
} satisfies Translations

/** A text that the cloud has in all its languages, as it stands in Chinese. */
export type CloudText = keyof typeof ownTexts

/**
 * Where both have the same key, the forms in `suggestionTexts` win, because they are spread last.
 * `CloudText` is made from `ownTexts` alone, so a key that only the suggestions have doesn't widen
 * what `tr` and `trForAll` accept; such a text goes through `trIn`, which takes any string. What
 * `spoken` registers isn't copied in here: it stays in `spokenForms`, where `trIn` looks second.
 */
export const texts: Translations = { ...ownTexts, ...suggestionTexts }

/** The language of who asks. The app names it in one header, browsers that open a web page in another. */
export function askedLanguage(): 'zh' | 'en' | 'ja' {
  // Outside a request there is no context, and `tryGetContext` then gives undefined instead of
  // throwing, so the answer becomes 'zh'. Requests that run at once don't disturb each other,
  // because the context follows the asynchronous calls of each one. This is the language of who
  // asks and of nobody else: a text that goes on to other people needs `trForAll` instead.
  const asked = tryGetContext()?.req
  // The second header counts only when the first is absent. A `Language` header that is present
  // decides alone, even when it names a language without forms: `fr` beside an `Accept-Language`
  // of `en` gives 'zh', not 'en'. Without either header, undefined goes on to `languageIn`, whose
  // default takes over.
  return languageIn(asked?.header('Language') ?? asked?.header('Accept-Language'))
}

/**
 * Takes a bare code as well as a whole header, and brings whatever it gets down to one of three
 * languages. The default also stands in for undefined, so a header that may be absent can be
 * passed on unchecked.
 */
export function languageIn(header = ''): 'zh' | 'en' | 'ja' {
  // Only the first two characters count: 'en-US,en;q=0.9' gives 'en', and 'ja-JP' gives 'ja'. The
  // rest of a browser's list and its weights are not read, so 'fr-FR,en;q=0.8' is cut to 'fr' and
  // ends as 'zh'. Capitals are not folded either: 'EN' ends as 'zh' too.
  const language = header.slice(0, 2)
  // The comparisons narrow the string to the return type without a cast. A further language has to
  // be added here, in both return types, in the forms of each text and in the choice that `trIn`
  // makes.
  return language === 'en' || language === 'ja' ? language : 'zh'
}

/** A text in the language of who asks. */
export const tr = (text: CloudText) => trIn(askedLanguage(), text)

/** A text in a given language; in Chinese where it has no other form. */
export function trIn(language: string, text: string): string {
  // `Object.hasOwn` matters because `translateMarked` passes on whatever stands between two marks,
  // even words that people typed. For 'constructor', a plain lookup would find the function that
  // objects inherit, and taking it apart like a list would throw, so the whole answer would fail.
  // When neither place knows the text, the empty list leaves `en` and `ja` undefined.
  const [en, ja] = Object.hasOwn(texts, text) ? texts[text]! : (spokenForms.get(text) ?? [])
  // For 玫瑰, 'en' gives 'Rose' and 'ja' gives 'バラ'. Every other language, 'zh' included, gets the
  // key itself, since the key is the Chinese form. The last `??` does the same for a text without
  // forms, so a missing translation shows up as Chinese and not as an error.
  return (language === 'en' ? en : language === 'ja' ? ja : text) ?? text
}

/** For a text that several people will read: each gets it in their language, once it is sent. For plain words alone. */
export const trForAll = (text: CloudText) => MARK + text + MARK
/** Translates what `trForAll` has marked. People may send marks too: no pair reaches from their words into others. */
export const translateMarked = (answer: string, language: string) =>
  answer.replaceAll(/\uE000([^\uE000"\\]*)\uE000/g, (_, text: string) => trIn(language, text))
