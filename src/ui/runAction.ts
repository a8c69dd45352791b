import type { Controller } from '../core/Controller'
import { tr } from '../core/translations'
import type { ApiResponse } from '../net/ApiResponse'
import { showLoading } from './loading'
import { showToast } from './toast'

/**
 * The sentence that most actions are: run under the overlay, stop if the page has gone, say what went wrong, go on.
 * The answer is null when there is nothing more to do. `fallback` speaks where the server has no words.
 */
export async function runAction<T>(
  page: Controller | null,
  request: () => Promise<ApiResponse<T>>,
  fallback = '请求错误',
): Promise<ApiResponse<T> | null> {
  return successOrToast(page, await showLoading(request, page), fallback)
}

/** The answer, if there is a page left to use it and it went well. A page that has gone says nothing. */
export function successOrToast<T>(page: Controller | null, answer: ApiResponse<T>, fallback: string) {
  if (page?.isClosed) return null
  if (answer.isSuccess) return answer
  showToast(answer.message || tr(fallback))
  return null
}
