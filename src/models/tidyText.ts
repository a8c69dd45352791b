/** Over a letter there is space for three accents, and no script has more than six signs around one. */
const PILED_ACCENTS = /(\p{Script=Inherited}{3})\p{Script=Inherited}+/gu
const PILED_SIGNS = /(\p{M}{6})\p{M}+/gu
const BLANK_LINES = /\n[\s\p{Default_Ignorable_Code_Point}]*\n/gu

/** Without the signs that somebody has piled up on a letter, over the lines above and below. */
export const withoutPiledMarks = (text: string) => text.replace(PILED_ACCENTS, '$1').replace(PILED_SIGNS, '$1')

/** The same, with no more than one blank line in a row: a thousand would push away all that others have written. */
export const tidyText = (text: string) => withoutPiledMarks(text).replace(BLANK_LINES, '\n\n')
