import axios, { type AxiosError, type AxiosRequestConfig, isAxiosError } from 'axios'
import { onChange } from '../core/onChange'
import { doubtReach, isReachable } from '../core/reach'
import { readJson, writeJson } from '../models/json'
import { isGatewayAlone } from './isGatewayAlone'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { logAnswer, logFailure, noteRequest } from './requestLog'
import { type Answer, sendOnce } from './sendOnce'
import { commonHeaders } from './sign'

export interface Request extends AxiosRequestConfig {
  /** It changes something that must not happen twice, or be left in doubt. */
  countsOnce?: boolean
}

/** Sends a request. It gives what the server said, or why there is nothing to read. */
export type Client = (request: Request) => Promise<Answer>

function readBody(body: unknown) {
  if (typeof body !== 'string') return body
  try {
    return readJson(body)
  } catch {
    return body
  }
}

/** Whether the server has said nothing. */
const isSilence = ({ response, code }: AxiosError) =>
  response ? isGatewayAlone(response.status) : code !== 'ERR_CANCELED'

/** After this long without an answer the server may be out of reach. */
const DOUBT_MS = 2500

/** Signs what leaves, and watches and logs what comes back. */
export function createClient({ baseURL, timeout }: { baseURL: string; timeout: number }): Client {
  const client = axios.create({
    baseURL,
    // Each request carries the login: none goes elsewhere, not even to "//elsewhere.example".
    allowAbsoluteUrls: false,
    timeout,
    headers: { 'Content-Type': 'application/json' },
    transformRequest: (data) => (data === undefined ? undefined : writeJson(data)),
    transformResponse: readBody,
  })
  client.interceptors.request.use((request) => {
    // One that comes again keeps its signature.
    if (!request.headers.has('Sign')) request.headers.set(commonHeaders())
    noteRequest(request)
    return request
  })
  async function send(request: AxiosRequestConfig): Promise<Answer> {
    const doubt = setTimeout(doubtReach, DOUBT_MS)
    try {
      const answer = await client.request(request)
      watchLoginStatus(answer.config, answer.data?.status)
      logAnswer(answer)
      return { body: answer.data }
    } catch (failure) {
      if (isAxiosError(failure)) {
        if (failure.config) watchLoginStatus(failure.config, failure.response?.status)
        logFailure(failure)
        if (isSilence(failure)) doubtReach()
      }
      return { failure: mapRequestError(failure) }
    } finally {
      clearTimeout(doubt)
    }
  }

  /** What was sent into a line that was cut may never hear of its end: once there is a line again, it goes out anew. */
  async function sendPastCut(request: AxiosRequestConfig): Promise<Answer> {
    const attempt = new AbortController()
    let isCut = false
    const stop = onChange(isReachable, (isBack) => {
      isCut = isBack
      if (isBack) attempt.abort()
    })
    const answer = await send({ ...request, signal: attempt.signal })
    stop()
    return isCut && 'failure' in answer ? sendPastCut(request) : answer
  }

  return ({ countsOnce, ...request }) => {
    if (countsOnce) return sendOnce(request, sendPastCut, timeout)
    return request.method === 'get' ? sendPastCut(request) : send(request)
  }
}
