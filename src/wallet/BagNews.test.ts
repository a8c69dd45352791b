/*
 * Checks `BagNews` from the message to the stored flag: notices go in through the hub, and
 * `isThere` is read as a page would read it. `start` has to put the memory box in place first,
 * since the flag is stored there.
 */
import { expect, test } from 'vitest'
import { useBox } from '../core/LocalStore'
import { provideUserStore } from '../core/UserStore'
import { ImMessageHub } from '../im/ImMessageHub'
import { ElementType, ImMessage, ServiceAccount } from '../models/im'
import { writeJson } from '../models/json'
import { UserTokenModel } from '../models/session'
import { MemoryBox } from '../platform/KeyValueBox'
import { BagNews } from './BagNews'

function start() {
  useBox(new MemoryBox())
  const user = provideUserStore()
  const hub = new ImMessageHub()
  const tell = (cmd: string, data: unknown) =>
    hub.dispatchMessage(
      ImMessage.of({
        sender: ServiceAccount.system,
        elementType: ElementType.custom,
        data: writeJson({ cmd, data }),
      }),
    )
  return { hub, user, tell, news: new BagNews(hub) }
}

test('a new dress shows until the bag is opened, also after a restart', () => {
  const { hub, tell, news } = start()
  tell('system_notice', { extra: { business_type: 3 } })
  // One instance heard the notice, the other is created afterwards and can know of it from the box
  // alone. The same pair is compared once the bag was opened, so the false must have been stored
  // too.
  expect([news.isThere.value, new BagNews(hub).isThere.value]).toEqual([true, true])
  news.onBagOpened()
  expect([news.isThere.value, new BagNews(hub).isThere.value]).toEqual([false, false])
})

test('whoever signs in next on this device has a backpack of their own', () => {
  const { user, tell, news } = start()
  const signIn = (userId: number) => user.restore(UserTokenModel.of({ userId }))
  signIn(7)
  tell('system_notice', { extra: { business_type: 3 } })
  // Nothing is sent between these sign-ins. The answers true for 7, false for 8 and true for 7
  // again therefore come from the account in the key, not from a flag that was reset.
  signIn(8)
  expect(news.isThere.value).toBe(false)
  signIn(7)
  expect(news.isThere.value).toBe(true)
  user.clearSession()
})

// Malformed data must end as quietly as a notice about something else: `extra` as a string has no
// `business_type`, and null has no `extra`.
test.each([
  ['other business', 'system_notice', { extra: { business_type: 2 } }],
  ['no details', 'system_notice', { extra: 'new' }],
  ['no data', 'system_notice', null],
  ['another command', 'family_notice', { extra: { business_type: 3 } }],
])('%s is no news', (_, cmd, data) => {
  const { tell, news } = start()
  tell(cmd, data)
  expect(news.isThere.value).toBe(false)
})
