import { LOGIN } from '../account/accountApi'
import { LocalStore } from '../core/LocalStore'
import { ofAccount } from '../core/ofAccount'
import { find, findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import { keepLateDish } from '../home/kitchen/keptDish'
import type { ApiResponse } from '../net/ApiResponse'
import { onLateAnswer, unconfirmedText } from '../net/lateAnswers'
import { tellInTurn } from '../ui/tellOnceSeen'

const untold = (account?: number) => LocalStore.get('untold_answers', ofAccount(account)) ?? []

/** Tells the person how changes have ended whose answers came late, one after the other. */
export function tellLateAnswers() {
  onLateAnswer((request, answer) => {
    const { account } = request
    const isTheirs = account !== find('UserStore').userId
    // Who deletes their account is signed out by that, and brings it back when they sign in again.
    if (isTheirs && request.replaces === LOGIN) return
    if (request.what === '点赞' && answer?.isSuccess) return // the heart has shown it all the time
    const sentence = sentenceFor(request.what as AppText, answer)
    // A phone may end the app in somebody's pocket, before they have read it.
    LocalStore.put('untold_answers', [...untold(account), sentence], ofAccount(account))
    if (answer?.isSuccess) keepLateDish(request, answer.data)
    if (!isTheirs) tell(sentence) // otherwise once they are back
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
