import { deviceLanguage } from './language'

/** Chinese text → its English and Japanese forms. */
export type Translations = Readonly<Record<string, readonly [en: string, ja: string]>>

// The product has one name at home and another one abroad; both are written the second way in the code.
const CHINESE_NAME = { abroad: 'Pelmo', home: 'Lumiq' }

/** A text that the app has in all its languages, as it stands in Chinese. What isn't one does not compile. */
export type AppText = keyof typeof import('./translationTable').translationTable

let table: Translations = {}
let column: 0 | 1 | null = null

/** Chinese needs no table; every other language but English reads Japanese. Tells in which one the texts come. */
export async function loadTranslations(language = deviceLanguage()): Promise<'zh-CN' | 'en' | 'ja'> {
  column = language === 'zh' ? null : language === 'en' ? 0 : 1
  if (column === null) return 'zh-CN'
  table = (await import('./translationTable')).translationTable
  return column === 0 ? 'en' : 'ja'
}

/** The text for the person's language. */
export const tr = (text: AppText): string => trKnown(text)

/** The same for a text that came from outside: it shows as it is written if the app does not know it. */
export function trKnown(text: string): string {
  if (column === null) return text.replace(CHINESE_NAME.abroad, CHINESE_NAME.home)
  return table[text]?.[column] ?? text
}
