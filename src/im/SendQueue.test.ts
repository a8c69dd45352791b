import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { OneShot } from '../core/OneShot'
import type { ImMessage } from '../models/im'
import { ApiResponse } from '../net/ApiResponse'
import { SendQueue } from './SendQueue'
import { writeMessage } from './writeMessage'

test('what got no answer goes out again once the connection stands, in the order in which it was written', async () => {
  await (await startTestCloud()).signIn()
  const sent: string[] = []
  const slowDisk = new OneShot()
  let isConnected = false
  const queue = new SendQueue({
    connect: async () => isConnected,
    upload: async (message) => ApiResponse.success(message),
    async post(message) {
      sent.push(message.data)
      return ApiResponse.success(message.with({ status: null, number: sent.length }))
    },
    async keep(message) {
      if (message.status === 'failed' && message.data === '二') await slowDisk.done
      return message
    },
  })
  const write = (data: string) => queue.send(writeMessage(5001, { data }), async (message: ImMessage) => message)
  const first = write('一')
  const second = write('二')
  expect((await first)?.isSuccess).toBe(false)
  isConnected = true
  queue.sendUnanswered() // while the second is still being noted as failed
  slowDisk.complete()
  await second
  await write('三')
  expect(sent).toEqual(['一', '二', '三'])
})

test('while only the store is silent, words wait for no further try of a photo', async () => {
  await (await startTestCloud()).signIn()
  const sent: string[] = []
  let tries = 0
  const queue: SendQueue = new SendQueue({
    connect: async () => true,
    async upload(message) {
      if (message.data !== '照片') return ApiResponse.success(message)
      if (++tries > 1) return new Promise(() => {})
      queue.sendUnanswered() // the server has answered something else meanwhile
      return new ApiResponse({ status: 'timeout' })
    },
    async post(message) {
      sent.push(message.data)
      return ApiResponse.success(message.with({ status: null, number: sent.length }))
    },
    keep: async (message) => message,
  })
  const write = (data: string) => queue.send(writeMessage(5001, { data }), async (message: ImMessage) => message)
  await Promise.all([write('照片'), write('看，海')])
  expect([tries, sent]).toEqual([2, ['看，海']])
})
