import type { Controller } from '../core/Controller'
import { find } from '../core/services'
import { type AppText, tr } from '../core/translations'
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
  fallback?: AppText,
): Promise<ApiResponse<T> | null> {
  return successOrToast(page, await showLoading(request, page), fallback)
}

/**
 * The same for what costs something. Who goes back does not wait for it, but hears and pays all the same, also when the
 * page has gone.
 */
export async function runPaidAction<T>(
  page: Controller,
  request: () => Promise<ApiResponse<T>>,
  fallback?: AppText,
): Promise<ApiResponse<T> | null> {
  const { session } = find('UserStore')
  const answer = await showLoading(request, page)
  if (session?.isClosed) return null
  return successOrToast(null, answer, fallback)
}

/** The answer, if there is a page left to use it and it went well. A page that has gone says nothing. */
export function successOrToast<T>(page: Controller | null, answer: ApiResponse<T>, fallback: AppText = '请求错误') {
  if (page?.isClosed) return null
  if (answer.isSuccess) return answer
  showToast(answer.message || tr(fallback))
  return null
}
