/*
 * Checks the translations from three sides. One test searches the source of the views for Chinese
 * that is written in directly, and one compares texts that stand in several files. The others load
 * a language and look up single texts and counted ones. Loading a language changes state that the
 * whole module shares, so these put Chinese back at the end.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { loadTranslations, type Translations, trCount, trKnown } from '.'
import { translationTable } from './translationTable'

// What a view says in strings or in comments is no text of its own. A backtick may hold others: it goes last.
const NOT_SHOWN = /\/\*[\s\S]*?\*\/|(?<![:'"])\/\/.*|'(?:[^'\\\n]|\\.)*'|"[^"\n]*"|`[^`]*`/g

test('no view has Chinese written in', () => {
  const views = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.tsx'))
  // Guards against a search that finds no files and so passes without checking anything.
  expect(views.length).toBeGreaterThan(100)
  const written = views.flatMap((name) => {
    const source = readFileSync(`src/${name}`, 'utf8')
    // It writes a sentence of its own for each language.
    if (source.includes('deviceLanguage()')) return []
    // The dot stops at line ends, so each match is a whole line, reported with its file. A bare 首页
    // between two tags is found, while a quoted '首页' has been cut out before.
    return [...source.replace(NOT_SHOWN, '').matchAll(/.*\p{Script=Han}.*/gu)].map(([line]) => `${name}: ${line}`)
  })
  expect(written).toEqual([])
})

test('a text that stands in two files reads the same in both', () => {
  const files = import.meta.glob<Record<string, Translations>>(
    ['./*.ts', '!./index.ts', '!./language.ts', '!./counted.ts', '!./*.test.ts'],
    { eager: true },
  )
  // Functions among the exports, such as `countIn`, have no entries and drop out here.
  const entries = Object.values(files).flatMap(Object.values).flatMap(Object.entries)
  const table: Translations = translationTable
  // The pattern also matches translationTable.ts, so its entries count on top of those of the
  // single files. If the pattern matched nothing, this would fail.
  expect(entries.length).toBeGreaterThan(Object.keys(table).length)
  // `String` joins a pair with a comma, so pairs are compared by their wording and not by
  // identity.
  expect(entries.filter(([text, forms]) => String(table[text]) !== String(forms))).toEqual([])
})

// 同意 is looked up with its trailing space, and 03月 is one of the keys that moment.ts builds. The
// last row is a text without a translation, which comes back unchanged.
test.each([
  ['zh', '首页', '首页'],
  ['zh', '《Pelmo充值协议》', '《Lumiq充值协议》'],
  ['en', '首页', 'Home Page'],
  ['en', '同意 ', 'I agree to the '],
  ['ja', '首页', 'ホーム'],
  ['fr', '首页', 'ホーム'],
  ['en', '推荐', 'Recommend'],
  ['en', '最新', 'Latest'],
  ['ja', '最新', '最新'],
  ['en', '房间不存在', 'Room not found'],
  ['ja', '房间不存在', 'ルームが存在しません'],
  ['en', '《用户协议》', 'User Agreement'],
  ['en', '《Pelmo充值协议》', 'Pelmo Top-up Agreement'],
  ['ja', '《Pelmo充值协议》', '《Pelmoチャージ規約》'],
  ['en', '03月', 'Mar'],
  ['ja', '03月', '3月'],
  ['fr', '今晚有人吗', '今晚有人吗'],
])('in %s %s reads %s', async (language, text, shown) => {
  await loadTranslations(language)
  expect(trKnown(text)).toBe(shown)
  await loadTranslations('zh')
})

// The # gives way to the number. English tells 1 day from 2 days, while Japanese and Chinese use
// one form for both.
test.each([
  ['en', 1, '1 day in a row'],
  ['en', 2, '2 days in a row'],
  ['ja', 1, '1日連続'],
  ['zh', 1, '已连续签到1天'],
])('in %s %i reads %s', async (language, days, shown) => {
  await loadTranslations(language)
  expect(trCount('已连续签到#天', days)).toBe(shown)
  await loadTranslations('zh')
})
