import { LocalStore } from '../core/LocalStore'
import { ofAccount } from '../core/ofAccount'
import { findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import type { ApiResponse } from '../net/ApiResponse'
import { onLateAnswer, unconfirmedText } from '../net/lateAnswers'
import { tellInTurn } from '../ui/tellOnceSeen'

const untold = () => LocalStore.get('untold_answers', ofAccount()) ?? []

/** Tells the person how changes have ended whose answers came late, one after the other. */
export function tellLateAnswers() {
  onLateAnswer((what, answer) => {
    const sentence = sentenceFor(what, answer)
    // A phone may end the app in somebody's pocket, before they have read it.
    LocalStore.put('untold_answers', [...untold(), sentence], ofAccount())
    tell(sentence)
  })
}

/** Tells what this account has not read yet. Call it when it is signed in. */
export function tellUntoldAnswers() {
  for (const sentence of untold()) tell(String(sentence))
}

function tell(sentence: string) {
  const session = findOrNull('UserStore')?.session
  const isKept = untold().includes(sentence) // the device may be full
  tellInTurn(() => {
    if (session?.isClosed) return null
    const all = untold()
    const at = all.indexOf(sentence)
    if (isKept && at < 0) return null // another tab has told it
    if (isKept) LocalStore.put('untold_answers', all.toSpliced(at, 1), ofAccount())
    return sentence
  })
}

function sentenceFor(what: AppText, answer: ApiResponse<unknown> | null): string {
  if (!answer) return unconfirmedText(what)
  const named = (sentence: AppText) => tr(sentence).replace('%', () => tr(what))
  if (answer.isSuccess) return named('刚才的“%”成功了')
  return named('刚才的“%”没有成功：#').replace('#', () => answer.errorMessage)
}
