import type { Controller } from '../core/Controller'
import { type AppText, tr } from '../core/translations'
import type { ApiResponse } from '../net/ApiResponse'
import { showLoading } from './loading'
import { showToast } from './toast'

/**
 * What most buttons do: sends a request behind the loading overlay, and shows a toast if it failed. Null: it failed, or
 * the page has closed meanwhile, and there is nothing more to do. Without a `page` the answer counts also then. `fallback`
 * is shown where the server gives no reason.
 */
export async function runAction<T>(
  page: Controller | null,
  request: () => Promise<ApiResponse<T>>,
  fallback?: AppText,
): Promise<ApiResponse<T> | null> {
  return successOrToast(page, await showLoading(request, page), fallback)
}

/**
 * The same for what costs something. Going back ends the overlay, not the request: the person has paid, so the answer
 * and its toast come also when the page has closed.
 */
export async function runPaidAction<T>(
  page: Controller,
  request: () => Promise<ApiResponse<T>>,
  fallback?: AppText,
): Promise<ApiResponse<T> | null> {
  return successOrToast(null, await showLoading(request, page), fallback)
}

/** Says that something failed. While there is no answer it may still succeed: then the person reads that instead. */
export const failureText = (answer: ApiResponse<unknown>, failed: AppText) =>
  answer.status === 'unclear' || answer.status === 'cancelled' ? answer.errorMessage : tr(failed)

/** The answer if it succeeded and the page is still open. Shows a toast if it failed, unless the page has closed. */
export function successOrToast<T>(page: Controller | null, answer: ApiResponse<T>, fallback: AppText = '请求错误') {
  // Cancelled: the page has closed, or the login has ended.
  if (page?.isClosed || answer.status === 'cancelled') return null
  if (answer.isSuccess) return answer
  showToast(answer.message || tr(fallback))
  return null
}
