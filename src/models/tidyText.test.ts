/*
 * Checks how piled marks and blank lines are cut, and that ordinary words and emoji stay whole.
 */
import { expect, test } from 'vitest'
import { tidyText } from './tidyText'

const marks = '\u0301\u0302\u0303\u0308\u030A'

// The Thai signs fall under the limit of six, not of three: nine pairs become three pairs.
test.each<readonly [string, string]>([
  ['a\n\n\n\nb', 'a\n\nb'],
  ['a\n \u200B\u3000\n\t\n\u3164\nb', 'a\n\nb'],
  ['a\nb\n\nc\n', 'a\nb\n\nc\n'],
  [`a${marks.repeat(9)}b`, `a${marks.slice(0, 3)}b`],
  [`ก${'\u0E47\u0E49'.repeat(9)}`, `ก${'\u0E47\u0E49'.repeat(3)}`],
  ...['Việt', 'ကြွော့', 'بِسْمِ اللَّهِ', 'שָׁלוֹם', '👩🏽‍❤️‍💋‍👨🏿 1️⃣', '🏴󠁧󠁢󠁥󠁮󠁧󠁿'].map((word) => [word, word] as const),
])('%j becomes %j', (written, shown) => {
  expect(tidyText(written)).toBe(shown)
})

test('a text that was made to take long is as quick as any', () => {
  const begin = process.cpuUsage() // others may keep the machine busy
  for (const part of ['\n', '\n ', ' ', '\u0301', 'a\u0E47']) tidyText(part.repeat(100_000))
  // `cpuUsage` counts microseconds, so all five texts together have two seconds of user time.
  expect(process.cpuUsage(begin).user / 1000).toBeLessThan(2000)
})
