import type { ApiResponse } from './ApiResponse'
import type { Page } from './fetchCursorPage'

/** For a list that the server gives whole. */
export const inOnePage =
  <T>(fetch: () => Promise<ApiResponse<readonly T[]>>) =>
  async (): Promise<ApiResponse<Page<T>>> =>
    (await fetch()).map((items) => ({ items, next: null }))
