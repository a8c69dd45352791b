import type { Translations } from '../../src/core/translations'

/** The names of relations, and the reasons why one is refused. */
export const intimacyTexts = {
  姐妹: ['Sisters', '姉妹'],
  哥们: ['Bros', '兄弟分'],
  知己: ['Besties', '親友'],
  对方暂时不想收到你的申请: ['You can’t ask this person', 'この人には申請できません'],
  亲密值不足: ['You are not close enough yet', 'まだ親密度が足りません'],
  你已经有CP了: ['You have a CP already', 'すでにCPがいます'],
  对方已经有CP了: ['They have a CP already', '相手にはすでにCPがいます'],
  你们已经建立亲密关系了: ['You are bound to each other already', 'すでに親密な関係です'],
  你们之间还有一封信在等待回应: [
    'A letter between you still waits for its answer',
    '返事を待っている手紙がまだあります',
  ],
  你的CP申请还在等待回应: ['You asked somebody already. Wait for the answer', 'CP申請の返事を待っています'],
  '关系位满了，先到自己的主页解锁一个': [
    'No place is free. Unlock one on your own page first',
    '関係の空きがありません。先に自分のページで増やしてください',
  ],
  道具不适用: ['This does not go with the relation', 'この関係には使えないアイテムです'],
  你没有这个道具了: ['You have none of these left', 'このアイテムはもうありません'],
  请填写申请理由: ['Write a few words', 'ひとこと書いてください'],
  请填写解除理由: ['Say why', '理由を書いてください'],
  请填写拒绝理由: ['Say why', '理由を書いてください'],
  这封信已经有结果了: ['This letter has had its answer', 'この手紙にはもう返事があります'],
  这个小窝已经不在了: ['This nook is no longer there', 'この部屋はもうありません'],
} satisfies Translations
