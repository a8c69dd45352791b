import { layers } from '../core/layers'
import { askAgain } from '../core/reach'
import { computed } from '../core/reactive'
import { findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import { untilTrue } from '../core/untilTrue'
import { isAppSeen } from '../core/upToDate'
import type { ApiResponse } from '../net/ApiResponse'
import { onLateAnswer } from '../net/lateAnswers'
import { showToast } from '../ui/toast'

/** Longer than a toast stands: the next one would replace it. */
const READING_MS = 2500

const isReading = computed(() => isAppSeen.value && layers.value.at(-1)?.path !== '/splash')

/** Tells the person how changes have ended whose answers came late, one after the other. */
export function tellLateAnswers() {
  let told = Promise.resolve()
  onLateAnswer((what, answer) => {
    // Pages may show what was true before it.
    askAgain()
    const session = findOrNull('UserStore')?.session
    told = told.then(async () => {
      await untilTrue(isReading)
      if (session?.isClosed) return
      showToast(sentenceFor(what, answer))
      await new Promise((read) => setTimeout(read, READING_MS))
    })
  })
}

function sentenceFor(what: AppText, answer: ApiResponse<unknown> | null): string {
  const named = (sentence: AppText) => tr(sentence).replace('%', () => tr(what))
  if (!answer) return named('没能确认刚才的“%”是否成功，请查看一下')
  if (answer.isSuccess) return named('刚才的“%”成功了')
  return named('刚才的“%”没有成功：#').replace('#', () => answer.errorMessage)
}
