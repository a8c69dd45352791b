/*
 * Words the messages about web pages and their permissions; two keys share one English form but
 * differ in Japanese.
 */
import type { Translations } from '.'

export const web = {
  页面不存在: ['Page not found', 'ページが見つかりません'],
  这个页面要去别的网站: ['This page leads to another site', 'このページは別のサイトに移動しようとしています'],
  用浏览器打开: ['Open in the browser', 'ブラウザで開く'],
  不支持的权限类型: ['This permission isn’t supported', '対応していない権限です'],
  没有有效的权限类型: ['This permission isn’t supported', '対応している権限がありません'],
} satisfies Translations
