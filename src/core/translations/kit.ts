/*
 * General texts for buttons, failed loading, empty pages and refused permissions, keyed by their
 * Chinese wording.
 */
import type { Translations } from '.'

/**
 * 加载失败 and the longer text that begins with it are separate entries: a lookup takes the whole
 * text, never a part.
 */
export const kit: Translations = {
  返回: ['Back', '戻る'],
  关闭: ['Close', '閉じる'],
  取消: ['Cancel', 'キャンセル'],
  确认: ['Confirm', '確認'],
  完成: ['Done', '完了'],
  已复制: ['Copied', 'コピーしました'],
  知道了: ['Got it', 'わかりました'],
  去设置: ['Settings', '設定へ'],
  加载失败: ['Could not load', '読み込みに失敗しました'],
  '加载失败，点击重试': ['Could not load. Tap to try again', '読み込みに失敗しました。タップして再試行'],
  '这里似乎什么都没有...': ['Nothing here yet...', 'まだ何もありません...'],
  'Lumiq 你好像没网了～': ['Lumiq seems offline~', 'Lumiq ネットワークに接続されていないようです～'],
  权限被拒绝: ['Permission denied', '許可されていません'],
  '需要相关权限才能使用此功能，请在设置中开启': [
    'This feature needs a permission. Please allow it in the settings',
    'この機能には許可が必要です。設定で有効にしてください',
  ],
}
