import type { Translations } from '../../src/core/translations'

/** The names of relations, and the reasons why one is refused. */
export const intimacyTexts = {
  CP: ['Partners', 'CP'],
  姐妹: ['Sisters', '姉妹'],
  哥们: ['Bros', '兄弟'],
  知己: ['Besties', '親友'],
  对方暂时不想收到你的申请: ['You can’t ask this person', 'この人には申請できません'],
  亲密值不足: ['You’re not close enough yet', 'まだ親密度が足りません'],
  你已经有CP了: ['You already have a partner', 'すでにCPがいます'],
  对方已经有CP了: ['They already have a partner', '相手にはすでにCPがいます'],
  你们已经建立亲密关系了: ['You two already have a bond', 'お二人の関係はもう登録されています'],
  你们之间还有一封信在等待回应: [
    'There’s still a letter between you waiting for a reply',
    '返事を待っている手紙がまだあります',
  ],
  你的CP申请还在等待回应: ['You’ve already asked someone. Wait for a reply', 'CP申請の返事を待っています'],
  '关系位满了，先到自己的主页解锁一个': [
    'Your bond slots are full. Unlock one on your profile first',
    '関係の枠がいっぱいです。先に自分のページで増やしてください',
  ],
  道具不适用: ['This item doesn’t fit this bond', 'この関係には使えないアイテムです'],
  你没有这个道具了: ['You don’t have any of these left', 'このアイテムはもうありません'],
  请填写申请理由: ['Write a few words', 'ひとこと書いてください'],
  请填写解除理由: ['Say why', '理由を書いてください'],
  请填写拒绝理由: ['Say why', '理由を書いてください'],
  这封信已经有结果了: ['This letter has already been answered', 'この手紙にはもう返事があります'],
  这个小窝已经不在了: ['This nook is gone', 'この部屋はもうありません'],
} satisfies Translations
