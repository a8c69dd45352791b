import { expect, test } from 'vitest'
import { ApiResponse } from './ApiResponse'
import { LookupTable } from './LookupTable'

test('whoever asks while the table is on its way gets it, and it is fetched once', async () => {
  let fetched = 0
  const table = new LookupTable(async () => ApiResponse.success(`table ${++fetched}`))
  expect(await Promise.all([table.load(), table.load()])).toEqual(['table 1', 'table 1'])
  expect(await table.load()).toBe('table 1')
})
