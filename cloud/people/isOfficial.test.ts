/*
 * Pairs names with whether `isNickname` takes them, among them imitations of the app or its
 * support that use look-alike letters, signs or spaces.
 */
import { expect, test } from 'vitest'
import { isNickname } from './people'

// Look-alikes are replaced before matching: `Pe1m0` becomes `peimo`, and `1umiq` becomes `iumiq`,
// just as `Lumiq` itself does.
test.each([
  ['Lumiq 官方客服', false],
  ['官\u200D方\u2060 小 号', false],
  ['客·服', false],
  ['ＬＵＭＩＱ', false],
  ['Iumıq', false], // with other letters
  ['Реlmо', false], // with Cyrillic ones
  ['Lumíq', false],
  ['カスタマーサポート', false],
  ['S u p p o r t', false],
  ['互动通知', false],
  ['新人推荐', false],
  ['System notices', false],
  ['システム通知', false],
  ['リアクション', false],
  ['新人推荐1', false],
  ['小美·互动通知', false],
  ['System notice', false],
  ['Newcomers 01', false],
  ['1umiq', false],
  ['Pe1m0', false],
  ['Support 24', false],
  ['系統通知', false],
  ['售前客服小美', false],
  ['Moral Support', true],
  ['非官方小号', true],
  ['非官方客服', true],
  ['新人', true],
  ['1984', true],
  ['前客服小李', true],
  ['Unofficial', true],
  ['Radioactivity', true],
  [`小美${'\u0301'.repeat(12)}`, false],
  ['小美 👩🏽‍❤️‍👨', true],
  ['方官', true],
  ['Việt Anh', true],
])('%j is a name: %s', (name, isOne) => {
  expect(isNickname(name)).toBe(isOne)
})
