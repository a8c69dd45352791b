/*
 * Runs outboxes against a local test cloud and watches both ends: the names of the events that
 * arrived, and the number of files still kept. Outboxes opened within one test share the files and
 * the name, so opening another one acts as a restart or a second tab. Writing and sending go on in
 * the background, hence the polling.
 */
import { expect, test } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { startTestCloud } from '../../testing/startTestCloud'
import { Outbox } from './Outbox'

async function start() {
  const { origin, reports, site } = await startTestCloud()
  const files = new MemoryFiles()
  const open = (receiver = `${origin}/outside/analytics`) => new Outbox({ files, name: 'test', receiver })
  const arrived = () => reports.events.map(({ name }) => name)
  const kept = async () => (await files.list('/documents/outbox')).length
  return { open, arrived, kept, site, origin }
}

const NOWHERE = 'http://localhost:1/'

test('what found no network arrives after a restart, in its order and once', async () => {
  const { open, arrived, kept } = await start()
  const offline = open(NOWHERE)
  for (const name of ['one', 'two', 'three']) offline.add({ name })
  await expect.poll(kept).toBe(3)
  // Two tabs find it at the same time.
  for (let tab = 0; tab < 2; tab++) open()
  // If both tabs read the files before either deletes them, the same ids are sent twice, and each
  // name stays single only when the receiver drops repeats.
  await expect.poll(kept).toBe(0)
  expect(arrived()).toEqual(['one', 'two', 'three'])
})

test('a receiver that is down gets it with the next record, one that cannot read it is left in peace', async () => {
  const { open, arrived, kept, site, origin } = await start()
  let status = 503
  const asked: unknown[] = []
  site.post('/moody', async (c) => {
    asked.push((await c.req.json()).map(({ name }: { name: string }) => name))
    return new Response(null, { status })
  })
  const outbox = open(`${origin}/moody`)
  outbox.add({ name: 'one' })
  await expect.poll(() => asked.length).toBe(1)
  // The first answer was still 503: the handler returns in the same step in which it notes the
  // request.
  status = 400
  outbox.add({ name: 'two' })
  await expect.poll(kept).toBe(0)
  // The refused 'one' went back to the front and shares the next batch. 400 is below 500 and not
  // 429, so both are then forgotten.
  expect(asked).toEqual([['one'], ['one', 'two']])
  expect(arrived()).toEqual([])
})

test('what waits has its limit: the oldest goes', async () => {
  const { open, kept } = await start()
  const offline = open(NOWHERE)
  for (let count = 0; count < 8; count++) offline.add({ text: 'x'.repeat(200_000) })
  // Five records are slightly over 1,000,000 characters and fit into 1 << 20 = 1,048,576. A sixth
  // makes 1,200,000, so the last three adds each drop the oldest.
  await expect.poll(kept).toBe(5)
})
