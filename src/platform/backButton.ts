/**
 * A slow phone tells the app late: by then quick fingers have gone back several times. And a browser passes over what a
 * page has laid since it was touched last, so this is how often one can go back without a touch in between.
 */
const SPARE = 20

/** How many entries of the app lie below the one that the browser stands on; each carries its number. */
let place = 0
const placeNow = () => (typeof history.state === 'number' ? history.state : 0)

function layEntries(most: number) {
  // Counted once it lies there: Safari refuses what comes too fast.
  for (; place < most; place++) history.pushState(place + 1, '')
}

/** An iPhone's "back" passes over entries that no tap has laid, and would leave the app: so a tap lays others above. */
const layLastingEntries = () => layEntries(2 * SPARE)

/**
 * Makes the browser tell of the next "back". Where nothing was open before the app, it stays after one "back" too many:
 * so this runs again whenever a page opens.
 */
export function expectBack() {
  if (place === 0) layEntries(SPARE)
}

let answers: readonly (() => boolean)[] = []

/**
 * Hands the system's "back" to the app; who asked last answers. The browser's history carries nothing else: some entries
 * are kept above the first, and each "back" takes one off. `answer` is false where there is nowhere to go back to: then
 * the app is left.
 */
export function listenBackButton(answer: () => boolean): () => void {
  if (answers.length === 0) {
    place = placeNow()
    addEventListener('popstate', hear)
    // Not before somebody touches the app again: what is laid while a "back" is on its way would be counted with it.
    addEventListener('click', layLastingEntries, { capture: true })
  }
  answers = [answer, ...answers]
  expectBack()
  return () => {
    answers = answers.filter((other) => other !== answer)
  }
}

function hear() {
  const times = place - placeNow()
  place = placeNow()
  if (times <= 0) return // forward, or on the way out
  for (let time = 0; time < times; time++) if (!answers[0]?.()) return leave()
  expectBack()
}

/** Takes off all that is the app's own, and then what it was opened with. */
function leave() {
  if (place === 0) return history.back()
  addEventListener('popstate', () => history.back(), { once: true })
  history.go(-place)
  place = 0
}
