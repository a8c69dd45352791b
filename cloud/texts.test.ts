import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { commonHeaders } from '../src/net/sign'
import { startTestCloud } from '../testing/startTestCloud'
import { forAll, sayIn, translated } from './texts'

test('what several people hear reads in the language of each, however deep it stands', () => {
  const message = JSON.stringify({ data: JSON.stringify({ name: forAll('玫瑰'), from: '玫瑰' }) })
  const nameIn = (language: string) => JSON.parse(JSON.parse(translated(message, language)).data)
  expect(['zh', 'en', 'ja'].map((language) => nameIn(language).name)).toEqual(['玫瑰', 'Rose', 'バラ'])
  expect(nameIn('en').from).toBe('玫瑰')
})

test('people who ask at once are each refused in their language', async () => {
  const { site } = await startTestCloud()
  const refusalIn = async (language: string) => {
    const headers = { ...commonHeaders(), Language: language }
    const answer = await site.request('/api/v1/user/send_sms', { method: 'POST', headers, body: '{}' })
    return (await answer.json()).msg
  }
  expect(await Promise.all(['en', 'zh', 'ja', 'fr'].map(refusalIn))).toEqual([
    'That is not a valid phone number',
    '手机号格式错误',
    '電話番号の形式が正しくありません',
    '手机号格式错误',
  ])
})

test('what the cloud itself says, and why it refuses, reads in the language of each', () => {
  const files = readdirSync('cloud', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'))
  const code = files.map((file) => readFileSync(`cloud/${file}`, 'utf8'))
  const texts = code.flatMap((text) =>
    [...text.matchAll(/\b(?:refuse|Refused|forAll|say)\(\s*'([^']+)'/g)].map(([, words]) => words!),
  )
  expect(texts.length).toBeGreaterThan(50)
  expect(texts.filter((words) => sayIn('en', words) === words)).toEqual([])
})
