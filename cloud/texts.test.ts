import { expect, test } from 'vitest'
import { commonHeaders } from '../src/net/sign'
import { startTestCloud } from '../testing/startTestCloud'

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
