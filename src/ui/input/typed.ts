import { cutToLength } from '../../core/textLength'

/** What stands in a text box, and where its caret is. */
export interface Typed {
  text: string
  caret: number
}

/** Shapes the whole text; the caret stays behind what it stood behind. */
export const shapeTyped = ({ text, caret }: Typed, shape: (text: string) => string): Typed => ({
  text: shape(text),
  caret: shape(text.slice(0, caret)).length,
})

/** A code of digits. What is typed on after a whole one begins the next: that one was wrong. */
export function shapeCode(text: string, length: number, before: string): string {
  const digits = text.replace(/\D/g, '')
  const isNext = before.length === length && digits.length > length && digits.startsWith(before)
  return isNext ? digits.slice(length, 2 * length) : digits.slice(0, length)
}

/** Where the text has become too long, what was just written gives way, and not what stood behind it. */
export function limitTyped({ text, caret }: Typed, most: number, lengthOf: (text: string) => number): Typed {
  const behind = text.slice(caret)
  const before = cutToLength(text.slice(0, caret), most - lengthOf(behind), lengthOf)
  return { text: before + behind, caret: before.length }
}
