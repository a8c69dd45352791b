import { deviceLanguage } from './language'

/** Chinese text → its English and Japanese forms. */
export type Translations = Readonly<Record<string, readonly [en: string, ja: string]>>

// The product has another name in China. Texts in the code use the one for abroad.
const PRODUCT_NAME = { abroad: 'Pelmo', inChina: 'Lumiq' }

/** A Chinese text that has its translations. Any other text does not compile. */
export type AppText = keyof typeof import('./translationTable').translationTable

let table: Translations = {}
let column: 0 | 1 | null = null

/** Call before the first text is shown. Gives the language of the texts: all but Chinese and English get Japanese. */
export async function loadTranslations(language = deviceLanguage()): Promise<'zh-CN' | 'en' | 'ja'> {
  column = language === 'zh' ? null : language === 'en' ? 0 : 1
  if (column === null) return 'zh-CN'
  table = (await import('./translationTable')).translationTable
  return column === 0 ? 'en' : 'ja'
}

/** The text for the person's language. */
export const tr = (text: AppText): string => trKnown(text)

/** The same for a text from the server or a link: it stays as it is when the app has no translation. */
export function trKnown(text: string): string {
  if (column === null) return text.replace(PRODUCT_NAME.abroad, PRODUCT_NAME.inChina)
  return table[text]?.[column] ?? text
}
