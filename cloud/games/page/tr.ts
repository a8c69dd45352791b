import { gameTexts } from '../gameTexts'

/** A text that games have in all their languages, as it stands in Chinese. */
export type GameText = keyof typeof gameTexts

const columns: Record<string, 0 | 1> = { en: 0, ja: 1 }
const column = columns[document.documentElement.lang]

/** A text in the language of the page. */
export const tr = (text: GameText): string => (column === undefined ? text : gameTexts[text][column])
