/*
 * Words the failures of requests, uploads and downloads in English and Japanese, keyed by the
 * Chinese text.
 */
import type { Translations } from '.'

/**
 * 下载失败： keeps its colon in all three languages, and the English form also ends in a space, so that
 * a detail can follow directly. Without that space the two would run together.
 */
export const net = {
  请求错误: ['Request error', 'リクエストエラー'],
  解析错误: ['Parse error', '解析エラー'],
  未知错误: ['Unknown error', '未知エラー'],
  申请失败: ['Couldn’t send your request', '申請できませんでした'],
  发送失败: ['Couldn’t send', '送信できませんでした'],
  请求失败: ['Request failed', 'リクエストに失敗しました'],
  请求超时: ['Request timeout', 'リクエストタイムアウト'],
  请求已取消: ['Request cancelled', 'リクエストがキャンセルされました'],
  '请求超时，请检查网络连接': [
    'Request timeout, check network connection',
    'リクエストタイムアウト、ネットワーク接続を確認してください',
  ],
  '网络连接失败，请检查网络设置': [
    'Network connection failed, check network settings',
    'ネットワーク接続失敗、ネットワーク設定を確認してください',
  ],
  '还没有收到回应，有结果会告诉你': [
    'No response yet. We’ll tell you how it went',
    'まだ応答がありません。結果がわかったらお知らせします',
  ],
  上传失败: ['Upload failed', 'アップロードに失敗しました'],
  上传已取消: ['Upload cancelled', 'アップロードをキャンセルしました'],
  '下载失败：': ['Download failed: ', 'ダウンロードに失敗しました：'],
  文件不存在: ['File not found', 'ファイルが見つかりません'],
  用户未登录: ['You are not logged in', 'ログインしていません'],
} satisfies Translations
