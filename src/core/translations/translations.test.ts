import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { loadTranslations, type Translations, tr } from '.'
import { translationTable } from './translationTable'

// Shown in Chinese everywhere: names of the networks for the log, and what has no other form.
const CHINESE_ONLY = /^(无网络|移动网络|以太网|蓝牙|其他|一起玩|未设置)$/

test('every text of the app has its three languages', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  const code = files.filter((name) => /\.tsx?$/.test(name) && !name.includes('.test.'))
  const texts = code.flatMap((name) =>
    [...readFileSync(`src/${name}`, 'utf8').matchAll(/\btr\(\s*'([^']+)',?\s*\)/g)].map((found) => found[1]!),
  )
  expect(texts.length).toBeGreaterThan(50)
  expect(texts.filter((text) => !translationTable[text] && !CHINESE_ONLY.test(text))).toEqual([])
})

test('a text that two subjects use reads the same for both', () => {
  const subjects = import.meta.glob<Record<string, Translations>>(
    ['./*.ts', '!./index.ts', '!./language.ts', '!./*.test.ts'],
    { eager: true },
  )
  const entries = Object.values(subjects).flatMap(Object.values).flatMap(Object.entries)
  expect(entries.length).toBeGreaterThan(Object.keys(translationTable).length)
  expect(entries.filter(([text, forms]) => String(translationTable[text]) !== String(forms))).toEqual([])
})

test.each([
  ['zh', '首页', '首页'],
  ['zh', '《Pelmo充值协议》', '《Lumiq充值协议》'],
  ['en', '首页', 'Home Page'],
  ['en', '同意 ', 'I agree to '],
  ['ja', '首页', 'ホーム'],
  ['fr', '首页', 'ホーム'],
  ['fr', '一起玩', '一起玩'],
])('in %s %s reads %s', async (language, text, shown) => {
  await loadTranslations(language)
  expect(tr(text)).toBe(shown)
  await loadTranslations('zh')
})
