import { despiteCuts } from '../core/despiteCuts'
import { expectAnswer, noteAnswer, reportNoAnswer } from '../core/reachability'
import type { AppText } from '../core/translations'
import { readJson, writeJson } from '../models/json'
import { askHttp, RequestFailure } from '../platform/http'
import type { ApiResponse } from './ApiResponse'
import { isFromServer, isGatewayError } from './isFromServer'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { OpenRequests } from './OpenRequests'
import { knowsRepeats, noteRepeats } from './repeats'
import { logAnswer, logFailure } from './requestLog'
import { commonHeaders } from './sign'

export interface Client {
  /** Sends a request and gives the answer's body, or the failure. */
  ask(request: Request): Promise<RawAnswer>
  /** Goes on with what the account has left open. */
  resume(replaces: string | null): void
  hasOpen(name: string): boolean
  /** Asks a harmless question: whether the server answers anything within `limitMs`. */
  isThere(limitMs: number): Promise<boolean>
}

export interface Request {
  method: 'get' | 'post' | 'put' | 'delete'
  path: string
  /** The query parameters. */
  parameters?: Readonly<Record<string, unknown>>
  data?: Readonly<Record<string, unknown>>
  /** It must not happen twice (`OpenRequests.ts`). A text says in a word what is done. */
  countsOnce?: AppText | true
  /** It carries a number by which any server knows it again. */
  hasOwnNumber?: boolean
  /** Asked for later than that, the same thing is a new request, though there was no answer. */
  isNewAfterMs?: number
  /** What it decides anew. */
  replaces?: string
  /** It changes nothing: after a cut it is sent again, as each `get` is. */
  isQuestion?: boolean
  /** It is sent even if the page closes right after. */
  outlivesPage?: boolean
  /** The server would do it again: it is sent once, and has longer for its answer. */
  isSentOnce?: boolean
  /** Set for a retry with the same signature. */
  headers?: Readonly<Record<string, string>>
  signal?: AbortSignal
}

/** A request that has been sent. */
export type SentRequest = Request & Required<Pick<Request, 'headers'>> & { address: string; startedAt: number }

export type RawAnswer =
  | { body: unknown }
  | {
      failure: ApiResponse<any>
      /** The HTTP status with which our server itself has refused it. */
      refusedWith?: number
      /** Settles with the answer once it comes. */
      later?: (signal?: AbortSignal) => Promise<RawAnswer>
    }

async function readBody(answer: Response): Promise<any> {
  const body = await answer.text()
  try {
    return readJson(body)
  } catch {
    return body
  }
}

/** How much longer the answer may take to what can't be sent again. */
const LONGER = 6

/** Requests carry the login: no path may lead to another host, such as "//other.example" or "@other.example". */
const addressOf = (host: string, path: string) => `${host}/${path.replace(/^\/+/, '')}`

function withParameters({ address, parameters = {} }: SentRequest): string {
  const known = Object.entries(parameters).filter(([, value]) => value !== undefined && value !== null)
  if (known.length === 0) return address
  const query = new URLSearchParams(known.map(([name, value]) => [name, String(value)]))
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

const SMALL_QUESTION = '/api/v1/common/version'
const JSON_CONTENT = { 'Content-Type': 'application/json' }

/** Makes the function that signs and sends requests, logs them, and notices when the login has ended. */
export function createClient({ baseURL, timeout }: { baseURL: string; timeout: number }): Client {
  /** What a public network says in place of our server, such as its login page, is no answer. */
  async function read(answer: Response) {
    const data = await readBody(answer)
    if (isFromServer({ status: answer.status, data })) noteRepeats(baseURL, answer)
    else if (!isGatewayError(answer.status)) throw new TypeError('something else has answered')
    return data
  }
  const ask = (request: SentRequest) =>
    askHttp(withParameters(request), {
      method: request.method.toUpperCase(),
      headers: request.data ? { ...JSON_CONTENT, ...request.headers } : request.headers,
      body: request.data && writeJson(request.data),
      keepalive: request.outlivesPage,
      signal: request.signal,
      timeout: request.isSentOnce ? LONGER * timeout : timeout,
      read,
    })
  async function send(asked: Request): Promise<RawAnswer> {
    const headers = asked.headers ?? commonHeaders()
    const request = { ...asked, headers, address: addressOf(baseURL, asked.path), startedAt: performance.now() }
    const end = expectAnswer()
    try {
      const answer = await ask(request)
      noteAnswer()
      watchLoginStatus(headers, answer.data?.status)
      logAnswer(request, answer)
      return { body: answer.data }
    } catch (failure) {
      if (!(failure instanceof RequestFailure)) return { failure: mapRequestError(failure) }
      const status = failure.answer?.status
      const refusal = status && !isGatewayError(status) ? status : undefined
      watchLoginStatus(headers, refusal)
      logFailure(request, failure)
      if (refusal === undefined && failure.kind !== 'cancelled') reportNoAnswer()
      return { failure: mapRequestError(failure), refusedWith: refusal }
    } finally {
      end()
    }
  }

  const sendDespiteCut = (request: Request) => despiteCuts((signal) => send({ ...request, signal }), request.signal)

  const open = new OpenRequests(
    (request) => (request.isSentOnce ? send(request) : sendDespiteCut(request)),
    timeout,
    () => knowsRepeats(baseURL),
  )
  return {
    ask(request) {
      if (request.countsOnce) return open.ask(request)
      return request.method === 'get' || request.isQuestion ? sendDespiteCut(request) : send(request)
    },
    resume: (replaces) => open.resume(replaces),
    hasOpen: (name) => open.has(name),
    async isThere(limitMs) {
      const how = { headers: commonHeaders(), cache: 'no-store', timeout: limitMs, read } as const
      try {
        await askHttp(addressOf(baseURL, SMALL_QUESTION), how)
        return true
      } catch (failure) {
        return failure instanceof RequestFailure && failure.answer !== null && !isGatewayError(failure.answer.status)
      }
    },
  }
}
