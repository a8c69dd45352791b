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

/** The length of a text for input limits: 2 for a Chinese character or an emoji, 1 for anything else. */
export function textDisplayLength(text: string): number {
  let length = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.codePointAt(at)!
    if (code > 0xffff) at++
    length += WIDE.some(([from, to]) => code >= from && code <= to) ? 2 : 1
  }
  return length
}
