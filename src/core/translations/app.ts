import type { Translations } from '.'

export const app: Translations = {
  首页: ['Home Page', 'ホーム'],
}
