import type { Translations } from '.'

export const profile: Translations = {
  编辑资料: ['Edit profile', 'プロフィール編集'],
  个性签名: ['About me', 'ひとこと'],
  昵称: ['Name', 'ニックネーム'],
  生日: ['Birthday', '誕生日'],
  声音名片: ['Voice card', 'ボイスカード'],
  封面图片: ['Cover photos', 'カバー写真'],
  用户未登录: ['You are not logged in', 'ログインしていません'],
  播放失败: ['Could not play this', '再生できませんでした'],
  暂停: ['Pause', '一時停止'],
  我的相册: ['My album', 'マイアルバム'],
  照片: ['Photo', '写真'],
  长按可拖动排序: ['Hold a photo and drag it to change the order', '長押ししてドラッグすると並べ替えできます'],
  保存成功: ['Saved', '保存しました'],
  '确定要删除这张照片吗？': ['Delete this photo?', 'この写真を削除しますか？'],
  '还没有保存编辑，确定直接退出吗？': ['Leave without saving your changes?', '変更を保存せずに戻りますか？'],
  退出: ['Leave', '戻る'],
}
