import { cutToLength } from '../../core/textLength'

/** The content of a text box while somebody types. */
export interface Typed {
  text: string
  caret: number
}

/** Applies `shape` to the whole text, and keeps the caret behind the same characters. */
export const shapeTyped = ({ text, caret }: Typed, shape: (text: string) => string): Typed => ({
  text: shape(text),
  caret: shape(text.slice(0, caret)).length,
})

/** Keeps the digits of a code. Those typed after a complete one begin the next: the first was wrong. */
export function shapeCode(text: string, length: number, before: string): string {
  const digits = text.replace(/\D/g, '')
  const isNext = before.length === length && digits.length > length && digits.startsWith(before)
  return isNext ? digits.slice(length, 2 * length) : digits.slice(0, length)
}

/** Cuts a text that has become too long before the caret: what was just written goes, not what follows it. */
export function limitTyped({ text, caret }: Typed, maxLength: number, lengthOf: (text: string) => number): Typed {
  const behind = text.slice(caret)
  const before = cutToLength(text.slice(0, caret), maxLength - lengthOf(behind), lengthOf)
  return { text: before + behind, caret: before.length }
}
