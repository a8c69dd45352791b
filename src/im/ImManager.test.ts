import { expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { startTestCloud } from '../../testing/startTestCloud'
import { BrowserMessageService } from '../platform/messages'
import { ImManager } from './ImManager'

test('who starts without a network is signed in, and sees who is online, once there is one', async () => {
  const { origin, signIn, user } = await startTestCloud()
  const me = await signIn()
  let address = 'ws://localhost:1'
  class Line extends WebSocket {
    constructor() {
      super(address)
      this.on('error', () => {}) // the browser only closes it
    }
  }
  vi.stubGlobal('WebSocket', Line)
  const im = new ImManager(new BrowserMessageService(''))
  onTestFinished(() => {
    im.logout()
    vi.unstubAllGlobals()
  })
  expect(await im.login(String(me.id), user.accessToken!)).toBe(false)
  address = `${origin.replace('http', 'ws')}/messages`
  await expect.poll(() => im.isLoggedIn.value, { timeout: 15_000 }).toBe(true)
  expect(await im.getUserStatus([me.id])).toEqual(new Map([[me.id, true]]))
})
