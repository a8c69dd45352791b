import type { ApiResponse } from './ApiResponse'
import type { Page } from './fetchCursorPage'

/** For a `PagedListController` whose list the server gives in one piece. */
export const asSinglePage =
  <T>(fetch: () => Promise<ApiResponse<readonly T[]>>) =>
  async (): Promise<ApiResponse<Page<T>>> =>
    (await fetch()).map((items) => ({ items, next: null }))
