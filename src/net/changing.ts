import { type Subject, tellChanged } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'
import { whenDone } from './whenDone'

/** Wrap a request that changes what other pages show: once it is done those pages load again. */
export const changing = <T>(subject: Subject, request: Promise<ApiResponse<T>>) =>
  whenDone(request, () => tellChanged(subject))
