/*
 * Asks `maybeShowFirstChargeDialog` for one trigger after another and compares its answers: true
 * for a dialog that was shown, false for a trigger that was refused, null where nothing can be
 * offered. The limits are counted in storage by calendar day and week, so the tests move the date;
 * what may happen once in a run is kept in the statistics. Both are made anew before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { UserMotionStatistics } from '../../app/UserMotionStatistics'
import { LocalStore, setStorage } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { provide } from '../../core/services'
import { provideUserStore, type UserStore } from '../../core/UserStore'
import { FirstChargeProduct, PaymentProduct } from '../../models/payment'
import { UserTokenModel } from '../../models/session'
import { MemoryBox } from '../../platform/KeyValueBox'
import { type FirstChargePopupTrigger, maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'
import { importFirstChargeDialog } from './showFirstChargeDialog'

let user: UserStore
let statistics: UserMotionStatistics

// Loaded beforehand, so that the polling in `ask` does not have to wait for the import.
beforeAll(importFirstChargeDialog)

beforeEach(() => {
  // Only `Date` is replaced; timers go on as usual while `ask` waits.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-28T09:00') }) // a Monday
  setStorage(new MemoryBox())
  // Without a signed-in person or an offer the answer would be null before the trigger is even
  // looked at.
  user = provideUserStore()
  user.setToken(UserTokenModel.of({ accessToken: 'x', userId: 5 }))
  user.firstChargeOffer.change(FirstChargeProduct.of({ products: [new PaymentProduct()] }))
  provide('UserMotionStatistics', (statistics = new UserMotionStatistics()))
  return () => {
    statistics.dispose()
    user.clearSession()
    vi.useRealTimers()
  }
})

/** What comes is closed at once. */
async function ask(trigger: FirstChargePopupTrigger) {
  // The answer settles only when the dialog has closed, so awaiting it directly would hang. Each
  // poll closes whatever is open, until the answer is there.
  const answer = maybeShowFirstChargeDialog(trigger)
  let isAnswered = false
  void answer.then(() => (isAnswered = true))
  const close = () => {
    for (const layer of layers.peek()) layer.close()
    return isAnswered
  }
  await expect.poll(close).toBe(true)
  return answer
}

/**
 * Days beyond the 31st run on into January: 6 is Sunday, January 3, and 7 is Monday, January 4.
 */
const inDays = (days: number) => vi.setSystemTime(new Date(2026, 11, 28 + days, 9))

test('it comes twice a day and five times a week, and a new week begins on Monday', async () => {
  const shown = []
  // Two on day 0, two on day 1 and one on day 2 make five. After that the week refuses, on day 2
  // and also on Sunday, though the day's count would allow it. Monday starts with both counts at
  // 0.
  for (const day of [0, 0, 0, 1, 1, 1, 2, 2, 6, 7, 7, 7]) {
    inDays(day)
    shown.push(await ask('appLaunch'))
  }
  expect(shown).toEqual([true, true, false, true, true, false, true, false, false, true, true, false])
})

test('each occasion has its own reason, and the one of a gift comes once in a run', async () => {
  LocalStore.put('message_sent_count', 0)
  expect([await ask('messageSent'), await ask('roomTime'), await ask('giftNoMoney')]).toEqual([false, false, false])
  statistics.shortOfDiamonds.value = true
  // The refusal above has not used up this trigger, as `isDue` looks at the shortage before it
  // marks the trigger as done. The second false comes from that mark, not from the limit: only one
  // dialog has been shown this day.
  expect([await ask('giftNoMoney'), await ask('giftNoMoney')]).toEqual([true, false])
  for (let sent = 0; sent < 20; sent++) statistics.onMessageSent()
  expect(await ask('messageSent')).toBe(true)
})

test('a trigger that met the daily limit does not come back; without an offer nothing shows', async () => {
  statistics.roomSeconds.value = 29
  expect(await ask('roomTime')).toBe(false)
  statistics.roomSeconds.value = 30
  await ask('appLaunch')
  await ask('appLaunch')
  // The room time is enough now, so the trigger is marked as done, and only then do the two
  // dialogs of the day refuse it.
  expect(await ask('roomTime')).toBe(false)
  inDays(1)
  // The day's count is back at 0, but the mark remains.
  expect(await ask('roomTime')).toBe(false)
  user.firstChargeOffer.change(null)
  expect(await ask('appLaunch')).toBeNull()
})
