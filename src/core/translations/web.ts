import type { Translations } from '.'

export const web = {
  页面不存在: ['There is no such page', 'ページがありません'],
  不支持的权限类型: ['There is no such permission', '対応していない権限です'],
  没有有效的权限类型: ['There is no such permission', '対応している権限がありません'],
} satisfies Translations
