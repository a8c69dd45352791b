import { logError } from '../core/log'
import { tr } from '../core/translations'
import { type FieldType, isObject, readSkippingBroken } from '../models/fieldTypes'
import { ApiResponse } from './ApiResponse'

/** Turns the body of an answer into a result. */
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

const LOG_TAG = 'AppRequest'

/** How an answer's data is read. */
export interface Reading<T> {
  type: FieldType<T>
  dataKey?: string
  /** The result for an answer without data. Unless it is set, such an answer is a `parseError`. */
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

// The details go to the log only.
function unreadable<T>(message: string, cause: unknown, rawData: unknown) {
  logError(`${message}: ${cause}`, LOG_TAG)
  return new ApiResponse<T>({ status: 'parseError', message, rawData })
}

function convertJsonData<T>(data: unknown, { type, dataKey, whenAbsent }: Reading<T>): T | null {
  const value = dataKey && isObject(data) ? data[dataKey] : data
  if (value !== undefined && value !== null) return readSkippingBroken(() => type.read(value), logFirstOnly())
  if (whenAbsent !== undefined) return whenAbsent
  throw new TypeError('the answer has no data')
}

// All rows of a long list may have the same mistake.
function logFirstOnly() {
  let isLogged = false
  return (trouble: unknown) => {
    if (!isLogged) logError(`A row was left out: ${trouble}`, LOG_TAG)
    isLogged = true
  }
}
