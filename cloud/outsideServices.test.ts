/*
 * Sends lists of crash reports that are mixed, repeated or huge, and checks both the answer and
 * what is kept.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../testing/startTestCloud'

test('whoever sends reports, and whatever they weigh, gets an answer, and the newest are kept', async () => {
  const { site, reports } = await startTestCloud()
  const send = async (records: unknown) =>
    (await site.request('/outside/crashes', { method: 'POST', body: JSON.stringify(records) })).status
  const named = (from: number, count: number) => Array.from({ length: count }, (_, at) => ({ id: from + at }))
  expect(await send([...named(0, 5), null, 5])).toBe(204)
  expect(await send(named(0, 6))).toBe(204)
  expect(reports.crashes).toEqual(named(0, 6))
  expect(await send(Array(500_000).fill(5))).toBe(204)
  expect(await send(named(10, 300_000))).toBe(204)
  // The last list ends at id 300,009, so its newest 1000 begin at 299,010.
  expect(reports.crashes).toEqual(named(299_010, 1000))

  for (let id = 1; id <= 10; id++) expect(await send([{ id, steps: 'x'.repeat(4_000_000) }])).toBe(204)
  // Four records of about 4,000,000 characters fit into 16,777,216, a fifth does not.
  expect(reports.crashes.map(({ id }) => id)).toEqual([7, 8, 9, 10])
})
