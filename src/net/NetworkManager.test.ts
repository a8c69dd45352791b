/*
 * Runs NetworkManager with the real BrowserNetwork, on stubbed browser globals and a local address
 * that stands for the internet. Change events are sent by hand, and the status listener records
 * what it hears.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { BrowserNetwork } from '../platform/network'
import { NetworkManager } from './NetworkManager'

test('a change from Wi-Fi to mobile is noticed and tried, one of speed alone is not', async () => {
  const { origin } = await startTestCloud()
  const connection = Object.assign(new EventTarget(), { type: 'wifi' })
  const window = new EventTarget()
  vi.stubGlobal('navigator', { onLine: true, connection })
  // Bound, because these methods are called without an object and would lose their target.
  vi.stubGlobal('addEventListener', window.addEventListener.bind(window))
  vi.stubGlobal('removeEventListener', window.removeEventListener.bind(window))
  onTestFinished(() => void vi.unstubAllGlobals())

  const network = new NetworkManager(new BrowserNetwork([`${origin}/outside/reachable`]))
  onTestFinished(() => network.dispose())
  await expect.poll(() => network.status.value).toBe('verified')
  const heard: string[] = []
  network.onStatus((status, type) => heard.push(`${status} ${type}`))
  // The type is still Wi-Fi here, so this event must add nothing to the list.
  connection.dispatchEvent(new Event('change'))
  connection.type = 'cellular'
  connection.dispatchEvent(new Event('change'))
  await expect.poll(() => heard).toEqual(['checking mobile', 'verified mobile'])
})
