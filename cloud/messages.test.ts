/*
 * Checks that a person counts as online from the login on the message socket until that socket
 * breaks.
 */
import { expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { startTestCloud } from '../testing/startTestCloud'

test('who is on the line is here, and gone once it breaks', async () => {
  const { origin, user, world, signIn } = await startTestCloud()
  const me = await signIn()
  const isOnline = () => world.people.get(me.id)!.isOnline
  expect(isOnline()).toBe(false)
  const line = new WebSocket(`${origin.replace('http', 'ws')}/messages`)
  await new Promise((open) => line.once('open', open))
  line.send(`{"type":"login","userId":"prod_${me.id}","signature":"${user.accessToken}"}`)
  await expect.poll(isOnline).toBe(true)
  // Cuts the socket without a closing handshake, as a lost connection would.
  line.terminate()
  await expect.poll(isOnline).toBe(false)
})
