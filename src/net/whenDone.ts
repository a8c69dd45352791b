import type { ApiResponse } from './ApiResponse'

/** Passes the answer on, and runs `note` once the server has done what was asked, also if that turns out late. */
export async function whenDone<T>(
  request: Promise<ApiResponse<T>>,
  note: (data: T | null, answer: ApiResponse<T>) => void,
) {
  const answer = await request
  if (answer.isSuccess) note(answer.data, answer)
  else void answer.later?.().then((late) => late.isSuccess && note(late.data, late))
  return answer
}

/** For what shows before it is done: runs `undo` once the server has refused it, also if that turns out late. */
export function whenRefused(answer: ApiResponse<unknown>, undo: () => void) {
  if (answer.later) void answer.later().then((late) => whenRefused(late, undo))
  // After another request, or in another login, there is nothing to undo.
  else if (!answer.isSuccess && answer.status !== 'cancelled') undo()
}
