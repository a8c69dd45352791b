/**
 * The phone's "back" button. The browser only tells of "back" when it leaves an entry of its history, so the app keeps
 * some spare ones there. There are many, since browsers skip entries that were added without a tap, and a slow phone
 * reports several quick "back"s at once.
 */
const SPARE = 20
const ON_TAP = 10

/** The number of the app's history entries below the current one. Each entry holds its number as its state. */
let position = 0
const currentPosition = () => (typeof history.state === 'number' ? history.state : 0)

function addEntries(most: number) {
  // Counted only afterwards: Safari throws when too many come at once.
  for (; position < most; position++) history.pushState(position + 1, '')
}

/**
 * An iPhone's "back" skips entries that were added without a tap, and would leave the app: so each tap adds some, but
 * few enough to be answered at once.
 */
const addEntriesOnTap = () => addEntries(Math.min(position + ON_TAP, 2 * SPARE))

/** Adds the spare entries if there are none. Call it whenever a page opens: a "back" too many may have used them up. */
export function armBackButton() {
  if (position === 0) addEntries(SPARE)
}

let answers: readonly (() => boolean)[] = []

/**
 * Runs `answer` on each "back" of the phone; of several listeners only the last one. When `answer` gives false, there
 * is nowhere to go back to, and the app is left.
 */
export function listenBackButton(answer: () => boolean): () => void {
  if (answers.length === 0) {
    position = currentPosition()
    addEventListener('popstate', hear)
    // Only on a tap: entries that are added while a "back" is being handled would be counted with it.
    addEventListener('click', addEntriesOnTap, { capture: true })
  }
  answers = [answer, ...answers]
  armBackButton()
  return () => {
    answers = answers.filter((other) => other !== answer)
  }
}

function hear() {
  const times = position - currentPosition()
  position = currentPosition()
  if (times <= 0) return // forward, or leaving the app
  for (let time = 0; time < times; time++) if (!answers[0]?.()) return leave()
  armBackButton()
}

/** Goes back behind all entries of the app, to what was open before it. */
function leave() {
  if (position === 0) return history.back()
  addEventListener('popstate', () => history.back(), { once: true })
  history.go(-position)
  position = 0
}
