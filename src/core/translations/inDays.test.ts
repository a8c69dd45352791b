/*
 * Checks that `inDays` makes the English text singular for one day only, and leaves Chinese as it
 * is.
 */
import { expect, test } from 'vitest'
import { loadTranslations, tr } from '.'
import { inDays } from './inDays'

test.each([
  ['en', 1, '# day in a row'],
  ['en', 2, '# days in a row'],
  ['zh', 1, '已连续签到#天'],
])('in %s %i reads %s', async (language, days, shown) => {
  await loadTranslations(language)
  expect(inDays(tr('已连续签到#天'), days)).toBe(shown)
  // The language is module state, so it is set back for whatever runs next.
  await loadTranslations('zh')
})
