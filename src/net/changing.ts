import { type Subject, tellChanged } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'

/** Wrap a request that changes what other pages show: once it is done, or may be, those pages load again. */
export async function changing<T>(subject: Subject, request: Promise<ApiResponse<T>>): Promise<ApiResponse<T>> {
  const answer = await request
  if (answer.isSuccess || answer.status === 'unclear') tellChanged(subject)
  return answer
}
