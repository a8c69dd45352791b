import { onTestFinished, vi } from 'vitest'

/** Takes the network away, as far as the app can see. Gives the way to bring it back. */
export function goOffline(): () => void {
  const network = { onLine: false }
  const window = new EventTarget()
  vi.stubGlobal('navigator', network)
  vi.stubGlobal('addEventListener', window.addEventListener.bind(window))
  vi.stubGlobal('removeEventListener', window.removeEventListener.bind(window))
  onTestFinished(() => void vi.unstubAllGlobals())
  return () => {
    network.onLine = true
    window.dispatchEvent(new Event('online'))
  }
}
