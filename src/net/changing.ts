import { type Subject, tellChanged } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'

/** A request that changes what other pages show: they hear of it once it is done, or may have been done. */
export async function changing<T>(subject: Subject, request: Promise<ApiResponse<T>>): Promise<ApiResponse<T>> {
  const answer = await request
  if (answer.isSuccess || answer.status === 'unclear') tellChanged(subject)
  return answer
}
