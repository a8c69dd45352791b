import { logError } from '../core/log'
import { tr } from '../core/translations'
import { isObject } from '../models/fieldTypes'
import { RequestFailure } from '../platform/http'
import { ApiResponse } from './ApiResponse'

/** Turns an error of the HTTP client into a result with a text for the person. */
export function mapRequestError<T>(failure: unknown): ApiResponse<T> {
  if (!(failure instanceof RequestFailure)) {
    return new ApiResponse({ status: 'networkError', message: `${tr('请求失败')}: ${failure}` })
  }
  if (failure.answer) return readBadAnswer(failure.answer)
  switch (failure.kind) {
    case 'timeout':
      return new ApiResponse({ status: 'timeout', message: tr('请求超时，请检查网络连接') })
    case 'cancelled':
      return new ApiResponse({ status: 'cancelled', message: tr('请求已取消') })
    default:
      return new ApiResponse({ status: 'networkError', message: tr('网络连接失败，请检查网络设置') })
  }
}

// Gateways and proxies answer with HTML: that is nothing to show.
const isMarkup = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

/** The server answered with an error status. */
function readBadAnswer<T>(answer: { data: unknown; status: number; statusText: string }): ApiResponse<T> {
  const body = answer.data
  const message = isObject(body) ? body.message : isMarkup(body) ? null : body
  if (typeof message !== 'string' && message !== undefined && message !== null) {
    logError(`请求错误解析失败: ${typeof message}`, 'AppRequest')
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
