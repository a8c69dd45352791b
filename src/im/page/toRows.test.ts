/*
 * Moves a fake clock over New Year and checks that `toRows` renews a label.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { ImMessage } from '../../models/im'
import { toRows } from './toRows'

test('in the new year an old message tells its year, though the chat has stayed open', () => {
  onTestFinished(() => void vi.useRealTimers())
  vi.useFakeTimers({ now: new Date('2026-12-31T23:59') })
  const messages = [ImMessage.of({ id: 'a', time: new Date('2026-12-20T10:00').getTime() })]
  // At eleven days old, the message is past the seven days after which its label is kept.
  const before = toRows(messages)
  expect(before[0]?.label).toBe('12-20 10:00')
  vi.setSystemTime(new Date('2027-01-01T00:01'))
  expect(toRows(messages, before)[0]?.label).toBe('2026-12-20 10:00')
})
