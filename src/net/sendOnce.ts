import { reached } from '../core/reach'
import { findOrNull } from '../core/services'
import { tr } from '../core/translations'
import { writeJson } from '../models/json'
import { isObject } from '../models/kinds'
import { ApiResponse } from './ApiResponse'
import type { Answer, Request } from './client'
import { commonHeaders } from './sign'

type Headers = ReturnType<typeof commonHeaders>

/** Before each further try. */
const PAUSES_MS = [300, 1000, 2000, 3000]
/** No try begins later than this many time-outs after the first. */
const PATIENCE = 1.5
/** Well below the hour for which the server remembers what it answered. */
const SAME_WISH_MS = 10 * 60_000

/** The last wish whose end stayed unclear. The same again, with no other in between, is no second one. */
let unclear: { wish: string; headers: Headers } | null = null

/**
 * Sends what must count once. While no answer comes the same request goes out again, under the same signature: the
 * server does nothing twice, and says what it said at first. Whoever hears `unclear` has to ask what happened.
 */
export async function sendOnce(
  request: Request,
  send: (request: Request) => Promise<Answer>,
  timeout: number,
): Promise<Answer> {
  const { method, path, parameters, data } = request
  const wish = writeJson([tokenNow(), method, path, parameters, data])
  const known = unclear?.wish === wish && isFresh(unclear.headers) ? unclear.headers : null
  unclear = null
  const headers = known ?? commonHeaders()
  const isFirstOffline = !known && isOffline()
  const lastStart = Date.now() + PATIENCE * timeout
  // Also for who gives it up: it may have arrived.
  const leaveUnclear = () => void (unclear = { wish, headers })
  request.signal?.addEventListener('abort', leaveUnclear)
  const answer = await sendUntilClear()
  request.signal?.removeEventListener('abort', leaveUnclear)
  if (answer) return answer
  leaveUnclear()
  return { failure: new ApiResponse({ status: 'unclear', message: tr('没有收到回应，不确定是否成功') }) }

  async function sendUntilClear(): Promise<Answer | null> {
    const first = await send({ ...request, headers })
    // Without a network nothing has left this device: that is clear.
    if (!isLost(first) || isFirstOffline) return first
    for (const pause of PAUSES_MS) {
      do {
        if (Date.now() + pause > lastStart) return null
        await reached(pause)
      } while (isOffline())
      if (headers['Access-Token'] !== tokenNow()) return null
      const next = await send({ ...request, headers })
      if (!isLost(next)) return next
    }
    return null
  }
}

const tokenNow = () => findOrNull('UserStore')?.accessToken ?? ''
const isOffline = () => findOrNull('NetworkManager')?.isConnected === false
const isFresh = ({ Timestamp }: Headers) => Date.now() - Number(Timestamp) < SAME_WISH_MS

/** Whether nobody can tell what the server did: silence, a cut line, a gateway's word, the page of a portal. */
function isLost(answer: Answer): boolean {
  if ('body' in answer) return !isObject(answer.body)
  const { status, code } = answer.failure
  return status === 'timeout' || status === 'networkError' || code === 502 || code === 504
}
