import { gameTexts } from '../gameTexts'

const column = { en: 0, ja: 1 }[document.documentElement.lang]

/** A text in the language of the page. */
export const tr = (text: string): string => (column === undefined ? text : (gameTexts[text]?.[column] ?? text))
