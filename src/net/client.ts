import { onChange } from '../core/onChange'
import { doubtReach, expectAnswer, isReachable } from '../core/reach'
import { readJson, writeJson } from '../models/json'
import { askHttp, RequestFailure } from '../platform/http'
import type { ApiResponse } from './ApiResponse'
import { isGatewayAlone } from './isGatewayAlone'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { logAnswer, logFailure } from './requestLog'
import { sendOnce } from './sendOnce'
import { commonHeaders } from './sign'

export interface Request {
  method: 'get' | 'post' | 'put' | 'delete'
  path: string
  /** Stand in the address. */
  parameters?: Readonly<Record<string, unknown>>
  data?: Readonly<Record<string, unknown>>
  /** It changes something that must not happen twice, or be left in doubt. */
  countsOnce?: boolean
  /** It still arrives when the page closes right after. */
  outlivesPage?: boolean
  /** Those of an earlier try, which keeps its signature. */
  headers?: Readonly<Record<string, string>>
  signal?: AbortSignal
}

/** A request on its way. */
export type SentRequest = Request & Required<Pick<Request, 'headers'>> & { address: string; startedAt: number }

export type Answer = { body: unknown } | { failure: ApiResponse<any> }

/** Sends a request. It gives what the server said, or why there is nothing to read. */
export type Client = (request: Request) => Promise<Answer>

async function readBody(answer: Response): Promise<any> {
  const body = await answer.text()
  try {
    return readJson(body)
  } catch {
    return body
  }
}

/** Each request carries the login: none goes elsewhere, not even to "//elsewhere.example" or "@elsewhere.example". */
const addressOf = (host: string, path: string) => `${host}/${path.replace(/^\/+/, '')}`

function withParameters({ address, parameters = {} }: SentRequest): string {
  const known = Object.entries(parameters).filter(([, value]) => value !== undefined && value !== null)
  if (known.length === 0) return address
  const query = new URLSearchParams(known.map(([name, value]) => [name, String(value)]))
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

/** Whether the server has said nothing. */
const isSilence = ({ kind, answer }: RequestFailure) => (answer ? isGatewayAlone(answer.status) : kind !== 'cancelled')

const JSON_INSIDE = { 'Content-Type': 'application/json' }

/** Signs what leaves, and watches and logs what comes back. */
export function createClient({ baseURL, timeout }: { baseURL: string; timeout: number }): Client {
  const ask = (request: SentRequest) =>
    askHttp(withParameters(request), {
      method: request.method.toUpperCase(),
      headers: request.data ? { ...JSON_INSIDE, ...request.headers } : request.headers,
      body: request.data && writeJson(request.data),
      keepalive: request.outlivesPage,
      signal: request.signal,
      timeout,
      read: readBody,
    })
  async function send(asked: Request): Promise<Answer> {
    const headers = asked.headers ?? commonHeaders()
    const request = { ...asked, headers, address: addressOf(baseURL, asked.path), startedAt: Date.now() }
    const hasEnded = expectAnswer()
    try {
      const answer = await ask(request)
      watchLoginStatus(headers, answer.data?.status)
      logAnswer(request, answer)
      return { body: answer.data }
    } catch (failure) {
      if (failure instanceof RequestFailure) {
        watchLoginStatus(headers, failure.answer?.status)
        logFailure(request, failure)
        if (isSilence(failure)) doubtReach()
      }
      return { failure: mapRequestError(failure) }
    } finally {
      hasEnded()
    }
  }

  /** What was sent into a line that was cut may never hear of its end: once there is a line again, it goes out anew. */
  async function sendPastCut(request: Request): Promise<Answer> {
    const attempt = new AbortController()
    const end = () => attempt.abort()
    let isCut = false
    const stop = onChange(isReachable, (isBack) => {
      isCut = isBack
      if (isBack) end()
    })
    request.signal?.addEventListener('abort', end)
    if (request.signal?.aborted) end()
    const answer = await send({ ...request, signal: attempt.signal })
    request.signal?.removeEventListener('abort', end)
    stop()
    return isCut && 'failure' in answer ? sendPastCut(request) : answer
  }

  return (request) => {
    if (request.countsOnce) return sendOnce(request, sendPastCut, timeout)
    return request.method === 'get' ? sendPastCut(request) : send(request)
  }
}
