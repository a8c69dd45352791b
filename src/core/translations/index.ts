import { deviceLanguage } from './language'

/** Chinese text → its English and Japanese forms. */
export type Translations = Readonly<Record<string, readonly [en: string, ja: string]>>

// The product has one name at home and another one abroad; both are written the second way in the code.
const CHINESE_NAME = { abroad: 'Pelmo', home: 'Lumiq' }

let table: Translations = {}
let column: 0 | 1 | null = null

/** Chinese needs no table; every other language but English reads Japanese. */
export async function loadTranslations(language = deviceLanguage()) {
  column = language === 'zh' ? null : language === 'en' ? 0 : 1
  if (column !== null) table = (await import('./translationTable')).translationTable
}

/** The text for the person's language. A text without an entry shows as it is written. */
export function tr(text: string): string {
  if (column === null) return text.replace(CHINESE_NAME.abroad, CHINESE_NAME.home)
  return table[text]?.[column] ?? text
}
