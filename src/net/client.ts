import { expectAnswer, noteAnswer, reportNoAnswer } from '../core/reachability'
import type { AppText } from '../core/translations'
import { readJson, writeJson } from '../models/json'
import { askHttp, RequestFailure } from '../platform/http'
import type { ApiResponse } from './ApiResponse'
import { isGatewayError } from './isGatewayError'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { OpenRequests } from './OpenRequests'
import { logAnswer, logFailure } from './requestLog'
import { commonHeaders } from './sign'
import { startAttempt } from './startAttempt'

export interface Client {
  /** Sends a request and gives the answer's body, or the failure. */
  ask(request: Request): Promise<RawAnswer>
  /** Goes on with what the account has left open. */
  resume(replaces: string | null): void
  hasOpen(name: string): boolean
}

export interface Request {
  method: 'get' | 'post' | 'put' | 'delete'
  path: string
  /** The query parameters. */
  parameters?: Readonly<Record<string, unknown>>
  data?: Readonly<Record<string, unknown>>
  /** It must not happen twice (`OpenRequests.ts`). A text says in a word what is done. */
  countsOnce?: AppText | true
  /** Asked for later than that, the same thing is a new request, though there was no answer. */
  isNewAfterMs?: number
  /** What it decides anew. */
  replaces?: string
  /** It changes nothing: after a cut it is sent again, as each `get` is. */
  isQuestion?: boolean
  /** It is sent even if the page closes right after. */
  outlivesPage?: boolean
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
      /** Unless nobody has answered at all. */
      httpStatus?: number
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

/** Requests carry the login: no path may lead to another host, such as "//other.example" or "@other.example". */
const addressOf = (host: string, path: string) => `${host}/${path.replace(/^\/+/, '')}`

function withParameters({ address, parameters = {} }: SentRequest): string {
  const known = Object.entries(parameters).filter(([, value]) => value !== undefined && value !== null)
  if (known.length === 0) return address
  const query = new URLSearchParams(known.map(([name, value]) => [name, String(value)]))
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

/** Whether the server itself did not answer. */
const isUnanswered = ({ kind, answer }: RequestFailure) =>
  answer ? isGatewayError(answer.status) : kind !== 'cancelled'

const JSON_CONTENT = { 'Content-Type': 'application/json' }

/** Makes the function that signs and sends requests, logs them, and notices when the login has ended. */
export function createClient({ baseURL, timeout }: { baseURL: string; timeout: number }): Client {
  const ask = (request: SentRequest) =>
    askHttp(withParameters(request), {
      method: request.method.toUpperCase(),
      headers: request.data ? { ...JSON_CONTENT, ...request.headers } : request.headers,
      body: request.data && writeJson(request.data),
      keepalive: request.outlivesPage,
      signal: request.signal,
      timeout,
      read: readBody,
    })
  async function send(asked: Request): Promise<RawAnswer> {
    const headers = asked.headers ?? commonHeaders()
    const request = { ...asked, headers, address: addressOf(baseURL, asked.path), startedAt: performance.now() }
    const { end } = expectAnswer()
    try {
      const answer = await ask(request)
      noteAnswer(performance.now() - request.startedAt)
      watchLoginStatus(headers, answer.data?.status)
      logAnswer(request, answer)
      return { body: answer.data }
    } catch (failure) {
      if (failure instanceof RequestFailure) {
        watchLoginStatus(headers, failure.answer?.status)
        logFailure(request, failure)
        if (isUnanswered(failure)) reportNoAnswer()
      }
      const httpStatus = failure instanceof RequestFailure ? failure.answer?.status : undefined
      return { failure: mapRequestError(failure), httpStatus }
    } finally {
      end()
    }
  }

  async function sendDespiteCut(request: Request, isFirst = true): Promise<RawAnswer> {
    const attempt = startAttempt(request.signal, isFirst)
    const answer = await send({ ...request, signal: attempt.signal })
    attempt.end()
    return attempt.isDead() && 'failure' in answer ? sendDespiteCut(request, false) : answer
  }

  const open = new OpenRequests(sendDespiteCut, timeout)
  return {
    ask(request) {
      if (request.countsOnce) return open.ask(request)
      return request.method === 'get' || request.isQuestion ? sendDespiteCut(request) : send(request)
    },
    resume: (replaces) => open.resume(replaces),
    hasOpen: (name) => open.has(name),
  }
}
