import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { reactive } from '../core/reactive'
import { ImCode } from '../models/im'
import { ImConversationService } from './ImConversationService'
import type { ImManager } from './ImManager'

test.each([
  ['without a network', false, ImCode.noAnswer, 'Lumiq 你好像没网了～'],
  ['on a slow connection', true, ImCode.noAnswer, '请求超时'],
  ['over a broken service', true, 9999, '请求错误'],
])('what fails %s says why', async (_, isConnected, code, words) => {
  await startTestCloud()
  const manager = { isConnected: reactive(isConnected), ask: async () => ({ code, desc: 'socket', data: null }) }
  const service = new ImConversationService(manager as unknown as ImManager)
  expect((await service.pinConversation(5, true)).errorMessage).toBe(words)
  service.dispose()
})
