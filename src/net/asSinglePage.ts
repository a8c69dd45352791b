import type { ApiResponse } from './ApiResponse'
import type { Page } from './fetchCursorPage'

/** For a `PagedListController` whose list the server gives in one piece. */
export const asSinglePage =
  <T>(ask: () => Promise<ApiResponse<readonly T[]>>) =>
  async (): Promise<ApiResponse<Page<T>>> =>
    (await ask()).map((items) => ({ items, next: null }))
