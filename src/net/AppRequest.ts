import { logError, logInfo } from '../core/log'
import { useSignOfLife } from '../core/reach'
import { baseUrlFor } from '../core/settings'
import { tr } from '../core/translations'
import { isObject, type Kind, kindOf, list, type Of } from '../models/kinds'
import { ApiResponse } from './ApiResponse'
import { CommonModel } from './CommonModel'
import { type Client, createClient, type Request } from './client'
import { isGatewayAlone } from './isGatewayAlone'
import { parseResponse, type Reading } from './parseResponse'

type Values = Readonly<Record<string, unknown>>

interface Asked<T> {
  /** The record that the answer's data is read into. */
  as?: Of<T>
  /** The data stands under this key of the answer's data. */
  dataKey?: string
}

interface Change<T> extends Asked<T> {
  /**
   * What it changes must not happen twice, or be left in doubt. When its answer is lost, the same request goes out again
   * for a while; whoever then hears `unclear` has to ask what happened.
   */
  countsOnce?: boolean
  /** Gives it up. The same wish again is no second one: it may have arrived. */
  signal?: AbortSignal
}

interface AskedList<T> {
  queryParameters?: Values
  /** The list stands under this key; without it the data is the list. */
  listKey?: string
  as: Of<T>
}

/** A sign of life that takes longer helps nobody: the next one is on its way. */
const SIGN_MS = 3000

let client: Client | null = null

async function send<T>(request: Request, reading: Reading<T>): Promise<ApiResponse<T>> {
  try {
    if (!client) throw new Error('AppRequest未初始化，请先调用 AppRequest.init()')
    const answer = await client(request)
    return 'failure' in answer ? answer.failure : parseResponse(answer.body, reading)
  } catch (error) {
    logError(String(error), 'AppRequest')
    return new ApiResponse({ status: 'networkError', message: tr('请求失败') })
  }
}

// Where nobody asked for anything the answer may say what it likes, or nothing: it is a success all the same.
const anything: Kind<any> = {
  none: CommonModel.none,
  read(json) {
    try {
      return CommonModel.fromJson(json)
    } catch {
      return CommonModel.none
    }
  },
}

const readingOf = <T>({ as, dataKey }: Asked<T>): Reading<T> =>
  as ? { kind: kindOf(as), dataKey } : { kind: anything, whenAbsent: anything.none }

/** Rows that cannot be read are left out. Where no other is there, the list is broken, not empty. */
function rowsOf<T>(as: Of<T>): Kind<readonly T[]> {
  const rows = list(as)
  return {
    ...rows,
    read(json) {
      const items = rows.read(json)
      if (items.length === 0 && (json as unknown[]).length > 0) throw new TypeError('no row can be read')
      return items
    },
  }
}

/** The one road to the app's server. No call throws: every end is an `ApiResponse`. */
export const AppRequest = {
  init({ baseURL = baseUrlFor('prod'), timeout = 10_000 } = {}) {
    client = createClient({ baseURL, timeout })
    useSignOfLife(async () => {
      const how: RequestInit = { method: 'HEAD', mode: 'no-cors', cache: 'no-store' }
      const answer = await fetch(`${baseURL}/`, { ...how, signal: AbortSignal.timeout(SIGN_MS) })
      return !isGatewayAlone(answer.status)
    })
  },

  /** For builds whose network goes through the app; in a browser the system decides. */
  setProxy: (host: string, port: number) => logInfo(`设置代理: ${host}:${port}`, 'AppRequest'),
  disableProxy: () => logInfo('禁用代理', 'AppRequest'),

  get: <T>(path: string, { queryParameters = {}, ...asked }: Asked<T> & { queryParameters?: Values } = {}) =>
    send<T>({ method: 'get', path, parameters: queryParameters }, readingOf(asked)),

  /** With `outlivesPage` it still arrives when the page closes right after. */
  post: <T = CommonModel>(
    path: string,
    { data, countsOnce, signal, outlivesPage, ...asked }: Change<T> & { data?: Values; outlivesPage?: boolean } = {},
  ) => send<T>({ method: 'post', path, data, countsOnce, signal, outlivesPage }, readingOf(asked)),

  put: <T = CommonModel>(path: string, data: Values, { countsOnce, ...asked }: Change<T> = {}) =>
    send<T>({ method: 'put', path, data, countsOnce }, readingOf(asked)),

  delete: (
    path: string,
    { data, countsOnce, queryParameters }: { data?: Values; countsOnce?: boolean; queryParameters?: Values } = {},
  ) => send<CommonModel>({ method: 'delete', path, data, countsOnce, parameters: queryParameters }, readingOf({})),

  /** A list; null where the answer has none. */
  getList: <T>(path: string, { listKey, as, queryParameters = {} }: AskedList<T>) =>
    send<readonly T[]>(
      { method: 'get', path, parameters: queryParameters },
      { kind: rowsOf(as), dataKey: listKey, whenAbsent: null },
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
        if (listKey && !isObject(json)) throw new TypeError('the answer has no list')
        const data = json as Values
        const items = listKey ? data[listKey] : data
        return {
          items: items === undefined || items === null ? [] : rowsOf(as).read(items),
          extras: Object.fromEntries(extraKeys.map((key) => [key, data[key]])) as Record<K, unknown>,
        }
      },
    }
    return send<Page>({ method: 'get', path, parameters: queryParameters }, { kind })
  },
}
