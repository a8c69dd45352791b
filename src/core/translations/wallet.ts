/*
 * Words topping up, paying and the history of payments in English and Japanese, keyed by the
 * Chinese text. The pairs are spread into `translationTable`.
 */
import type { Translations } from '.'

/**
 * The English for 充值即表示同意 ends in a space and the Japanese in a colon, because the name of the
 * terms follows. Trimming the space would join the two.
 */
export const wallet: Translations = {
  钻石充值: ['Top up', 'チャージ'],
  明细记录: ['History', '履歴'],
  余额: ['Balance', '残高'],
  选择充值数量: ['How many diamonds?', 'ダイヤの数を選ぶ'],
  支付方式: ['Pay with', '支払い方法'],
  微信支付: ['WeChat Pay', 'WeChat Pay'],
  支付宝支付: ['Alipay', 'Alipay'],
  谷歌支付: ['Google Pay', 'Google Pay'],
  苹果支付: ['Apple Pay', 'Apple Pay'],
  立即充值: ['Top up now', '今すぐチャージ'],
  充值即表示同意: ['By topping up you agree to the ', 'チャージすると次に同意したものとみなします：'],
  '《Pelmo充值协议》': ['Pelmo Top-up Terms', '「Pelmoチャージ規約」'],
  '《充值协议》': ['Top-up Terms', 'チャージ規約'],
  请选择商品: ['Choose a package first', '商品を選んでください'],
  支付成功: ['Paid', '支払いが完了しました'],
  支付已取消: ['Payment cancelled', '支払いをキャンセルしました'],
  支付请求失败: ['The payment failed', '支払いに失敗しました'],
  创建订单失败: ['The order could not be placed', '注文できませんでした'],
  支付宝支付发起失败: ['Alipay could not be opened', 'Alipayを開けませんでした'],
  暂不支持此支付渠道: ['This way to pay is not available yet', 'この支払い方法はまだ使えません'],
  '充值记录还在冬眠，快来叫醒它呀～': [
    'Nothing here yet. Wake it up with a top-up!',
    'まだ履歴がありません。最初のチャージをどうぞ',
  ],
  去充值: ['Top up', 'チャージする'],
}
