import type { ApiResponse } from './ApiResponse'
import type { CursorPage } from './fetchCursorPage'

/** For a `PagedListController` whose list the server gives in one piece. */
export const asSinglePage =
  <T>(ask: () => Promise<ApiResponse<readonly T[]>>) =>
  async (): Promise<ApiResponse<CursorPage<T>>> =>
    (await ask()).map((items) => ({ items, next: null }))
