/*
 * Checks which host names count as this machine, first by the guard alone, then by the status of a
 * whole request.
 */
import { hostname } from 'node:os'
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { isFromHere } from '../messages/guardConnections'

test.each([
  ['localhost:8080', true],
  ['127.0.0.1', true],
  ['192.168.1.20:8080', true],
  ['[::1]:8080', true],
  [`${hostname().toUpperCase()}:8080`, true],
  ['foe.example', false],
  ['localhost.foe.example', false],
  ['127.0.0.1.foe.example:8080', false],
  ['', false],
])('the cloud answers under the name %s: %s', async (host, isAnswered) => {
  const { site } = await startTestCloud()
  expect(isFromHere({ headers: { host } } as never)).toBe(isAnswered)
  // Without a host, the address below would be read as one whose host is `outside`.
  if (!host) return
  const { status } = await site.fetch(new Request(`http://${host}/outside/reachable`))
  expect(status).toBe(isAnswered ? 200 : 421)
})
