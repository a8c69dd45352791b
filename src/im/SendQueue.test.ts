/*
 * Checks in which order `SendQueue` posts messages to one person, using fake transports that
 * record each post in `sent`. The first test switches the connection and delays one write to the
 * disk; the others hold back photo uploads until the test ends them, reports silence or withdraws
 * the message.
 */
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
      // The number starts at 1, since the queue hides a message that arrives with number 0.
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
  // A try that began before this call and fails after it is not lost: `deliver` sees that
  // `chances` has changed and queues the message again itself.
  queue.sendUnanswered() // while the second is still being noted as failed
  slowDisk.complete()
  await second
  // `second` settles with its first answer, which may be a failure. If 二 is queued again, sorting
  // by `number` still puts it before 三.
  await write('三')
  expect(sent).toEqual(['一', '二', '三'])
})

/** A queue whose photos arrive in the store once the test lets them. */
async function startWithPhotos() {
  await (await startTestCloud()).signIn()
  const sent: string[] = []
  const uploads: { onSilence: () => void; end: () => void }[] = []
  const queue = new SendQueue({
    connect: async () => true,
    upload: (message, onSilence, signal) =>
      new Promise((go) => {
        const end = () => go(ApiResponse.success(message))
        if (message.data === '照片') uploads.push({ onSilence, end })
        else end()
        // Ending the upload resolves the promise instead of leaving it open; otherwise `withdraw`
        // would wait for ever.
        signal.addEventListener('abort', () => go(new ApiResponse({ status: 'cancelled' })))
      }),
    async post(message) {
      sent.push(message.data)
      return ApiResponse.success(message.with({ status: null, number: sent.length }))
    },
    keep: async (message) => message,
  })
  const write = (data: string) => queue.send(writeMessage(5001, { data }), async (message: ImMessage) => message)
  return { queue, write, sent, uploads }
}

test('words wait for the photo before them, but not while only its store is silent', async () => {
  const { write, sent, uploads } = await startWithPhotos()
  const first = [write('照片'), write('看，海')]
  await expect.poll(() => uploads.length).toBe(1)
  uploads[0]!.end()
  await Promise.all(first)
  const [photo, words] = [write('照片'), write('你在吗')]
  await expect.poll(() => uploads.length).toBe(2)
  // This lets the queue go on while the photo's upload is still open, so 你在吗 is posted third and
  // the photo fourth.
  uploads[1]!.onSilence()
  await words
  uploads[1]!.end()
  await photo
  expect(sent).toEqual(['照片', '看，海', '你在吗', '照片'])
})

test('what is deleted before it has gone out never does, and nobody waits for its photo', async () => {
  const { queue, write, sent, uploads } = await startWithPhotos()
  void write('照片')
  void write('看，海')
  const last = write('你在吗')
  await expect.poll(() => uploads.length).toBe(1)
  const [photo, words] = queue.to(5001)
  await queue.withdraw(words!.id)
  // The photo has already left the queue, so `withdraw` can only abort its upload and wait until
  // that try has ended.
  await queue.withdraw(photo!.id)
  await last
  expect(sent).toEqual(['你在吗'])
})
