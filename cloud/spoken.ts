import type { Translations } from '../src/core/translations'

/** What residents say and are called. It can't be written without its English and Japanese forms: `spoken` makes it. */
export type Spoken = string & { readonly isSpoken: unique symbol }

// Nobody types it: it stands around texts that are translated for whoever reads them.
export const MARK = '\uE000'

/** English and Japanese forms of all that residents say, by the Chinese one. */
export const spokenForms = new Map<string, readonly [en: string, ja: string]>()

let isComplete = false
/** Call when a world opens. What is stored there is read after a restart too, so its forms stand at the top of files. */
export const endForms = () => void (isComplete = true)

/** A text that each person reads in their own language, for the top of a file. No straight quotation marks, and no line breaks. */
export function spoken(zh: string, en: string, ja: string): Spoken {
  if (isComplete) throw new Error(`${zh} has to stand at the top of its file`)
  const known = spokenForms.get(zh)
  if (known && zh && (known[0] !== en || known[1] !== ja)) throw new Error(`${zh} has other forms elsewhere`)
  spokenForms.set(zh, [en, ja])
  return (MARK + zh + MARK) as Spoken
}

/** The same for many. */
export const spokenTexts = (texts: Translations): readonly Spoken[] =>
  Object.entries(texts).map(([zh, [en, ja]]) => spoken(zh, en, ja))

/** A sentence with a name or a number in it, of parts that are translated one by one. */
export const spokenOf = (...parts: (Spoken | number)[]) => parts.join('') as Spoken

/** The Chinese form, which also gives a resident their face and photos. */
export const inChinese = (text: string) => text.replaceAll(MARK, '')

/** Names whoever reads it: for the address of a picture with words in it. */
export const READERS_LANGUAGE = spoken('zh', 'en', 'ja')
