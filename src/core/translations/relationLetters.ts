import type { Translations } from '.'

/** Letters between two who are, want to be or no longer are more than friends, and what these relations are. */
export const relationLetters = {
  '等待对方回应...': ['Waiting for an answer…', '返事を待っています…'],
  恭喜: ['Congratulations', 'おめでとう'],
  我希望能和你成为: ['I would like us to be', 'あなたとなりたい関係'],
  '恭喜你们成为%啦，快去你们的亲密小窝看看吧！': [
    'You are % now. Have a look at your nook!',
    '%になりました。二人の部屋をのぞいてみましょう！',
  ],
  '对方1天内未回应或拒绝，戒指将退回至背包': [
    'Without a yes within a day, the gift goes back',
    '1日以内に返事がないか断られると、アイテムは戻ります',
  ],
  '%申请已过期': ['The question has run out: %', '%の申請は期限切れです'],
  '很遗憾，邀请已过期，我没有对TA的邀请做出回应...': [
    'Sadly it has run out. I did not answer…',
    '残念ながら期限切れです。私は返事をしませんでした…',
  ],
  '很遗憾，邀请已过期，对方没有对您的邀请做出回应...': [
    'Sadly it has run out. They did not answer…',
    '残念ながら期限切れです。相手から返事がありませんでした…',
  ],
  '你已拒绝了%1的%2申请': ['You said no to %1 (%2)', '%1さんの申請を断りました（%2）'],
  'TA已拒绝了你的%申请': ['They said no (%)', '申請を断られました（%）'],
  很抱歉: ['I’m sorry', 'ごめんなさい'],
  解除关系: ['Parting', '関係の解消'],
  '你想要解除%关系': ['You want to part (%)', '関係を解消したい（%）'],
  'TA想要解除%关系': ['They want to part (%)', '相手が解消を望んでいます（%）'],
  '很遗憾你拒绝了TA的%邀请，': ['You say no (%).', '申請を断ります（%）。'],
  给TA写一下拒绝的原因吧: ['Tell them why', '理由を伝えてください'],
  '很抱歉，我想对你说...': ['I’m sorry. What I want to say…', 'ごめんなさい。伝えたいことは…'],

  亲密关系说明: ['Close relations', '親密な関係について'],
  '1.亲密达到1级(亲密值=20)时，可申请成为亲密关系（亲密关系为：姐妹、哥们、知己）。': [
    '1. From level 1 on (20 points) you can ask somebody to be sisters, bros or besties.',
    '1. レベル1（親密度20）から、姉妹・兄弟分・親友になる申請ができます。',
  ],
  '2.亲密达到4级(亲密值=520)时，可申请成为CP关系，升级为CP关系后亲密值会升级为恩爱值。': [
    '2. From level 4 on (520 points) you can ask somebody to be your CP. Closeness becomes love then.',
    '2. レベル4（親密度520）から、CPの申請ができます。CPになると親密度は愛情度に変わります。',
  ],
  '3.一旦建立某种亲密关系，无法更改关系类型，除非解除关系后重新建立。': [
    '3. What you are to each other stays so. To change it, you part and begin anew.',
    '3. 関係の種類は変えられません。変えるには、解消してから結び直してください。',
  ],
  '4.解除亲密关系后亲密值会消失。': ['4. Who parts loses the points.', '4. 関係を解消すると親密度はなくなります。'],

  关系解除说明: ['Parting', '関係の解消について'],
  '1、解除%关系后，关系道具还在吗？': [
    '1. What becomes of what we gave each other? (%)',
    '1. 贈ったアイテムはどうなりますか？（%）',
  ],
  '与这份感情一同消失了，彻底的不复存在了…': [
    'It goes with the feelings, and does not come back…',
    'この気持ちと一緒に、消えてなくなります…',
  ],
  '2、解除关系需要对方同意吗？': ['2. Does the other have to agree?', '2. 相手の同意は必要ですか？'],
  '是的，需要对方的同意。': ['Yes.', 'はい、必要です。'],
  '3、其他': ['3. And the nook?', '3. そのほか'],
  '解除%关系后，原有的亲密小窝信息还在，但两人的亲密天数需要从再次建立那天起算。': [
    'It waits for you. Your days begin anew on the day on which you come back together (%).',
    '二人の部屋の記録は残りますが、日数は結び直した日から数えます（%）。',
  ],

  亲密小窝说明: ['The nook', '二人の部屋について'],
  '1.亲密小窝是两人亲密关系的专属空间，只有建立亲密关系后才能进入。': [
    '1. A nook belongs to two people who are bound. Before that there is none.',
    '1. 二人の部屋は、親密な関係を結んだ二人だけの場所です。',
  ],
  '首先，要与TA的亲密值达到20，然后在道具商店购买对应关系道具向TA申请，申请成功后就可以拥有亲密小窝啦~': [
    'Come as close as 20 points, choose something in the shop, and ask them. After a yes it is yours~',
    'まず親密度を20にして、ショップのアイテムを贈って申請しましょう。OKをもらえたら二人の部屋ができます～',
  ],
  '2. 解除亲密关系后再次建立，原来的小窝信息还会存在吗？': [
    '2. We parted and came back together. Is it still there?',
    '2. 解消してから結び直すと、前の部屋は残っていますか？',
  ],
  '解除关系后再次建立，小窝信息还会存在，但两人的亲密关系建立天数要从再次申请算起，祝福值等信息也会延续。': [
    'Yes, with its blessings. Only your days begin anew.',
    'はい、祝福値も引き継がれます。日数だけは最初から数えます。',
  ],
  '3、怎样增加祝福值？': ['3. How do we get blessings?', '3. 祝福値はどう増やしますか？'],
  '在小窝中送礼物就可以增加祝福值啦~（不会增加魅力值）': [
    'Give each other gifts in the nook~ (They don’t add to your charm.)',
    '部屋でギフトを贈ると増えます～（魅力値は増えません）',
  ],
} satisfies Translations
