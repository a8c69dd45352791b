import { expect, onTestFinished, test } from 'vitest'
import { reactive } from '../core/reactive'
import { provide } from '../core/services'
import { provideUserStore } from '../core/UserStore'
import { ImConversation, ImMessage, ServiceAccount } from '../models/im'
import type { Notice } from '../platform/push'
import { ImMessageHub } from './ImMessageHub'
import { PushService } from './PushService'

test('a notice names who writes, and a tap opens the chat, but not from a room; what was taken back or read is no longer told', async () => {
  const shown = new Map<string, Notice>()
  let tap = (_ext: string) => {}
  const door = {
    register(onTap: typeof tap) {
      tap = onTap
      return () => {}
    },
    show: async (notice: Notice) => void shown.set(notice.name, notice),
    withdraw: async (name: string) => void shown.delete(name),
    async unregister() {},
  }
  const hub = new ImMessageHub()
  provide('ImMessageHub', hub)
  provideUserStore()
  const opened: string[] = []
  provide('JumpManager', { handleLink: (link: string) => opened.push(link) } as never)
  onTestFinished(new PushService(door).register())

  const message = ImMessage.of({ id: 'a', sender: 5001, nickname: '小梅', data: '在吗' })
  hub.dispatchMessage(message)
  hub.dispatchMessage(message.with({ sender: ServiceAccount.interactions }))
  hub.dispatchMessage(message.with({ sender: 5002, groupId: 'room' }))
  hub.dispatchMessage(message.with({ sender: ServiceAccount.customerService, nickname: '官方客服' }))
  expect([...shown.values()]).toMatchObject([{ title: '小梅', body: '在吗' }, { title: '官方客服' }])

  for (const { ext } of shown.values()) tap(ext)
  tap('no JSON')
  const links = ['pelmo://chatDetails?userId=5001', 'pelmo://customerService?userId=100']
  expect(opened).toEqual(links)
  provide('RoomManager', { room: reactive({}) } as never)
  for (const { ext } of shown.values()) tap(ext)
  expect(opened).toEqual(links)
  hub.dispatchMessage(message.with({ revoker: 5001, data: '' }), false)
  expect([...shown.keys()]).toEqual(['c2c_100'])
  hub.events.onConversations([ImConversation.of({ peer: 100 })])
  expect(shown.size).toBe(0)
})
