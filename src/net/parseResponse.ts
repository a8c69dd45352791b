import { isAxiosError } from 'axios'
import { logError } from '../core/log'
import { tr } from '../core/translations'
import { isObject, type Kind } from '../models/kinds'
import { ApiResponse } from './ApiResponse'

const LOG_TAG = 'AppRequest'

export interface Reading<T> {
  kind: Kind<T>
  dataKey?: string
  /** What an answer without data gives. Unless it is set, such an answer cannot be read. */
  whenAbsent?: T | null
}

/** `status` counts before `code`, `msg` before `message`; a null key counts as missing. */
function readEnvelope(body: Record<string, unknown>) {
  const code = body.status ?? body.code ?? 0
  const message = body.msg ?? body.message ?? ''
  if (!Number.isInteger(code)) throw new TypeError('the status is no whole number')
  if (typeof message !== 'string') throw new TypeError('the message is no text')
  return { code: code as number, message, data: body.data }
}

export function parseResponse<T>(body: unknown, reading: Reading<T>): ApiResponse<T> {
  let code = 200
  let data = body
  if (isObject(body)) {
    try {
      const envelope = readEnvelope(body)
      if (envelope.code !== 0) {
        return new ApiResponse({ status: 'error', message: envelope.message, code: envelope.code, rawData: body })
      }
      code = 0
      data = envelope.data
    } catch (error) {
      return unreadable(tr('请求错误'), error, body)
    }
  }
  try {
    return ApiResponse.success(convertJsonData(data, reading), code, body)
  } catch (error) {
    return unreadable(tr('解析错误'), error, body)
  }
}

// The details help who looks into the log; the person reads one clear sentence.
function unreadable<T>(message: string, cause: unknown, rawData: unknown) {
  logError(`${message}: ${cause}`, LOG_TAG)
  return new ApiResponse<T>({ status: 'parseError', message, rawData })
}

function convertJsonData<T>(data: unknown, { kind, dataKey, whenAbsent }: Reading<T>): T | null {
  const value = dataKey && isObject(data) ? data[dataKey] : data
  if (value !== undefined && value !== null) return kind.read(value)
  if (whenAbsent !== undefined) return whenAbsent
  throw new TypeError('the answer has no data')
}

/** Turns what the client threw into a result. */
export function mapRequestError<T>(failure: unknown): ApiResponse<T> {
  if (!isAxiosError(failure)) {
    return new ApiResponse({ status: 'networkError', message: `${tr('请求失败')}: ${failure}` })
  }
  if (failure.response) return readBadAnswer(failure.response)
  switch (failure.code) {
    case 'ECONNABORTED':
    case 'ETIMEDOUT':
      return new ApiResponse({ status: 'timeout', message: tr('请求超时，请检查网络连接') })
    case 'ERR_CANCELED':
      return new ApiResponse({ status: 'cancelled', message: tr('请求已取消') })
    case 'ERR_NETWORK':
    case 'ECONNREFUSED':
    case 'ECONNRESET':
      return new ApiResponse({ status: 'networkError', message: tr('网络连接失败，请检查网络设置') })
    default:
      return new ApiResponse({ status: 'networkError', message: `${tr('未知错误')}: ${failure.message}` })
  }
}

/** The server answered with an error status. */
function readBadAnswer<T>(answer: { data: unknown; status: number; statusText: string }): ApiResponse<T> {
  const body = answer.data
  const message = isObject(body) ? body.message : body
  if (typeof message !== 'string' && message !== undefined && message !== null) {
    logError(`请求错误解析失败: ${typeof message}`, LOG_TAG)
    return new ApiResponse({ status: 'networkError', message: tr('请求失败') })
  }
  const code = isObject(body) && Number.isInteger(body.code) ? (body.code as number) : answer.status
  return new ApiResponse({
    status: 'error',
    message: message || answer.statusText || tr('未知错误'),
    code,
    rawData: body,
  })
}
