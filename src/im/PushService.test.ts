/*
 * Runs `PushService` against a fake door and a real `ImMessageHub`. A message dispatched to the
 * hub ends up in `shown` if the service lets it through, and `tap` hands a notice's `ext` back to
 * the service. `start` must provide the hub and the user store before `register`, because the
 * service looks the hub up there.
 */
import { expect, onTestFinished, test } from 'vitest'
import { LocalStore, setStorage } from '../core/LocalStore'
import { reactive } from '../core/reactive'
import { remoteFlags } from '../core/remoteFlags'
import { find, provide } from '../core/services'
import { provideUserStore } from '../core/UserStore'
import { ImConversation, ImMessage, ServiceAccount } from '../models/im'
import { MemoryBox } from '../platform/KeyValueBox'
import type { PushNotice } from '../platform/push'
import { ImMessageHub } from './ImMessageHub'
import { PushService } from './PushService'

/** Notifications as a phone shows them, and the app's service behind them. */
function start() {
  const shown = new Map<string, PushNotice>()
  const taps: ((ext: string) => void)[] = []
  const door = {
    register(onTap: (ext: string) => void) {
      taps.push(onTap)
      return () => {}
    },
    // Keyed by name, and the name holds the sender, so a second notice from one person replaces
    // the first.
    show: async (notice: PushNotice) => void shown.set(notice.name, notice),
    withdraw: async (name: string) => void shown.delete(name),
    async unregister() {},
  }
  setStorage(new MemoryBox())
  const hub = new ImMessageHub()
  provide('ImMessageHub', hub)
  provideUserStore()
  onTestFinished(new PushService(door).register())
  return { shown, hub, tap: (ext: string) => taps.forEach((onTap) => void onTap(ext)) }
}
const message = ImMessage.of({ id: 'a', sender: 5001, nickname: '小梅', data: '在吗' })

test('behind the child lock nobody reads who writes, or what', () => {
  const { shown, hub } = start()
  remoteFlags.in_china_mainland.value = true
  LocalStore.put('teen_mode_accounts', [find('UserStore').userId])
  hub.dispatchMessage(message)
  expect(shown.size).toBe(0)
  LocalStore.put('teen_mode_accounts', [])
  hub.dispatchMessage(message)
  // No wait is needed: `notify` awaits nothing before `door.show`, and the fake fills the map
  // within that call.
  expect(shown.size).toBe(1)
})

test('a notice names who writes, and a tap opens the chat, but not from a room; what was taken back or read is no longer told', async () => {
  const { shown, hub, tap } = start()
  const opened: string[] = []
  provide('JumpManager', { handleLink: (link: string) => opened.push(link) } as never)

  hub.dispatchMessage(message)
  hub.dispatchMessage(message.with({ sender: ServiceAccount.interactions }))
  hub.dispatchMessage(message.with({ sender: 5002, groupId: 'room' }))
  hub.dispatchMessage(message.with({ sender: ServiceAccount.customerService, nickname: '官方客服' }))
  expect([...shown.values()]).toMatchObject([{ title: '小梅', body: '在吗' }, { title: '官方客服' }])

  for (const { ext } of shown.values()) tap(ext)
  // `linkIn` catches the parse error and gives an empty link, so nothing is added to `opened`.
  tap('no JSON')
  const links = ['pelmo://chatDetails?userId=5001', 'pelmo://customerService?userId=100']
  expect(opened).toEqual(links)
  // An empty object is enough: the tap handler only checks that `room` holds something.
  provide('RoomManager', { room: reactive({}) } as never)
  for (const { ext } of shown.values()) tap(ext)
  expect(opened).toEqual(links)
  // With `false` the hub calls `onMessageModified`; the `revoker` then makes the service withdraw
  // `c2c_5001`, while `c2c_100` stays.
  hub.dispatchMessage(message.with({ revoker: 5001, data: '' }), false)
  expect([...shown.keys()]).toEqual(['c2c_100'])
  hub.events.onConversations([ImConversation.of({ peer: 100 })])
  expect(shown.size).toBe(0)
})
