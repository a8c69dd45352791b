/*
 * Holds the wording for the main sections, for signing in again, for the privacy consent and for a
 * phone held sideways. Each entry has the Chinese text as its key, with the English form first and
 * the Japanese second. The key is also what a Chinese reader gets, so rewording it changes the
 * text on screen, and the calls that pass it to `tr` have to change along with it.
 */
import type { Translations } from '.'

/**
 * `satisfies` checks that each entry is a pair, yet keeps the keys as literal types, so `keyof
 * typeof app` names these very texts and not just string. The order within a pair matters and the
 * compiler can't check it, both being strings: column 0 reads 'Plaza' for 广场, column 1 reads '広場'.
 * A lookup compares the whole key, so spaces, full stops and a closing colon count as much as the
 * words.
 */
export const app = {
  首页: ['Home Page', 'ホーム'],
  广场: ['Plaza', '広場'],
  派对: ['Party', 'パーティー'],
  消息: ['Message', 'メッセージ'],
  我的: ['My', '私の'],
  去围观: ['Listen in', '聞きに行く'],
  请重新登录: ['Please login again', '再ログインしてください'],
  '账号应该已经注销了，重新登录会恢复': [
    'Your account should be deleted now. Log in again to restore it',
    '退会済みのようです。もう一度ログインすると元に戻ります',
  ],
  欢迎使用: ['Welcome', 'ようこそ'],
  'Lumiq 非常重视您的个人信息和隐私保护，在您探索之前请仔细阅读 Lumiq《隐私政策》和《用户协议》:': [
    'Lumiq takes your personal information and privacy seriously. Before you start exploring, please read the Lumiq Privacy Policy and User Agreement carefully:',
    'Lumiqは、個人情報とプライバシーの保護を大切にしています。ご利用の前に、Lumiqの《プライバシーポリシー》と《利用規約》をよくお読みください。',
  ],
  '1. 为了你能安全地使用 Lumiq，我们将会申请手机设备信息权限以收集移动网络信息和通话状态，用于识别设备进行安全风控。': [
    '1. To keep Lumiq safe for you, we ask for access to device information, including mobile network and call status. It is used to recognize your device and prevent abuse.',
    '1. Lumiqを安全にご利用いただくため、端末情報（モバイル通信の情報や通話状態）へのアクセスをお願いしています。端末の識別と不正防止に使用します。',
  ],
  '2. 为了帮助你更好地体验部分产品功能，我们会向你询问所需的相关权限（如：相册、麦克风等），你有权拒绝，开启或撤回授权。':
    [
      '2. Some features need permissions, such as photos or the microphone. We always ask first, and you can refuse, allow or withdraw them at any time.',
      '2. 一部の機能では、写真やマイクなどへのアクセス許可をお願いします。許可するかどうかは自由に選べ、あとから取り消すこともできます。',
    ],
  '3. 未经你的同意，我们不会从第三方获取、共享或对外提供你的信息。': [
    '3. Without your consent, we never obtain your information from third parties, share it or pass it on.',
    '3. あなたの同意なしに、第三者から情報を取得したり、情報を共有・提供したりすることはありません。',
  ],
  '4. 你可以访问、更正、删除你的个人信息，我们也将提供注销、投诉方式。': [
    '4. You can view, correct and delete your personal information, delete your account and send us complaints.',
    '4. 個人情報はいつでも閲覧・訂正・削除できます。退会や苦情の窓口もご用意しています。',
  ],
  查看完整版: ['Read in full:', '全文を読む：'],
  同意并进入: ['Agree and continue', '同意してはじめる'],
  不同意: ['Decline', '同意しない'],
  用户隐私提示说明: ['About your privacy', 'プライバシーについて'],
  'Lumiq仅将您的信息用于提供服务和改善体验，我们将全力保障您的信息安全和隐私，请在同意后开始使用。': [
    'Lumiq uses your information only to provide and improve its service, and does everything it can to keep it safe and private. Please agree before you start.',
    'Lumiqは、あなたの情報をサービスの提供と改善のためだけに使用し、安全とプライバシーを全力で守ります。同意のうえご利用ください。',
  ],
  '若您不同意本隐私政策，很遗憾我们将无法为您提供完整的产品功能和服务。': [
    'If you don’t agree to the Privacy Policy, we’re sorry, but we can’t offer you the full service.',
    'プライバシーポリシーに同意いただけない場合、残念ながらすべての機能をご利用いただくことはできません。',
  ],
  'Lumiq 已关闭': ['Lumiq is closed', 'Lumiqを終了しました'],
  不同意并退出: ['Decline and exit', '同意せず終了'],
  同意: ['Agree', '同意'],

  请把手机竖过来: ['Please turn your phone upright', 'スマートフォンを縦に持ってください'],
} satisfies Translations
