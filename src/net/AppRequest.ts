import axios, { type AxiosInstance, type AxiosRequestConfig, isAxiosError } from 'axios'
import { logError } from '../core/log'
import { baseUrlFor } from '../core/settings'
import { readJson, writeJson } from '../models/json'
import { type Kind, kindOf, list, type Of } from '../models/kinds'
import type { ApiResponse } from './ApiResponse'
import { CommonModel } from './CommonModel'
import { watchLoginStatus } from './loginStatus'
import { mapRequestError, parseResponse, type Reading } from './parseResponse'
import { logAnswer, logFailure, noteRequest } from './requestLog'
import { commonHeaders } from './sign'

type Values = Readonly<Record<string, unknown>>

interface Asked<T> {
  /** The record that the answer's data is read into. */
  as?: Of<T>
  /** The data stands under this key of the answer's data. */
  dataKey?: string
}

interface AskedList<T> {
  queryParameters?: Values
  /** The list stands under this key; without it the data is the list. */
  listKey?: string
  as: Of<T>
}

let client: AxiosInstance | null = null

const readBody = (body: unknown) => {
  if (typeof body !== 'string') return body
  try {
    return readJson(body)
  } catch {
    return body
  }
}

async function send<T>(request: AxiosRequestConfig, reading: Reading<T>): Promise<ApiResponse<T>> {
  try {
    if (!client) throw new Error('AppRequest未初始化，请先调用 AppRequest.init()')
    const answer = await client.request(request)
    return parseResponse(answer.data, reading)
  } catch (failure) {
    if (!client) logError(String(failure), 'AppRequest')
    return mapRequestError(failure)
  }
}

// An action's answer often has nothing to say, and is a success all the same.
const readingOf = <T>({ as, dataKey }: Asked<T>): Reading<T> =>
  as ? { kind: kindOf(as), dataKey } : { kind: kindOf(CommonModel) as Kind<any>, whenAbsent: CommonModel.none }

/** The one road to the app's server. No call throws: every end is an `ApiResponse`. */
export const AppRequest = {
  init({ baseURL = baseUrlFor('prod'), timeout = 10_000 } = {}) {
    client = axios.create({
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
    client.interceptors.response.use(
      (answer) => {
        watchLoginStatus(answer.config, answer.data?.status)
        logAnswer(answer)
        return answer
      },
      (failure) => {
        if (isAxiosError(failure)) {
          if (failure.config) watchLoginStatus(failure.config, failure.response?.status)
          logFailure(failure)
        }
        return Promise.reject(failure)
      },
    )
  },

  get: <T>(path: string, { queryParameters = {}, ...asked }: Asked<T> & { queryParameters?: Values } = {}) =>
    send<T>({ method: 'get', url: path, params: queryParameters }, readingOf(asked)),

  post: <T = CommonModel>(path: string, { data, ...asked }: Asked<T> & { data?: Values } = {}) =>
    send<T>({ method: 'post', url: path, data }, readingOf(asked)),

  put: <T = CommonModel>(path: string, data: Values, asked: Asked<T> = {}) =>
    send<T>({ method: 'put', url: path, data }, readingOf(asked)),

  delete: (path: string, { data, queryParameters }: { data?: Values; queryParameters?: Values } = {}) =>
    send<CommonModel>({ method: 'delete', url: path, data, params: queryParameters }, readingOf({})),

  /** A list; null where the answer has none. */
  getList: <T>(path: string, { listKey, as, queryParameters = {} }: AskedList<T>) =>
    send<readonly T[]>(
      { method: 'get', url: path, params: queryParameters },
      { kind: list(as), dataKey: listKey, whenAbsent: null },
    ),

  /** A list, and what stands beside it under `extraKeys`: the `last_id` of a page, say. */
  async getListWithExtras<T, K extends string>(
    path: string,
    { extraKeys, as, listKey, queryParameters = {} }: AskedList<T> & { extraKeys: readonly K[] },
  ) {
    type Page = { items: readonly T[]; extras: Record<K, unknown> }
    const kind: Kind<Page> = {
      none: { items: [], extras: {} as Record<K, unknown> },
      read: (json) => {
        const data = json as Values
        const items = listKey ? data[listKey] : data
        return {
          items: items === undefined || items === null ? [] : list(as).read(items),
          extras: Object.fromEntries(extraKeys.map((key) => [key, data[key]])) as Record<K, unknown>,
        }
      },
    }
    return send<Page>({ method: 'get', url: path, params: queryParameters }, { kind })
  },
}
