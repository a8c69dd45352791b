/*
 * Checks that texts reach each reader in their own language, both through marks that are replaced
 * in finished JSON and through the headers of a request. It also covers words that people put
 * between marks themselves, and the number and width of the suggested texts.
 */
import { expect, test, vi } from 'vitest'
import { RandomTextScene } from '../src/models/randomText'
import { textDisplayLength } from '../src/models/textDisplayLength'
import { commonHeaders } from '../src/net/sign'
import { startTestCloud } from '../testing/startTestCloud'
import { suggestionsFor } from './people/suggestions'
import { translateMarked, trForAll, trIn } from './texts'

test('what several people hear reads in the language of each, however deep it stands', () => {
  // The inner JSON is a string within the outer one, so its quotation marks are escaped there. The
  // marks pass through both rounds unchanged and can still be found.
  const message = JSON.stringify({ data: JSON.stringify({ name: trForAll('玫瑰'), from: '玫瑰' }) })
  const nameIn = (language: string) => JSON.parse(JSON.parse(translateMarked(message, language)).data)
  expect(['zh', 'en', 'ja'].map((language) => nameIn(language).name)).toEqual(['玫瑰', 'Rose', 'バラ'])
  expect(nameIn('en').from).toBe('玫瑰')
})

test.each(['constructor', '__proto__', '玫瑰', ''])('%j between marks that a person wrote breaks no answer', (word) => {
  // The lone mark must not pair with the first mark of the next text: the quotation mark between
  // them prevents it.
  const answer = JSON.stringify([`\uE000${word}\uE000`, '\uE000', trForAll('玫瑰')])
  expect(JSON.parse(translateMarked(answer, 'en'))[2]).toBe('Rose')
})

test('people who ask at once are each refused in their language', async () => {
  const { site } = await startTestCloud()
  const refusalIn = async (language: string) => {
    const headers = { ...commonHeaders(), Language: language }
    const answer = await site.request('/api/v1/user/send_sms', { method: 'POST', headers, body: '{}' })
    return (await answer.json()).msg
  }
  // The four requests overlap, so a language kept in a shared variable would mix them up. French
  // has no forms here and falls back to Chinese.
  expect(await Promise.all(['en', 'zh', 'ja', 'fr'].map(refusalIn))).toEqual([
    'That’s not a valid phone number',
    '手机号格式错误',
    '電話番号の形式が正しくありません',
    '手机号格式错误',
  ])
})

test('a failure of the cloud itself reads in the language of who asked', async () => {
  const { site, world } = await startTestCloud()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Makes the request fail with an error that is no refusal, which leads to status 500 and a
  // `message` instead of a `msg`.
  vi.spyOn(world, 'step').mockImplementation(() => {
    throw new Error('no place left')
  })
  const headers = { ...commonHeaders(), Language: 'en' }
  const answer = await site.request('/api/v1/user/send_sms', { method: 'POST', headers, body: '{}' })
  expect([answer.status, (await answer.json()).message]).toEqual([500, 'Something went wrong on our side'])
})

test('who asks for an idea has ten of each kind to draw from, and a room’s or a person’s name fits its field', () => {
  const kinds = [
    [RandomTextScene.nickname, 1, 0, 20],
    [RandomTextScene.nickname, 2, 0, 20],
    [RandomTextScene.roomTitle, 0, 0, 20],
    [RandomTextScene.balloon, 0, 0, Infinity],
    [RandomTextScene.relation, 0, 1, 200],
    [RandomTextScene.relation, 0, 2, 200],
  ] as const
  for (const [scene, gender, type, longest] of kinds) {
    const texts = suggestionsFor(scene, gender, type)
    // The set drops duplicates, so ten different texts are needed.
    expect(new Set(texts).size).toBeGreaterThanOrEqual(10)
    const spoken = ['zh', 'en', 'ja'].flatMap((language) => texts.map((text) => trIn(language, text)))
    // Compares with an empty list, so a failure shows the texts that are too wide.
    expect(spoken.filter((text) => textDisplayLength(text) > longest)).toEqual([])
  }
})
