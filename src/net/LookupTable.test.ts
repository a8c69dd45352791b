import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'
import { LookupTable } from './LookupTable'

test('whoever asks while the table is on its way gets it, and it is fetched once', async () => {
  let fetched = 0
  const table = new LookupTable(async () => ApiResponse.success(`table ${++fetched}`))
  expect(await Promise.all([table.load(), table.load()])).toEqual(['table 1', 'table 1'])
  expect(await table.load()).toBe('table 1')
})

test('who signs in while the last login still waits for it gets it', async () => {
  const { signIn, user, hold } = await startTestCloud()
  await signIn()
  const table = new LookupTable(() => AppRequest.get('/api/v1/user/conf'))
  const release = hold('/api/v1/user/conf')
  const before = table.load()
  user.clearSession()
  await signIn()
  const now = table.load()
  release()
  expect([await before, (await now) !== null]).toEqual([null, true])
})
