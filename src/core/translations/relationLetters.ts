import type { Translations } from '.'

/** Letters between two who are, want to be or no longer are more than friends, and what these relations are. */
export const relationLetters = {
  '等待对方回应...': ['Waiting for a reply…', '返事を待っています…'],
  恭喜: ['Congratulations', 'おめでとうございます'],
  我希望能和你成为: ['I would like us to be', 'あなたとなりたい関係'],
  '恭喜你们成为%啦，快去你们的亲密小窝看看吧！': [
    'You’re % now. Take a look at your nook!',
    '%になりました。二人の部屋をのぞいてみましょう！',
  ],
  '对方1天内未回应或拒绝，戒指将退回至背包': [
    'If they don’t accept within a day, you get it back',
    '1日以内に返事がないか断られると、アイテムは戻ります',
  ],
  '%申请已过期': ['Request expired: %', '%の申請は期限切れです'],
  '很遗憾，邀请已过期，我没有对TA的邀请做出回应...': [
    'Sadly, it expired. I didn’t reply in time…',
    '残念ながら期限切れです。返事をしませんでした…',
  ],
  '很遗憾，邀请已过期，对方没有对您的邀请做出回应...': [
    'Sadly, it expired. They didn’t reply in time…',
    '残念ながら期限切れです。相手から返事がありませんでした…',
  ],
  '你已拒绝了#的%申请': ['You declined #’s request: %', '#さんの申請を断りました（%）'],
  'TA已拒绝了你的%申请': ['They declined your request: %', '申請を断られました（%）'],
  很抱歉: ['I’m sorry', 'ごめんなさい'],
  解除关系: ['Ending a bond', '関係の解消'],
  '你想要解除%关系': ['You want to end your bond: %', '関係を解消したい（%）'],
  'TA想要解除%关系': ['They want to end your bond: %', '相手が解消を望んでいます（%）'],
  '很遗憾你拒绝了TA的%邀请，': ['You’re declining: %.', '申請を断ります（%）。'],
  // To send a reason.
  ' 确定': ['Send', '送信'],
  给TA写一下拒绝的原因吧: ['Tell them why', '理由を伝えてください'],
  '很抱歉，我想对你说...': ['I’m sorry. What I want to say…', 'ごめんなさい。伝えたいことは…'],

  亲密关系说明: ['About bonds', '関係について'],
  '1.亲密达到1级(亲密值=20)时，可申请成为亲密关系（亲密关系为：姐妹、哥们、知己）。': [
    '1. From closeness level 1 (20 points), you can ask to be sisters, bros or besties.',
    '1. 親密度レベル1（20）から、姉妹・兄弟・親友になる申請ができます。',
  ],
  '2.亲密达到4级(亲密值=520)时，可申请成为CP关系，升级为CP关系后亲密值会升级为恩爱值。': [
    '2. From closeness level 4 (520 points), you can ask to be partners. Closeness then turns into love.',
    '2. 親密度レベル4（520）から、CPの申請ができます。CPになると親密度は愛情度に変わります。',
  ],
  '3.一旦建立某种亲密关系，无法更改关系类型，除非解除关系后重新建立。': [
    '3. A bond can’t change its type. End it first, then start a new one.',
    '3. 関係の種類は変えられません。変えるには、解消してからもう一度申請してください。',
  ],
  '4.解除亲密关系后亲密值会消失。': [
    '4. Ending a bond erases its closeness points.',
    '4. 関係を解消すると親密度はなくなります。',
  ],

  关系解除说明: ['Ending a bond', '関係の解消について'],
  '1、解除%关系后，关系道具还在吗？': [
    '1. What happens to what we gave each other? (%)',
    '1. 贈ったアイテムはどうなりますか？（%）',
  ],
  '与这份感情一同消失了，彻底的不复存在了…': [
    'It’s gone for good, along with the feelings…',
    'この気持ちと一緒に、消えてなくなります…',
  ],
  '2、解除关系需要对方同意吗？': ['2. Does the other person have to agree?', '2. 相手の同意は必要ですか？'],
  '是的，需要对方的同意。': ['Yes, they do.', 'はい、必要です。'],
  '3、其他': ['3. And the nook?', '3. そのほか'],
  '解除%关系后，原有的亲密小窝信息还在，但两人的亲密天数需要从再次建立那天起算。': [
    'It stays as it was, but your days start over from the day you get back together (%).',
    '二人の部屋の記録は残りますが、日数は、もう一度始めた日から数えます（%）。',
  ],

  亲密小窝说明: ['The nook', '二人の部屋について'],
  '1.亲密小窝是两人亲密关系的专属空间，只有建立亲密关系后才能进入。': [
    '1. A nook is a private place for two people with a bond.',
    '1. 二人の部屋は、姉妹・兄弟・親友・CPの二人だけの場所です。',
  ],
  '首先，要与TA的亲密值达到20，然后在道具商店购买对应关系道具向TA申请，申请成功后就可以拥有亲密小窝啦~': [
    'Reach 20 closeness points, pick something in the shop, and ask them. Once they accept, the nook is yours!',
    'まず親密度を20にして、ショップのアイテムを贈って申請しましょう。OKをもらえたら二人の部屋ができます。',
  ],
  '2. 解除亲密关系后再次建立，原来的小窝信息还会存在吗？': [
    '2. We got back together. Is our old nook still there?',
    '2. 解消してからもう一度始めると、前の部屋は残っていますか？',
  ],
  '解除关系后再次建立，小窝信息还会存在，但两人的亲密关系建立天数要从再次申请算起，祝福值等信息也会延续。': [
    'Yes, and so are its blessings. Only your days start over.',
    'はい、祝福値も引き継がれます。日数だけは最初から数えます。',
  ],
  '3、怎样增加祝福值？': ['3. How do we get blessings?', '3. 祝福値はどう増やしますか？'],
  '在小窝中送礼物就可以增加祝福值啦~（不会增加魅力值）': [
    'Send each other gifts in the nook. (They don’t add to your charm.)',
    '二人の部屋でギフトを贈ると増えます（魅力値は増えません）。',
  ],
} satisfies Translations
