import type { Translations } from '.'

export const im: Translations = {
  开启推送通知: ['Turn on notifications', '通知をオンにする'],
  '不错过他的消息，第一时间查看～': ['Never miss a message~', 'メッセージをすぐにチェック～'],
  去开启: ['Turn on', 'オンにする'],
}
