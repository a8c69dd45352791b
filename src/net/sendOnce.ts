import { untilReachable } from '../core/reach'
import { findOrNull } from '../core/services'
import { tr } from '../core/translations'
import { writeJson } from '../models/json'
import { isObject } from '../models/kinds'
import { ApiResponse } from './ApiResponse'
import type { Answer, Request } from './client'
import { commonHeaders } from './sign'

type Headers = ReturnType<typeof commonHeaders>

/** The pause before each retry. */
const PAUSES_MS = [300, 1000, 2000, 3000]
/** No retry starts later than this many time-outs after the first try. */
const MAX_TIMEOUTS = 1.5
/** How long a repeated request reuses its signature. The server remembers its answers for an hour. */
const REUSE_MS = 10 * 60_000

/**
 * The last request whose result stayed unclear. If the person sends the same one next, it reuses the signature, so that
 * the server does not do it twice.
 */
let unclear: { content: string; headers: Headers; since: number } | null = null

/**
 * Sends a request that must take effect only once, such as a payment. Without an answer it is sent again with the same
 * signature: the server then does nothing twice, and repeats its first answer. If none comes at all the result is
 * `unclear`, and the caller has to find out what happened.
 */
export async function sendOnce(
  request: Request,
  send: (request: Request) => Promise<Answer>,
  timeout: number,
): Promise<Answer> {
  const { method, path, parameters, data } = request
  const content = writeJson([tokenNow(), method, path, parameters, data])
  const known = unclear?.content === content && performance.now() - unclear.since < REUSE_MS ? unclear : null
  unclear = null
  const headers = known?.headers ?? commonHeaders()
  const since = known?.since ?? performance.now()
  const isFirstOffline = !known && isOffline()
  const lastStart = performance.now() + MAX_TIMEOUTS * timeout
  // Also when the caller aborts: the request may have arrived.
  const leaveUnclear = () => void (unclear = { content, headers, since })
  request.signal?.addEventListener('abort', leaveUnclear)
  const answer = await sendUntilClear()
  request.signal?.removeEventListener('abort', leaveUnclear)
  if (answer) return answer
  leaveUnclear()
  return { failure: new ApiResponse({ status: 'unclear', message: tr('没有收到回应，不确定是否成功') }) }

  async function sendUntilClear(): Promise<Answer | null> {
    const first = await send({ ...request, headers })
    // Without a network nothing was sent, so the failure is certain.
    if (!isLost(first) || isFirstOffline) return first
    for (const pause of PAUSES_MS) {
      do {
        if (performance.now() + pause > lastStart) return null
        await untilReachable(pause)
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

/** Whether the server may have done it all the same: no answer came, or one from a gateway or a public network. */
function isLost(answer: Answer): boolean {
  if ('body' in answer) return !isObject(answer.body)
  const { status, code } = answer.failure
  return status === 'timeout' || status === 'networkError' || code === 502 || code === 504
}
