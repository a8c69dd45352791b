import { layers } from '../core/layers'
import { frontPage, isMainRoute } from '../core/navigation'
import { isServerThere } from '../core/reachability'
import { findOrNull } from '../core/services'
import { reloadWithLink } from '../platform/appLinks'
import { untilThere } from '../platform/http'
import { mayReload } from '../ui/layers/askToLose'

const LIMIT_MS = 10_000

/**
 * Loads the app anew. Who is in a room comes back to it, others to the page in front. False: it goes on, since the server is
 * gone, somebody keeps what they have written, or it is needed no more.
 */
export async function reloadApp(isNeeded: () => boolean): Promise<boolean> {
  if (!(await isServerThere()) || !(await mayReload()) || !isNeeded()) return false
  // Browsers open few connections to a host. What a cut has lost may hold them all, and ends with this page anyway.
  globalThis.stop()
  try {
    // Others may be dead as well: over one of these the new page would never come.
    await untilThere(import.meta.env.BASE_URL, AbortSignal.timeout(LIMIT_MS))
  } catch {
    return false
  }
  if (!isNeeded()) return false
  for (const layer of layers.peek()) layer.begun.clear() // the browser would ask once more
  reloadWithLink(`pelmo://${encodeURIComponent(wayBack())}`)
  return true
}

function wayBack(): string {
  const room = findOrNull('RoomManager')?.room.peek()
  if (room) return `room?id=${room.id}`
  const page = frontPage()!
  const id = page.route.shownId?.(page)
  // A link carries nothing else that a page was opened with.
  if (isMainRoute(page) || (page.arguments !== undefined && !id))
    return `main?subPage=${findOrNull('MainPage')?.selected.peek() ?? ''}`
  const { operation, ...parameters } = page.parameters // it was done when the page opened
  return `${page.path.slice(1)}?${new URLSearchParams(id ? { ...parameters, id } : parameters)}`
}
