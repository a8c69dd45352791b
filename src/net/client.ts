import axios, { type AxiosRequestConfig, isAxiosError } from 'axios'
import { readJson, writeJson } from '../models/json'
import type { ApiResponse } from './ApiResponse'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { logAnswer, logFailure, noteRequest } from './requestLog'
import { commonHeaders } from './sign'

/** Sends a request. It gives what the server said, or why there is nothing to read. */
export type Client = (request: AxiosRequestConfig) => Promise<{ body: unknown } | { failure: ApiResponse<any> }>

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
    for (const [name, value] of Object.entries(commonHeaders())) request.headers.set(name, value)
    noteRequest(request)
    return request
  })
  return async (request) => {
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
}
