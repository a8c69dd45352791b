import { textDisplayLength } from '../models/textDisplayLength'

/** What counters show: 1 for a Chinese character or an emoji, a half for anything else. */
export const weightedTextLength = (text: string) => textDisplayLength(text) / 2

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** The last character, as people count: an emoji is one, however many code points it has. */
export const lastCharacterOf = (text: string) => [...characters.segment(text)].at(-1)?.segment ?? ''

/** The longest beginning that `lengthOf` counts as `most` or less. An emoji is never split. */
export function cutToLength(text: string, most: number, lengthOf: (text: string) => number): string {
  if (lengthOf(text) <= most) return text
  let kept = ''
  for (const { segment } of characters.segment(text)) {
    if (lengthOf(kept + segment) > most) break
    kept += segment
  }
  return kept
}

export const cutToDisplayLength = (text: string, limit: number) => cutToLength(text, limit, textDisplayLength)
