// Ideographs and emoji are twice as wide as a letter.
const WIDE: readonly (readonly [from: number, to: number])[] = [
  [0x4e00, 0x9fff],
  [0x1f600, 0x1f64f],
  [0x1f300, 0x1f5ff],
  [0x1f680, 0x1f6ff],
  [0x2600, 0x26ff],
  [0x2700, 0x27bf],
  [0xfe00, 0xfe0f],
  [0x1f900, 0x1f9ff],
  [0x1fa70, 0x1faff],
]

/** What input limits count: 2 for a Chinese character or an emoji, 1 for anything else. */
export function textDisplayLength(text: string): number {
  let length = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.codePointAt(at)!
    if (code > 0xffff) at++
    length += WIDE.some(([from, to]) => code >= from && code <= to) ? 2 : 1
  }
  return length
}

/** What counters show: 1 for a Chinese character or an emoji, a half for anything else. */
export const weightedTextLength = (text: string) => textDisplayLength(text) / 2

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** A whole emoji, however many signs it is written with. */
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
