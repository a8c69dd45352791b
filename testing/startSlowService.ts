import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Server, type Socket } from 'socket.io'
import { onTestFinished } from 'vitest'

/** A service over a slow connection: each answer takes so long. `open` may let a socket hear more. */
export async function startSlowService(answerMs: number, open = (_: Socket, _slowly: (run: () => void) => void) => {}) {
  const site = createServer()
  const service = new Server(site, { path: '/messages' })
  const slowly = (run: () => void) => void setTimeout(run, answerMs)
  service.use((_, letIn) => slowly(letIn))
  service.on('connection', (socket) => {
    socket.on('alive', slowly)
    open(socket, slowly)
  })
  await new Promise<void>((ready) => site.listen(0, ready))
  onTestFinished(() => service.close())
  return `http://localhost:${(site.address() as AddressInfo).port}`
}
