import type { ApiResponse } from './ApiResponse'

/** Passes the answer on, and runs `note` once the server has done what was asked, also if that turns out late. */
export async function whenDone<T>(
  request: Promise<ApiResponse<T>>,
  note: (data: T | null, answer: ApiResponse<T>) => void,
) {
  const answer = await request
  if (answer.isSuccess) note(answer.data, answer)
  else if (answer.later) void whenDone(answer.later(), note)
  return answer
}

/** The same for what shows before it is done: runs `undo` once the server has refused it. */
export async function whenRefused<T>(request: Promise<ApiResponse<T>>, undo: () => void) {
  const answer = await request
  if (answer.later) void whenRefused(answer.later(), undo)
  // After another request, or in another login, there is nothing to undo.
  else if (!answer.isSuccess && answer.status !== 'cancelled') undo()
  return answer
}
