import { layers } from '../core/layers'
import { computed } from '../core/reactive'
import { untilTrue } from '../core/untilTrue'
import { isAppSeen } from '../core/upToDate'
import { showToast } from './toast'

/** Gives a sentence once it can be read; null: it is not true any more. */
type News = () => string | null

/** Longer than a toast stands: the next one would replace it. */
const READING_MS = 2500

const isReading = computed(() => isAppSeen.value && layers.value.at(-1)?.path !== '/splash')

let told = Promise.resolve()

/** Tells in a toast what happens without a tap: whoever looks at another app reads it as soon as they are back. */
export const tellOnceSeen = (news: News) => (isReading.peek() ? showToast(news() ?? '') : tellInTurn(news))

/** The same for what comes together: each sentence stands for as long as it takes to read it. */
export function tellInTurn(news: News) {
  told = told.then(async () => {
    await untilTrue(isReading)
    const text = news()
    if (!text) return
    showToast(text)
    await new Promise((read) => setTimeout(read, READING_MS))
  })
}
