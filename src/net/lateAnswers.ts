import { type AppText, tr } from '../core/translations'
import type { ApiResponse } from './ApiResponse'
import type { KeptRequest } from './KeptRequest'

/** `answer` has the data as it came. Null: nobody knows whether it was done, and no answer is awaited any more. */
type Tell = (request: KeptRequest, answer: ApiResponse<unknown> | null) => void

let tell: Tell = () => {}

/** Sets who tells the person how a change has ended that no page waits for any more. */
export function onLateAnswer(run: Tell) {
  tell = run
}

/** Whoever has asked may be signed out by now. */
export const tellLateAnswer: Tell = (request, answer) => tell(request, answer)

/** What the person reads where no answer has come, and none is awaited any more. */
export const unconfirmedText = (what: AppText) =>
  tr('没能确认刚才的“%”是否成功，请查看一下').replace('%', () => tr(what))
