/*
 * Checks that callers of LookupTable share one fetch, and that the table still arrives after a new
 * login or a lost network. The first test counts calls of a fake fetch, the others use a test
 * cloud that can hold an answer back or lose the network.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { effect } from '../core/reactive'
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
  // The answer is held until both logins have asked, so their calls overlap.
  const release = hold('/api/v1/user/conf')
  const before = table.load()
  user.clearSession()
  await signIn()
  const now = table.load()
  release()
  expect([await before, (await now) !== null]).toEqual([null, true])
})

test('a view that was drawn without a network gets the table once there is one', async () => {
  const { lose } = await startTestCloud()
  const table = new LookupTable(() => AppRequest.get('/api/v1/config/levels'))
  const restore = lose()
  let shown: unknown = null
  const stop = effect(() => {
    shown = table.value
  })
  onTestFinished(stop)
  // Eight failures are more than the five after which the table gives up, so the view depends on
  // the network's return.
  for (let draw = 0; draw < 8; draw++) expect(await table.load()).toBeNull()
  restore()
  await expect.poll(() => shown).not.toBeNull()
})
