/*
 * Checks that emoji land at the odd places, so a text that begins or ends with one gains an empty
 * part.
 */
import { expect, test } from 'vitest'
import { splitEmoji } from './splitEmoji'

test.each([
  ['小明😊', '小明', '😊', ''],
  ['👨‍👩‍👧‍👦🌙مرحبا', '', '👨‍👩‍👧‍👦🌙', 'مرحبا'],
  ['☝🏻我🇨🇳🇯🇵no 1️⃣', '', '☝🏻', '我', '🇨🇳🇯🇵', 'no ', '1️⃣', ''],
  ['👩‍❤️‍👨 🏴󠁧󠁢󠁥󠁮󠁧󠁿', '', '👩‍❤️‍👨', ' ', '🏴󠁧󠁢󠁥󠁮󠁧󠁿', ''],
  ['★小雨♥ 520 ශ්‍රී', '★小雨♥ 520 ශ්‍රී'], // these are letters and signs
])('%s', (text, ...parts) => {
  expect(splitEmoji(text)).toEqual(parts)
})
