import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { refreshSelfInfo } from '../account/ownUser'
import { reactive } from '../core/reactive'
import { ImCode, type ImMessage } from '../models/im'
import { readJson } from '../models/json'
import { ImConversationService } from './ImConversationService'
import type { ImManager } from './ImManager'
import { writeMessage } from './writeMessage'

// noAnswer reads as a missing network or as a timeout, depending on isConnected alone. 9999 gets
// the general text.
test.each([
  ['without a network', false, ImCode.noAnswer, 'Lumiq 你好像没网了～'],
  ['on a slow connection', true, ImCode.noAnswer, '请求超时'],
  ['over a broken service', true, 9999, '请求错误'],
])('what fails %s says why', async (_, isConnected, code, words) => {
  await startTestCloud()
  // Answers without looking at the question. The desc 'socket' is for the log and must not show up
  // in the words.
  const manager = { isConnected: reactive(isConnected), ask: async () => ({ code, desc: 'socket', data: null }) }
  const service = new ImConversationService(manager as unknown as ImManager)
  expect((await service.pinConversation(5, true)).errorMessage).toBe(words)
  service.dispose()
})

test('a message brings what wakes the phone of its receiver, and leads from there into the chat with its writer', async () => {
  const { signIn } = await startTestCloud()
  const me = await signIn()
  await refreshSelfInfo()
  const send = vi.fn(async (data: ImMessage, _push: Record<string, string>) => ({ code: ImCode.done, desc: '', data }))
  const manager = {
    isConnected: reactive(true),
    waitUntilConnected: async () => true,
    read: async (none: unknown) => none,
    // The connection can do nothing but send, and read gives back its fallback, so nothing is
    // stored here.
    ask: (question: (connection: object) => unknown) => question({ send }),
  }
  const service = new ImConversationService(manager as unknown as ImManager)
  expect((await service.sendMessage(writeMessage(5, { data: '在吗' })))?.isSuccess).toBe(true)
  const push = send.mock.lastCall![1]
  // The two ids differ on purpose: the conversation is named after receiver 5, while the link
  // carries the writer, whose chat the receiver is to open.
  expect(readJson(push.offline_push_config_ext!)).toEqual({
    conversationID: 'c2c_5',
    link: `pelmo://chatDetails?userId=${me.id}`,
  })
  service.dispose()
})
