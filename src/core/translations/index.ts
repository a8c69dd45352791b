import type { CountedText } from './counted'
import { deviceLanguage } from './language'

/** Chinese text → its English and Japanese forms. */
export type Translations = Readonly<Record<string, readonly [en: string, ja: string]>>

// The product has another name in China. Texts in the code use the one for abroad.
const PRODUCT_NAME = { abroad: 'Pelmo', inChina: 'Lumiq' }

/** A Chinese text that has its translations. Any other text does not compile. */
export type AppText = keyof typeof import('./translationTable').translationTable

let table: Translations = {}
let countIn: typeof import('./counted').countIn | null = null
let column: 0 | 1 | null = null

/** Call before the first text is shown. Gives the language of the texts: all but Chinese and English get Japanese. */
export async function loadTranslations(language = deviceLanguage()): Promise<'zh-CN' | 'en' | 'ja'> {
  column = language === 'zh' ? null : language === 'en' ? 0 : 1
  if (column === null) return 'zh-CN'
  ;({ translationTable: table, countIn } = await import('./translationTable'))
  return column === 0 ? 'en' : 'ja'
}

/** The text for the person's language. */
export const tr = (text: AppText): string => trKnown(text)

/** The same for a text from the server or a link: it stays as it is when the app has no translation. */
export function trKnown(text: string): string {
  if (column === null) return text.replace(PRODUCT_NAME.abroad, PRODUCT_NAME.inChina)
  return table[text]?.[column] ?? text
}

/** The text with a number in place of "#": "1 day", "2 days". */
export const trCount = (text: CountedText, count: number): string =>
  countIn && column !== null ? countIn(column === 0 ? 'en' : 'ja', text, count) : text.replace('#', String(count))
