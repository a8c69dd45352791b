import { findOrNull } from '../core/services'

/** What failed for want of a network comes by itself once there is one, if it is still wanted. */
export async function retryOnceConnected(isWanted: () => boolean, retry: () => unknown) {
  const network = findOrNull('NetworkManager')
  if (!network || network.isConnected) return
  await network.connected()
  if (isWanted()) retry()
}
