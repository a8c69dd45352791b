import axios, { type AxiosRequestConfig, isAxiosError } from 'axios'
import { readJson, writeJson } from '../models/json'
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

/** Signs what leaves, and watches and logs what comes back. */
export function createClient({ baseURL, timeout }: { baseURL: string; timeout: number }): Client {
  const client = axios.create({
    baseURL,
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
    try {
      const answer = await client.request(request)
      watchLoginStatus(answer.config, answer.data?.status)
      logAnswer(answer)
      return { body: answer.data }
    } catch (failure) {
      if (isAxiosError(failure)) {
        if (failure.config) watchLoginStatus(failure.config, failure.response?.status)
        logFailure(failure)
      }
      return { failure: mapRequestError(failure) }
    }
  }
  return ({ countsOnce, ...request }) => (countsOnce ? sendOnce(request, send, timeout) : send(request))
}
