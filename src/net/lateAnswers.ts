import { type AppText, tr } from '../core/translations'
import type { ApiResponse } from './ApiResponse'

/** `what` says in a word what was asked for. Null: no answer has come, and none is awaited any more. */
type Tell = (what: AppText, answer: ApiResponse<unknown> | null) => void

let tell: Tell = () => {}

/** Sets who tells the person how a change has ended that no page waits for any more. */
export function onLateAnswer(run: Tell) {
  tell = run
}

export const tellLateAnswer: Tell = (what, answer) => tell(what, answer)

/** What the person reads where no answer has come, and none is awaited any more. */
export const unconfirmedText = (what: AppText) =>
  tr('没能确认刚才的“%”是否成功，请查看一下').replace('%', () => tr(what))
