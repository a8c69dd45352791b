/*
 * Runs `reviveSocket` against a slow service twice, before and after the socket connects, and
 * expects the first connection to survive both.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { speedUpTime } from '../../testing/speedUpTime'
import { startSlowService } from '../../testing/startSlowService'
import { openSocket, reviveSocket } from './openSocket'

test('a slow connection is no dead one: neither while it opens nor later is it given up', async () => {
  const url = await startSlowService(2000)
  speedUpTime()
  const socket = openSocket(url, {})
  onTestFinished(() => void socket.disconnect())
  const onTry = vi.fn()
  socket.io.on('open', onTry)
  const onCut = vi.fn()
  socket.on('disconnect', onCut)
  await expect.poll(() => onTry.mock.calls.length).toBe(1)
  // The manager's `open` comes before the socket's `connect`, so this waits for the try under way.
  await reviveSocket(socket) // something else was answered again
  expect(socket.connected).toBe(true)
  // Now connected, it takes the other path: `alive` must be acknowledged in time.
  await reviveSocket(socket)
  expect([onTry.mock.calls.length, onCut.mock.calls]).toEqual([1, []])
})
