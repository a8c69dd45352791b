/*
 * Gives the English and Japanese wording for teen mode: what it blocks, how its passcode is set,
 * entered and confirmed, and how a forgotten one is reset. Whole paragraphs serve as keys here,
 * just like short labels elsewhere. The pairs are spread into `translationTable`.
 */
import type { Translations } from '.'

/**
 * The long keys have to equal the Chinese text character for character. That includes the blank
 * lines written as \n\n, the full-width punctuation and the spaces around the % in the text about
 * resetting by mail. A correction to the Chinese wording therefore has to be made here and where
 * the text is used. That % holds the place of the mail address and moves with the sentence: it
 * comes early in English and in the middle in Japanese. The English for 忘记了？ ends in a space,
 * which keeps it apart from what follows.
 */
export const teenager = {
  青少年模式: ['Teen mode', '青少年モード'],
  '为呵护未成年人健康成长，Lumiq推出青少年模式，该模式下Lumiq将无法使用。请监护人主动选择并设置监护密码。': [
    'Teen mode protects young people: while it’s on, Lumiq can’t be used. If you’re a parent or guardian, turn it on and set a passcode.',
    '未成年者を守るための青少年モードです。オンの間、Lumiqは使えません。保護者の方がパスコードを設定してください。',
  ],
  开启青少年模式: ['Turn on teen mode', '青少年モードをオンにする'],
  关闭青少年模式: ['Turn off teen mode', '青少年モードをオフにする'],
  我知道了: ['Got it', 'わかりました'],
  '青少年模式开启后，Lumiq将无法使用。\n\n开启青少年模式，需要先设置独立密码，如忘记密码可以通过申诉重置密码。\n\n青少年模式是Lumiq为促进青少年健康成长做出的一次尝试，我们优先针对核心场景进行了优化，也将继续致力于优化更多场景。':
    [
      'While teen mode is on, Lumiq can’t be used.\n\nTo turn it on, set a passcode first. If you forget it, you can ask us to reset it.\n\nTeen mode is our way of helping young people grow up well. We started with what matters most, and we keep improving it.',
      '青少年モードがオンの間、Lumiqは使えません。\n\nオンにするには、まず専用のパスコードを設定します。忘れたときは、お問い合わせから再設定できます。\n\n青少年モードは、若い世代の健やかな成長を願うLumiqの取り組みです。これからも改善を続けていきます。',
    ],
  设置密码: ['Set a passcode', 'パスコードを設定'],
  确认密码: ['Confirm the passcode', 'パスコードを確認'],
  '启动青少年模式，需先设置独立密码': [
    'Teen mode needs a passcode of its own',
    '青少年モードには専用のパスコードが必要です',
  ],
  请牢记密码: ['Remember this passcode', 'パスコードを忘れないでください'],
  青少年模式已开启: ['Teen mode is on', '青少年モードはオンです'],
  请输入监护密码: ['Enter the guardian’s passcode', '保護者のパスコードを入力してください'],
  '忘记了？': ['Forgot it? ', 'お忘れですか？'],
  找回密码: ['Reset the passcode', 'パスコードを再設定'],
  两次输入的密码不一致: ['The passcodes don’t match', 'パスコードが一致しません'],
  模式限制: ['What it does', 'できなくなること'],
  '青少年模式开启后，无法使用所有功能。': [
    'While teen mode is on, nothing in the app can be used.',
    '青少年モードがオンの間、すべての機能が使えません。',
  ],
  使用方法: ['How it works', '使い方'],
  '开启青少年模式需要设置独立4位密码，请您牢记密码，输入密码后即可关闭青少年模式；如果您忘记密码可通过身份验证进行重置。':
    [
      'Set a 4-digit passcode and remember it: you need it to turn teen mode off. If you forget it, you can reset it by verifying your ID.',
      '4桁の専用パスコードを設定します。オフにするときも必要なので、忘れないでください。忘れたときは、本人確認をして再設定できます。',
    ],
  '若您需要重置青少年模式的密码，请你发送邮件至 % ，主题命名为【账号昵称+青少年模式密码重置】。 邮件中请你上传本人手持身份证和写有“仅用于Lumiq密码重置”纸张的照片，要求本人、身份证和纸张在同一照片中，且字迹清晰可辨。 你的资料仅用于密码重置申诉，Lumiq不会泄漏你的个人信息，并会尽快为你处理。':
    [
      'To reset the teen mode passcode, write to % with the subject “Your nickname + teen mode passcode reset”. Attach a photo of yourself holding your ID and a sheet of paper that says “Only for resetting my Lumiq passcode”. You, the ID and the paper must be in the same photo, and the writing must be readable. We use it for this request alone, share it with nobody, and will answer as soon as we can.',
      '青少年モードのパスコードを再設定するには、件名を「ニックネーム＋青少年モードのパスコード再設定」として % までメールをお送りください。ご本人が身分証明書と、「Lumiqのパスコード再設定専用」と書いた紙を持っている写真を添付してください。ご本人・身分証明書・紙が1枚に収まり、文字がはっきり読める必要があります。お送りいただいた情報は再設定の確認だけに使い、外部に公開することはありません。できるだけ早く対応いたします。',
    ],
} satisfies Translations
