/*
 * Seeds a memory store with shared values, whose raw keys end in `null`, and one value that
 * account 1 already owns. Accounts 1 and 2 then sign in, in that order.
 */
import { expect, test } from 'vitest'
import { MemoryBox } from '../platform/KeyValueBox'
import { adoptOldValues } from './adoptOldValues'
import { LocalStore, rawStorage, setStorage } from './LocalStore'

test('what an older version has stored goes to the first account that signs in, but not the leave to spend', () => {
  setStorage(new MemoryBox())
  rawStorage().put('did_first_paynull', true)
  rawStorage().put('notification_tips_closed_atnull', 1_700_000_000_000)
  rawStorage().put('Fertilizer_auto_purchasenull', true)
  // Account 1 has its own `false`, so the shared `true` must not replace it.
  LocalStore.put('show_bag_red_dot', false, { suffix: '_1' })
  rawStorage().put('show_bag_red_dotnull', true)
  for (const id of [1, 2]) adoptOldValues(id)
  const valuesOf = (id: number) =>
    (['did_first_pay', 'notification_tips_closed_at', 'show_bag_red_dot', 'Fertilizer_auto_purchase'] as const).map(
      (key) => LocalStore.get(key, { suffix: `_${id}` }),
    )
  expect([valuesOf(1), valuesOf(2)]).toEqual([
    [true, 1_700_000_000_000, false, null],
    [null, null, null, null],
  ])
  // What remains are account 1's three own values; the shared copies are gone.
  expect(rawStorage().keys()).toHaveLength(3)
})
