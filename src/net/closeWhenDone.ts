import type { Layer } from '../core/layers'
import type { ApiResponse } from './ApiResponse'

/**
 * For a page on which somebody has written what `request` sends. If that turns out done only after the page has heard
 * `unclear`, the page closes, unless they have written on: another tap would send the same words again.
 */
export async function closeWhenDone<T>(page: Layer<any>, request: Promise<ApiResponse<T>>) {
  const written = () => [...page.begun].map((value) => value.peek())
  const sent = written()
  const isUnchanged = () => written().every((value, at) => value === sent[at])
  const answer = await request
  void answer.later?.().then((late) => late.isSuccess && isUnchanged() && page.close())
  return answer
}
