import type { ApiResponse } from '../../net/ApiResponse'
import { whenDone } from '../../net/whenDone'

/** How often each box was asked for. */
const asked = new Map<number, number>()

/**
 * Runs `show` once it is known what was in a box, however late, and though the page may have closed. Who taps again
 * meanwhile gets the answer to the same request: it shows once.
 */
export function whenBoxIsOpen<T>(boxId: number, request: Promise<ApiResponse<T>>, show: (inside: T) => void) {
  const nth = (asked.get(boxId) ?? 0) + 1
  asked.set(boxId, nth)
  return whenDone(request, (inside) => {
    if (inside && asked.get(boxId) === nth) show(inside)
  })
}
