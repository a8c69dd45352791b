import type { ApiResponse } from './ApiResponse'

/** Passes the answer on, and runs `note` once the server has done what was asked, also if that turns out late. */
export async function whenDone<T>(request: Promise<ApiResponse<T>>, note: (data: T | null) => void) {
  const answer = await request
  if (answer.isSuccess) note(answer.data)
  else void answer.later?.().then((late) => late.isSuccess && note(late.data))
  return answer
}
