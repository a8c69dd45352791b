/*
 * Runs the limit and the code digits through tables of cases. A text's caret mark is taken out
 * before the call and put back into the result, so one comparison covers both text and caret.
 */
import { expect, test } from 'vitest'
import { weightedTextLength } from '../../core/textLength'
import { limitTyped, shapeCode } from './typed'

const letters = (text: string) => text.length
const FAMILY = '👨‍👩‍👧'

// "|" is the caret.
test.each([
  ['a letter too many at the end', 'abcd|', letters, 'abc|'],
  ['a paste into the middle keeps what stood behind it', 'aXYZ|bc', letters, 'a|bc'],
  ['what fits stays as it is', 'a|bc', letters, 'a|bc'],
  ['an emoji goes whole or not at all', `a${FAMILY}|`, letters, 'a|'],
  ['Chinese counts twice as much as letters', '一二ab三|', weightedTextLength, '一二ab|'],
  ['half a place is no place for a Chinese character', '一二a三|', weightedTextLength, '一二a|'],
])('%s', (_, typed, lengthOf, limited) => {
  const caret = typed.indexOf('|')
  // In `aXYZ|bc` the two letters behind the caret leave one of three places, so only `a` stays
  // before it.
  const after = limitTyped({ text: typed.replace('|', ''), caret }, 3, lengthOf)
  expect(`${after.text.slice(0, after.caret)}|${after.text.slice(after.caret)}`).toBe(limited)
})

// `12345` after a full `1234` gives the digits from the fifth on: `5`.
test.each([
  ['more digits than boxes', '', '12345', '1234'],
  ['other signs', '1', '1 2-3', '123'],
  ['a key after a whole code begins the next', '1234', '12345', '5'],
  ['a digit taken back and given again', '123', '1234', '1234'],
])('a code of four: %s', (_, before, typed, code) => expect(shapeCode(typed, 4, before)).toBe(code))
