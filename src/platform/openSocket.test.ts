import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Server } from 'socket.io'
import { expect, onTestFinished, test, vi } from 'vitest'
import { speedUpTime } from '../../testing/speedUpTime'
import { openSocket, reviveSocket } from './openSocket'

/** A service over a slow connection: each of its answers takes so long. */
async function startSlowService(answerMs: number) {
  const site = createServer()
  const service = new Server(site, { path: '/messages' })
  const slowly = (run: () => void) => void setTimeout(run, answerMs)
  service.use((_, letIn) => slowly(letIn))
  service.on('connection', (socket) => socket.on('alive', slowly))
  await new Promise<void>((ready) => site.listen(0, ready))
  onTestFinished(() => service.close())
  return `http://localhost:${(site.address() as AddressInfo).port}`
}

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
  await reviveSocket(socket) // something else was answered again
  expect(socket.connected).toBe(true)
  await reviveSocket(socket)
  expect([onTry.mock.calls.length, onCut.mock.calls]).toEqual([1, []])
})
