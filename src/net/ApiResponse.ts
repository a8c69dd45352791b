import { type DatedAnswer, nextMoment } from '../core/serverValue'
import { type AppText, tr } from '../core/translations'
import { deepEquals } from '../models/deepEquals'
import { print } from '../models/fieldTypes'

/** The result of a request. Requests never throw: a failure is a result, too. */
export class ApiResponse<T> implements DatedAnswer<T> {
  readonly status: ApiResponseStatus
  /** As the server or the client gave it. Only for pages with a default of their own: others show `errorMessage`. */
  readonly message: string | null
  readonly code: number | null
  readonly data: T | null
  readonly rawData: unknown
  /** An answer is as old as its question: `ServerValue.take` compares it with what has changed since. */
  readonly askedAt: number
  /** For requests with `countsOnce` that got no answer in time: waits on for it. */
  readonly later: Later<T> | null

  constructor(parts: Parts<T>) {
    this.status = parts.status
    this.message = parts.message ?? null
    this.code = parts.code ?? null
    this.data = parts.data ?? null
    this.rawData = parts.rawData ?? null
    this.askedAt = parts.askedAt ?? nextMoment()
    this.later = parts.later ?? null
  }

  static success = <T>(data: T | null, code = 200, rawData?: unknown) =>
    new ApiResponse<T>({ status: 'success', data, code, rawData })

  get isSuccess(): boolean {
    return this.status === 'success'
  }

  /**
   * What went wrong, in words for the person. Empty for a success, and for what was cancelled: whoever has left the page
   * or signed out does not wait for it.
   */
  get errorMessage(): string {
    if (this.status === 'success' || this.status === 'cancelled') return ''
    return this.message || tr(DEFAULT_TEXTS[this.status])
  }

  /** The same result with other data. */
  map<U>(change: (data: T) => U): ApiResponse<U> {
    const { data, later } = this
    return new ApiResponse<U>({
      ...this,
      data: data === null ? null : change(data),
      later: later && (async (signal) => (await later(signal)).map(change)),
    })
  }

  equals(other: unknown): boolean {
    return (
      other instanceof ApiResponse &&
      other.status === this.status &&
      other.message === this.message &&
      other.code === this.code &&
      deepEquals(other.data, this.data) &&
      deepEquals(other.rawData, this.rawData)
    )
  }

  toString(): string {
    const type = this.data === null ? 'unknown' : (Object(this.data).constructor?.name ?? 'Object')
    return `ApiResponse<${type}>(status: ApiResponseStatus.${this.status}, message: ${this.message}, code: ${this.code}, data: ${print(this.data)}, rawData: ${print(this.rawData)})`
  }
}

/** `unclear`: no answer has come yet, and it may have been done or not. Only for requests with `countsOnce`. */
type ApiResponseStatus = 'success' | 'error' | 'networkError' | 'parseError' | 'timeout' | 'cancelled' | 'unclear'

const DEFAULT_TEXTS: Record<Exclude<ApiResponseStatus, 'success' | 'cancelled'>, AppText> = {
  error: '请求错误',
  networkError: 'Lumiq 你好像没网了～',
  parseError: '解析错误',
  timeout: '请求超时',
  unclear: '还没有收到回应，有结果会告诉你',
}

type Later<T> = (signal?: AbortSignal) => Promise<ApiResponse<T>>

interface Parts<T> {
  status: ApiResponseStatus
  message?: string | null
  code?: number | null
  data?: T | null
  rawData?: unknown
  askedAt?: number
  later?: Later<T> | null
}
