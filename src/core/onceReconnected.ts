import { findOrNull } from './services'

/** What failed for want of a network is tried again once there is one. */
export async function onceReconnected(tryAgain: () => unknown) {
  const network = findOrNull('NetworkManager')
  if (!network || network.isConnected) return
  await network.connected()
  tryAgain()
}
