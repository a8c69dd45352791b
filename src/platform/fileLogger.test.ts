/*
 * Checks the clean-up that BrowserFileLogger does before its first write, on files aged by moving
 * the clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { BrowserFileLogger } from './fileLogger'

const options = { files: new MemoryFiles(), directory: '/log', findKey: async () => '09'.repeat(32), header: '' }

afterEach(() => void vi.useRealTimers())

test('old files go, and so do the oldest of too many', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 0, 4, 12) })
  const { files } = options
  const now = Date.now()
  for (const [name, ageHours, megabytes] of [
    ['too old', 49, 0],
    ['too much', 20, 8],
    ['yesterday', 15, 4],
  ] as const) {
    vi.setSystemTime(now - ageHours * 3_600_000)
    await files.write(`/log/${name}`, new Uint8Array(megabytes << 20))
  }
  vi.setSystemTime(now)
  const logger = new BrowserFileLogger(options)
  logger.write(0, 'a line')
  await logger.flush()
  // Old files may take 8 MB together: `yesterday` is newer and takes 4, so the 8 of `too much` no
  // longer fit. `too old` is past the 48 hours.
  expect(await files.list('/log')).toEqual(['/log/yesterday', '/log/2025_01_04.sealed'])
})
