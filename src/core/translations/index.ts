import { deviceLanguage } from './language'

/** Chinese text → its English and Japanese forms. */
export type Translations = Readonly<Record<string, readonly [en: string, ja: string]>>

// The product has one name at home and another one abroad; both are written the second way in the code.
const CHINESE_NAME = { abroad: 'Pelmo', home: 'Lumiq' }

let table: Translations = {}
let column: 0 | 1 | null = null

/** Chinese needs no table; every other language but English reads Japanese. Tells in which one the texts come. */
export async function loadTranslations(language = deviceLanguage()): Promise<'zh-CN' | 'en' | 'ja'> {
  column = language === 'zh' ? null : language === 'en' ? 0 : 1
  if (column === null) return 'zh-CN'
  table = (await import('./translationTable')).translationTable
  return column === 0 ? 'en' : 'ja'
}

/** The text for the person's language. A text without an entry shows as it is written. */
export function tr(text: string): string {
  if (column === null) return text.replace(CHINESE_NAME.abroad, CHINESE_NAME.home)
  return table[text]?.[column] ?? text
}
