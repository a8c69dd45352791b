import { LocalStore } from '../core/LocalStore'
import { layers } from '../core/layers'
import { ofAccount } from '../core/ofAccount'
import { computed } from '../core/reactive'
import { findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import { untilTrue } from '../core/untilTrue'
import { isAppSeen } from '../core/upToDate'
import type { ApiResponse } from '../net/ApiResponse'
import { onLateAnswer, unconfirmedText } from '../net/lateAnswers'
import { showToast } from '../ui/toast'

/** Longer than a toast stands: the next one would replace it. */
const READING_MS = 2500

const isReading = computed(() => isAppSeen.value && layers.value.at(-1)?.path !== '/splash')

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

let told = Promise.resolve()

function tell(sentence: string) {
  const session = findOrNull('UserStore')?.session
  const isKept = untold().includes(sentence) // the device may be full
  told = told.then(async () => {
    await untilTrue(isReading)
    if (session?.isClosed) return
    const all = untold()
    const at = all.indexOf(sentence)
    if (isKept && at < 0) return // another tab has told it
    if (isKept) LocalStore.put('untold_answers', all.toSpliced(at, 1), ofAccount())
    showToast(sentence)
    await new Promise((read) => setTimeout(read, READING_MS))
  })
}

function sentenceFor(what: AppText, answer: ApiResponse<unknown> | null): string {
  if (!answer) return unconfirmedText(what)
  const named = (sentence: AppText) => tr(sentence).replace('%', () => tr(what))
  if (answer.isSuccess) return named('刚才的“%”成功了')
  return named('刚才的“%”没有成功：#').replace('#', () => answer.errorMessage)
}
