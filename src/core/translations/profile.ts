/*
 * Holds the English and Japanese wording for editing one's own profile and album, keyed by the
 * Chinese text.
 */
import type { Translations } from '.'

/**
 * `satisfies` checks the shape of the pairs and still keeps the exact keys in the type.
 */
export const profile = {
  编辑资料: ['Edit profile', 'プロフィール編集'],
  个性签名: ['Bio', 'ひとこと'],
  昵称: ['Nickname', 'ニックネーム'],
  生日: ['Birthday', '誕生日'],
  声音名片: ['Voice card', 'ボイスカード'],
  封面图片: ['Cover photos', 'カバー写真'],
  播放失败: ['Couldn’t play this', '再生できませんでした'],
  我的相册: ['My album', 'マイアルバム'],
  照片: ['Photo', '写真'],
  长按可拖动排序: ['Hold and drag to reorder', '長押ししてドラッグすると並べ替えできます'],
  保存成功: ['Saved', '保存しました'],
  '确定要删除这张照片吗？': ['Delete this photo?', 'この写真を削除しますか？'],
  '还没有保存编辑，确定直接退出吗？': ['Leave without saving your changes?', '変更を保存せずに終了しますか？'],
  退出: ['Leave', '終了する'],
} satisfies Translations
