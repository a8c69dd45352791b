/*
 * Chat texts in English and Japanese under their Chinese wording: whether a message was read or
 * delivered, who is online, and prompts to turn on notifications or update the app.
 */
import type { Translations } from '.'

export const im: Translations = {
  开启推送通知: ['Turn on notifications', '通知をオンにする'],
  '不错过他的消息，第一时间查看～': ['Never miss a message~', 'メッセージをすぐにチェック～'],
  去开启: ['Turn on', 'オンにする'],
  登录异常: ['Sign-in error', 'ログインエラー'],
  禁止发言: ['You cannot write here', '発言が禁止されています'],
  重新发送: ['Resend', '再送信'],
  已读: ['Read', '既読'],
  已送达: ['Delivered', '送信済み'],
  在线: ['Online', 'オンライン'],
  离线: ['Offline', 'オフライン'],
  '想和Ta说点什么？': ['What would you like to say?', '何か話しかけてみませんか？'],
  请升级最新版本查看: ['Update the app to see this', '最新バージョンで表示できます'],
}
