/*
 * Sends custom messages through an `ImMessageHub` and checks when the dot goes on and off. `start`
 * puts an empty memory box in place before it creates the user store, the hub and the dot, and a
 * test then speaks through `tell` and reads `isShown`.
 */
import { expect, test } from 'vitest'
import { setStorage } from '../core/LocalStore'
import { provideUserStore } from '../core/UserStore'
import { ImMessageHub } from '../im/ImMessageHub'
import { ElementType, ImMessage, ServiceAccount } from '../models/im'
import { writeJson } from '../models/json'
import { UserTokenModel } from '../models/session'
import { MemoryBox } from '../platform/KeyValueBox'
import { BackpackRedDot } from './BackpackRedDot'

function start() {
  setStorage(new MemoryBox())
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
  return { hub, user, tell, dot: new BackpackRedDot(hub) }
}

test('a new dress shows until the bag is opened, also after a restart', () => {
  const { hub, tell, dot } = start()
  tell('system_notice', { extra: { business_type: 3 } })
  // The second instance is created after the message was sent, so its true has to come from
  // storage. That is what a restart amounts to here.
  expect([dot.isShown.value, new BackpackRedDot(hub).isShown.value]).toEqual([true, true])
  dot.onBagOpened()
  expect([dot.isShown.value, new BackpackRedDot(hub).isShown.value]).toEqual([false, false])
})

test('whoever signs in next on this device has a backpack of their own', () => {
  const { user, tell, dot } = start()
  const signIn = (userId: number) => user.restore(UserTokenModel.of({ userId }))
  signIn(7)
  tell('system_notice', { extra: { business_type: 3 } })
  // The flag stored for 7 must not show for 8, and the change of account must not erase it: 7 sees
  // it again below without another message.
  signIn(8)
  expect(dot.isShown.value).toBe(false)
  signIn(7)
  expect(dot.isShown.value).toBe(true)
  user.clearSession()
})

// Every row spoils one condition: the number 2 instead of 3, an `extra` that is a string, data
// that is null, or a command that the dot does not register for.
test.each([
  ['other business', 'system_notice', { extra: { business_type: 2 } }],
  ['no details', 'system_notice', { extra: 'new' }],
  ['no data', 'system_notice', null],
  ['another command', 'family_notice', { extra: { business_type: 3 } }],
])('%s shows no dot', (_, cmd, data) => {
  const { tell, dot } = start()
  tell(cmd, data)
  expect(dot.isShown.value).toBe(false)
})
