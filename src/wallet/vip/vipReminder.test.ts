/*
 * Checks which reminder is due at a given distance from the end of a membership, and that none is
 * prepared before the message service connects. The first two tests pass `now` explicitly and
 * start with an empty store, since shown reminders are remembered there. The last one goes through
 * sign-in and `prepare`.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../../account/ownUser'
import { LocalStore, setStorage } from '../../core/LocalStore'
import { find } from '../../core/services'
import { untilTrue } from '../../core/untilTrue'
import { MemoryBox } from '../../platform/KeyValueBox'
import { computeVipNotice, vipReminder } from './vipReminder'

const DAY_MS = 24 * 3600_000
const END = 1_800_000_000_000

test('a membership that ends is told of twice before and three times after, once each', () => {
  setStorage(new MemoryBox())
  // Days are rounded down: -3.5 counts as 3 and gives the first notice, -0.5 as 0 and gives the
  // second. Once stored keys silence -3.2, -0.2, 1.2 and 9, and day 0 is too early for the first
  // notice after the end.
  const seen = [-5, -3.5, -3.2, -0.5, -0.2, 0, 0.5, 1.1, 1.2, 3, 8, 9].filter((days) => {
    const notice = computeVipNotice(END, END + days * DAY_MS)
    for (const key of notice?.keys ?? []) LocalStore.put(key, true)
    return notice
  })
  expect(seen).toEqual([-3.5, -0.5, 1.1, 3, 8])
})

test('who comes back late hears the last word alone, and a renewed membership begins anew', () => {
  setStorage(new MemoryBox())
  // Computing marks nothing as shown, so the same call in the next line still returns all three
  // keys.
  expect(computeVipNotice(END, END + 8 * DAY_MS)?.keys).toHaveLength(3)
  for (const key of computeVipNotice(END, END + 8 * DAY_MS)!.keys) LocalStore.put(key, true)
  expect(computeVipNotice(END, END + 9 * DAY_MS)).toBeNull()
  const renewed = END + 30 * DAY_MS
  expect(computeVipNotice(renewed, renewed - DAY_MS)?.scene).toBe('会员临期')
})

test('nobody is reminded by a clock that may be wrong', async () => {
  const { signIn, user } = await startTestCloud()
  const me = await signIn({ vipUntil: Date.now() + 2 * DAY_MS })
  await refreshSelfInfo()
  // Just the timers are faked, so dates stay real. Advancing 5000 ms passes the 3000 ms that
  // `prepare` waits for a connection.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const early = vipReminder.prepare()
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect(await early).toBeNull()
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  await untilTrue(find('ImManager').isConnected)
  expect(await vipReminder.prepare()).not.toBeNull()
})
