const INSIDE = 'inside'

/**
 * Makes the browser tell of the next "back". Where nothing was open before the app, it stays after one "back" too many:
 * so this runs again whenever a page opens.
 */
export function expectBack() {
  if (history.state !== INSIDE) history.pushState(INSIDE, '')
}

let answers: readonly (() => boolean)[] = []

/**
 * Hands the system's "back" to the app; who asked last answers. The browser's history carries nothing else: one entry
 * is kept above the first, and each "back" takes it off. `answer` is false where there is nowhere to go back to: then
 * the app is left.
 */
export function listenBackButton(answer: () => boolean): () => void {
  if (answers.length === 0) addEventListener('popstate', hear)
  answers = [answer, ...answers]
  expectBack()
  return () => {
    answers = answers.filter((other) => other !== answer)
  }
}

function hear() {
  if (answers[0]?.()) expectBack()
  else history.back()
}
