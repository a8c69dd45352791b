import { logError, logInfo } from '../core/log'
import { askAgain, setServerProbe } from '../core/reachability'
import { nextMoment } from '../core/serverValue'
import { findOrNull } from '../core/services'
import { baseUrlFor } from '../core/settings'
import { type AppText, tr } from '../core/translations'
import { type FieldType, type FieldTypeOrModel, fieldTypeOf, isObject, list } from '../models/fieldTypes'
import { ApiResponse } from './ApiResponse'
import { CommonModel } from './CommonModel'
import { type Client, createClient, type RawAnswer, type Request } from './client'
import { unconfirmedText } from './lateAnswers'
import { parseResponse, type Reading } from './parseResponse'

/** All requests to the app's server go through here. They never throw: every result is an `ApiResponse`. */
export const AppRequest = {
  init({ baseURL = baseUrlFor('prod'), timeout = 10_000 } = {}) {
    client = createClient({ baseURL, timeout })
    setServerProbe(client.isThere)
  },

  /**
   * Goes on with changes that had no answer when the app was closed. Call it when the account is signed in. Those that
   * decide what `replaces` names are given up.
   */
  resume: (replaces: string | null = null) => client?.resume(replaces),

  /** Whether the account has a change without an answer that has this name, as its `countsOnce` or `replaces`. */
  hasOpen: (name: string) => client?.hasOpen(name) ?? false,

  /** Only written to the log: a browser uses the system's proxy. */
  setProxy: (host: string, port: number) => logInfo(`设置代理: ${host}:${port}`, 'AppRequest'),
  disableProxy: () => logInfo('禁用代理', 'AppRequest'),

  get: <T>(path: string, { queryParameters = {}, countsOnce, ...asked }: Asked<T> & Question = {}) =>
    send<T>({ method: 'get', path, parameters: queryParameters, countsOnce }, readingOf(asked)),

  /** A question that is posted: it changes nothing, so it is sent again after a cut, as each `get` is. */
  ask: <T = CommonModel>(path: string, { data, ...asked }: Asked<T> & { data: Values }) =>
    send<T>({ method: 'post', path, data, isQuestion: true }, readingOf(asked)),

  /**
   * With `outlivesPage` it is sent even if the page closes right after. With `isNewAfterMs`, whoever asks for the same
   * later than that wants it once more, though the first request had no answer.
   */
  post: <T = CommonModel>(
    path: string,
    {
      data,
      countsOnce,
      isNewAfterMs,
      hasOwnNumber,
      replaces,
      signal,
      outlivesPage,
      ...asked
    }: Change<T> & {
      data?: Values
      outlivesPage?: boolean
      isNewAfterMs?: number
    } = {},
  ) =>
    send<T>(
      { method: 'post', path, data, countsOnce, isNewAfterMs, hasOwnNumber, replaces, signal, outlivesPage },
      readingOf(asked),
    ),

  put: <T = CommonModel>(
    path: string,
    { data, countsOnce, replaces, signal, ...asked }: Change<T> & { data: Values },
  ) => send<T>({ method: 'put', path, data, countsOnce, replaces, signal }, readingOf(asked)),

  delete: (
    path: string,
    {
      queryParameters,
      ...change
    }: Pick<Change<never>, 'countsOnce' | 'replaces'> & {
      data?: Values
      queryParameters?: Values
    } = {},
  ) => send<CommonModel>({ method: 'delete', path, parameters: queryParameters, ...change }, readingOf({})),

  /** Loads a list. */
  getList: <T>(path: string, { listKey, as, whenAbsent, queryParameters = {}, countsOnce }: AskedList<T>) =>
    send<readonly T[]>(
      { method: 'get', path, parameters: queryParameters, countsOnce },
      { type: rowsOf(as), dataKey: listKey, whenAbsent: whenAbsent === undefined ? [] : whenAbsent },
    ),

  /** Loads a list, and the values beside it under `extraKeys`, such as the `last_id` of a page. */
  async getListWithExtras<T, K extends string>(
    path: string,
    { extraKeys, as, listKey, queryParameters = {} }: AskedList<T> & { extraKeys: readonly K[] },
  ) {
    type Page = { items: readonly T[]; extras: Record<K, unknown> }
    const type: FieldType<Page> = {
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
    return send<Page>({ method: 'get', path, parameters: queryParameters }, { type, whenAbsent: type.none })
  },
}

type Values = Readonly<Record<string, unknown>>

interface Asked<T> {
  /** How the answer's data is read. If it is missing, that is the type's default; only a model has to be there. */
  as?: FieldTypeOrModel<T>
  /** Reads only what is under this key of the data. */
  dataKey?: string
}

interface Change<T> extends Asked<T> {
  /**
   * For what must not happen twice, such as payments. A server that knows a request again is asked until it answers, any
   * other once. Until then, asking for the same thing again gets that answer as well.
   *
   * A text says in a word what is done. Without an answer in time the status is `unclear`, and the person is told later
   * how it ended. `true` is for what is of use only to who waits for the answer, such as a login: it is repeated when
   * they ask again.
   */
  countsOnce?: AppText | true
  /** It carries a number by which any server knows it again. */
  hasOwnNumber?: boolean
  /** What it decides anew, such as `follow 5`: an older request that decides the same is repeated no more. */
  replaces?: string
  /** Stops waiting for the answer. It may have arrived all the same. */
  signal?: AbortSignal
}

interface Question {
  queryParameters?: Values
  /** For a question whose answer uses something up, such as a draw: who asks again gets the one that was lost. */
  countsOnce?: true
}

interface AskedList<T> extends Question {
  /** The key of the list in the data; without it the data itself is the list. */
  listKey?: string
  as: FieldTypeOrModel<T>
  /** What an answer without a list means, unless that is an empty one. */
  whenAbsent?: null
}

let client: Client | null = null

async function send<T>(request: Request, reading: Reading<T>): Promise<ApiResponse<T>> {
  const askedAt = nextMoment()
  const session = findOrNull('UserStore')?.session
  const read = (answer: RawAnswer): ApiResponse<T> => {
    const result = 'body' in answer ? parseResponse(answer.body, reading) : answer.failure
    // What one account has asked is not answered to the next: who goes on after a wait needs no check of their own.
    if (session?.isClosed) return new ApiResponse({ status: 'cancelled', code: result.code, askedAt })
    const { countsOnce = true } = request
    if (result.status === 'parseError' && countsOnce !== true) {
      askAgain() // it was probably done, and paid for
      return new ApiResponse({ ...result, status: 'unclear', message: unconfirmedText(countsOnce), askedAt })
    }
    const later = 'later' in answer && answer.later
    return new ApiResponse({ ...result, askedAt, later: later ? async (signal) => read(await later(signal)) : null })
  }
  try {
    if (!client) throw new Error('AppRequest未初始化，请先调用 AppRequest.init()')
    return read(await client.ask(request))
  } catch (error) {
    logError(String(error), 'AppRequest')
    return new ApiResponse({ status: 'networkError', message: tr('请求失败') })
  }
}

// For requests without `as`: the data may be of any type, or missing, and the answer is still a success.
const anything: FieldType<any> = {
  none: CommonModel.none,
  read(json) {
    try {
      return CommonModel.fromJson(json)
    } catch {
      return CommonModel.none
    }
  },
}

const readingOf = <T>({ as = anything, dataKey }: Asked<T>): Reading<T> => ({
  type: fieldTypeOf(as),
  dataKey,
  whenAbsent: typeof as === 'function' ? undefined : as.none,
})

/** Leaves out broken rows. If all are broken the list fails, or it would look empty. */
function rowsOf<T>(as: FieldTypeOrModel<T>): FieldType<readonly T[]> {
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
