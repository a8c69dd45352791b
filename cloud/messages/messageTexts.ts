import type { Translations } from '../../src/core/translations'

/** Names and messages of the app's own accounts, such as customer service. */
export const messageTexts = {
  系统通知: ['System notices', 'システム通知'],
  互动通知: ['Activity', 'リアクション'],
  新人推荐: ['Newcomers', '新しい友だち'],
  官方客服: ['Support', 'カスタマーサポート'],
  '有问题，找我们': ['Questions? Ask us', 'ご質問はこちらへ'],
  '你好，这里是官方客服。有任何问题，写给我们就好。': [
    'Hi, this is Support. Whatever your question is, just write to us.',
    'こんにちは、カスタマーサポートです。ご質問は何でもお書きください。',
  ],

  欢迎来到Lumiq: ['Welcome to Lumiq', 'Lumiqへようこそ'],
  '先录一张声音名片，让大家听见你': [
    'Record a voice card first, so others can hear you',
    'まずボイスカードを録音して、みんなに聞いてもらいましょう',
  ],
  '这个周末，想听你唱歌': ['We’d love to hear you sing this weekend', '今週末は、あなたの歌を聞かせてください'],
  '走进任意一间派对房，点一个空麦位就可以开始': [
    'Walk into any room, tap an empty seat and start',
    'どのルームでも、空いている席をタップすれば始められます',
  ],
  去看看: ['Take a look', '見に行く'],
  签到提醒: ['Check in today', 'チェックインのお知らせ'],
  '连续签到七天，有神秘礼物': ['Seven days in a row get you a surprise', '7日連続でシークレットギフトがもらえます'],
  去签到: ['Check in', 'チェックインする'],

  有人正在聊天: ['Live now', 'トーク中'],
  '进去听听，想说话就上麦': ['Listen in, and take a seat to talk', 'のぞいてみて、話したくなったら席へどうぞ'],
} satisfies Translations
