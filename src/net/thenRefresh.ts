import { type DataKind, tellChanged } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'
import { whenDone } from './whenDone'

/** Wrap a request that changes what other pages show: once it is done those pages load again. */
export const thenRefresh = <T>(kind: DataKind, request: Promise<ApiResponse<T>>) =>
  whenDone(request, () => tellChanged(kind))
